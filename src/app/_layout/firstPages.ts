import { LoginScreen } from '@/app/Login';
import { lazyScreen } from './lazyScreen';

/** The pages that the app can open with: the tabs after a login that is still good, else the login page. */
export const firstPages = {
  Main: lazyScreen(async () => (await import('./BottomTabs')).BottomTabs),
  Login: lazyScreen(async () => LoginScreen),
};
