import type { NavigationState, PartialState } from '@react-navigation/native';
import { LOGIN_PAGES, loginFlags } from '@/services/session/loginFlags';

type AnyState = NavigationState | PartialState<NavigationState>;

/** The name of the innermost focused page. */
export function pageNameOf(state: AnyState | undefined): string {
  const route = state?.routes[state.index ?? 0];
  if (!route) return '';
  if (route.state) return pageNameOf(route.state);
  return route.name;
}

/** Stores the name of the focused page for code outside of screens. */
export function publishPage(state: AnyState | undefined) {
  const name = pageNameOf(state);
  loginFlags.set('currentPageName', name);
  loginFlags.set('nowInLoginPage', LOGIN_PAGES.includes(name));
}
