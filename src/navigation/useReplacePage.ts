import { type NavigationAction, StackActions, useNavigation, useRoute } from '@react-navigation/native';
import type { RouteName, Routes } from './routes';

/**
 * Lets another page take the place of this one, also while it lies under others: `replace` by itself would take that of
 * the page in front. Does nothing once this page has gone.
 */
export function useReplacePage() {
  const dispatch = useOwnPlace();
  return <Name extends RouteName>(name: Name, params: Routes[Name]): void =>
    dispatch(StackActions.replace(name, params));
}

/** Closes this page in the same way, and no other. */
export function useClosePage() {
  const dispatch = useOwnPlace();
  return (): void => dispatch(StackActions.pop());
}

/** Applies a stack action to this page, wherever it lies. */
function useOwnPlace() {
  const navigation = useNavigation();
  const { key: source } = useRoute();
  return (action: NavigationAction): void => {
    const { key: target, routes } = navigation.getState() ?? { routes: [] };
    const isOpen = routes.some(({ key }) => key === source);
    if (isOpen) navigation.dispatch({ ...action, source, target });
  };
}
