import { LoginScreen } from '@/app/Login';
import { lazyScreen } from './lazyScreen';

/** The possible first pages: the tabs with a valid login, otherwise the login page. */
export const firstPages = {
  Main: lazyScreen(async () => (await import('./BottomTabs')).BottomTabs),
  Login: lazyScreen(async () => LoginScreen),
};
