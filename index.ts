/*
 * Starts observability before the app's own start-up, and registers the root component last.
 */
import { registerRootComponent } from 'expo';
import { RootLayout } from '@/app/_layout/RootLayout';
import { startUp } from '@/app/_layout/startUp';
import { startObservability } from '@/services/observability/start';

startObservability();
startUp();
registerRootComponent(RootLayout);
