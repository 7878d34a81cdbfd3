import { CommonActions } from '@react-navigation/native';
import type { Navigation } from './openPage';
import { isTab, type PageToReturnTo } from './routes';

/**
 * Leaves the stock page for the list that has opened it. A list that is no tab itself opens anew over the market tab:
 * over the stock page, its own way back would lead here again.
 */
export function returnTo(navigation: Navigation, { name, params = {} }: PageToReturnTo): void {
  if (!isTab(name)) navigation?.dispatch(CommonActions.navigate('Main', { screen: 'Market' }, { pop: true }));
  navigation?.dispatch(CommonActions.navigate(name, params, { pop: true }));
}
