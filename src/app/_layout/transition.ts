import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';

const MARK_LIFETIME_MS = 4000;

/**
 * Pages opened from an account's function buttons carry a mark, so that they appear without sliding in.
 * It loses its meaning after four seconds: a page that renders again later leaves as usual.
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
