import { type NavigationAction, StackActions, useNavigation, useRoute } from '@react-navigation/native';
import type { RouteName, Routes } from './routes';

/**
 * Replaces this page by another one, even while it is covered: a plain `replace` would replace the page in front. Does
 * nothing once this page is closed.
 */
export function useReplacePage() {
  const dispatch = useOwnPlace();
  return <Name extends RouteName>(name: Name, params: Routes[Name]): void =>
    dispatch(StackActions.replace(name, params));
}

/** Closes this page, even while it is covered. */
export function useClosePage() {
  const dispatch = useOwnPlace();
  return (): void => dispatch(StackActions.pop());
}

/** Applies a stack action to this page, wherever it is in the stack. */
function useOwnPlace() {
  const navigation = useNavigation();
  const { key: source } = useRoute();
  return (action: NavigationAction): void => {
    const { key: target, routes } = navigation.getState() ?? { routes: [] };
    const isOpen = routes.some(({ key }) => key === source);
    if (isOpen) navigation.dispatch({ ...action, source, target });
  };
}
