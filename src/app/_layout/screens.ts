import { type ComponentType, lazy } from 'react';
import { ComingSoonScreen, comingSoon } from './comingSoon';

/**
 * All pages by route name, those of the tabs included. One line each, whose code loads when the page is first opened:
 * `Login: lazyScreen(async () => (await import('@/app/Login')).LoginScreen),`
 *
 * The navigators make their pages anew each time they start, because a page whose code failed to load fails for good.
 */
export const createScreens = (): Record<string, ComponentType> => ({
  ...Object.fromEntries(Object.keys(comingSoon).map((name) => [name, ComingSoonScreen])),
  Login: lazyScreen(async () => (await import('@/app/Login')).LoginScreen),
});

export const lazyScreen = (load: () => Promise<ComponentType>): ComponentType =>
  lazy(async () => ({ default: await load() }));
