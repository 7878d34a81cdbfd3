import { registerRootComponent } from 'expo';
import { RootLayout } from '@/app/_layout/RootLayout';
import { startObservability } from '@/services/observability/start';

startObservability();
registerRootComponent(RootLayout);
