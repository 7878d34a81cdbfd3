import { CommonActions } from '@react-navigation/native';
import type { Navigation } from './openPage';
import { isTab, type PageToReturnTo } from './routes';

/**
 * Leaves the stock page for the list that opened it. A list that is no tab is opened again above the market tab: above
 * the stock page, its back button would lead here again.
 */
export function returnTo(navigation: Navigation, { name, params = {} }: PageToReturnTo): void {
  if (!isTab(name)) navigation?.dispatch(CommonActions.navigate('Main', { screen: 'Market' }, { pop: true }));
  navigation?.dispatch(CommonActions.navigate(name, params, { pop: true }));
}
