import type { NavigationState, PartialState } from '@react-navigation/native';
import { LOGIN_PAGES, loginFlags } from '@/services/session/loginFlags';

type AnyState = NavigationState | PartialState<NavigationState>;

/** The name of the innermost page on show. */
export function pageNameOf(state: AnyState | undefined): string {
  const route = state?.routes[state.index ?? 0];
  if (!route) return '';
  if (route.state) return pageNameOf(route.state);
  return route.name;
}

/** Publishes the page on show to code outside the screens. */
export function publishPage(state: AnyState | undefined) {
  const name = pageNameOf(state);
  loginFlags.set('currentPageName', name);
  loginFlags.set('nowInLoginPage', LOGIN_PAGES.includes(name));
}
