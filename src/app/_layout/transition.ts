import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';

const MARK_LIFETIME_MS = 4000;

/**
 * Pages opened from an account's buttons have a mark in their parameters and open without animation. The mark expires
 * after four seconds, so that closing the page is animated again.
 */
export function isInAccountTransition(params: unknown): boolean {
  const { disableAccountTransition, accountTransitionTs } = (params ?? {}) as Record<string, unknown>;
  const age = Date.now() - Number(accountTransitionTs ?? Number.NaN);
  return disableAccountTransition === true && Number.isFinite(age) && age < MARK_LIFETIME_MS;
}

export const slideInUnlessMarked = ({ route }: { route: { params?: unknown } }): NativeStackNavigationOptions => ({
  headerShown: false,
  gestureEnabled: true,
  animation: isInAccountTransition(route.params) ? 'none' : 'slide_from_right',
});
