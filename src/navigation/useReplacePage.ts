import { StackActions, useNavigation, useRoute } from '@react-navigation/native';
import type { RouteName, Routes } from './routes';

/**
 * Lets another page take the place of this one, also while it lies under others: `replace` by itself would take that of
 * the page in front. Does nothing once this page has gone.
 */
export function useReplacePage() {
  const navigation = useNavigation();
  const { key: source } = useRoute();
  return <Name extends RouteName>(name: Name, params: Routes[Name]): void => {
    const { key: target, routes } = navigation.getState() ?? { routes: [] };
    const isOpen = routes.some(({ key }) => key === source);
    if (isOpen) navigation.dispatch({ ...StackActions.replace(name, params), source, target });
  };
}
