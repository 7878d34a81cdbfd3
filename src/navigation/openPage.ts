import { CommonActions, type NavigationAction, StackActions } from '@react-navigation/native';
import type { RouteName, Routes } from './routes';

/** The handle of a page, or of the whole navigation container; there may be none yet at start-up. */
export type Navigation = { dispatch: (action: NavigationAction) => void; isFocused: () => boolean } | null | undefined;

/** Pages that are opened once: opening one again returns to it. Parameters with the same id mean the same page. */
const pageIds: { [Name in RouteName]?: (params: Routes[Name]) => string } = {
  Account: ({ step = 1 }) => String(step),
};

/** The `getId` for the page's registration in the stack. */
export function getIdOf(name: RouteName) {
  const idOf = pageIds[name] as ((params: object) => string) | undefined;
  return idOf && (({ params = {} }: { params?: object }) => idOf(params));
}

/** Opens a page on top of the present one, or in its place. For pages whose name is known only at run time. */
export function openPage(
  navigation: Navigation,
  { name, params = {} }: { name: RouteName; params?: object },
  isReplace = false,
): void {
  if (isReplace) navigation?.dispatch(StackActions.replace(name, params));
  else if (pageIds[name]) navigation?.dispatch(CommonActions.navigate(name, params, { pop: true }));
  // The first of two quick taps has taken the focus from the page, so the second one doesn't push another copy.
  else if (navigation?.isFocused()) navigation.dispatch(StackActions.push(name, params));
  else navigation?.dispatch(CommonActions.navigate(name, params));
}
