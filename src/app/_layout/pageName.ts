import type { NavigationState, PartialState } from '@react-navigation/native';
import { emitterStore, LOGIN_PAGES } from '@/services/session/loginFlags';

type AnyState = NavigationState | PartialState<NavigationState>;

/** The name of the innermost page on show; the pages for a forgotten password count as one page. */
export function pageNameOf(state: AnyState | undefined): string {
  const route = state?.routes[state.index ?? 0];
  if (!route) return '';
  if (route.state) return pageNameOf(route.state);
  const title = (route.params as { title?: unknown } | undefined)?.title;
  const isReset = typeof title === 'string' && /重置密码|忘记密码/.test(title);
  return route.name === 'CommonPage' && isReset ? 'ForgotPassword' : route.name;
}

/** Tells code outside the screens which page is shown. */
export function publishPage(state: AnyState | undefined) {
  const name = pageNameOf(state);
  emitterStore.set('currentPageName', name);
  emitterStore.set('nowInLoginPage', LOGIN_PAGES.includes(name));
}
