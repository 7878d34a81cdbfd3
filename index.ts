import { registerRootComponent } from 'expo';
import { RootLayout } from '@/app/_layout/RootLayout';

registerRootComponent(RootLayout);
