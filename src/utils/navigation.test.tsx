/*
 * Runs the navigation helpers against real navigators, a stack whose first page holds the tabs,
 * and reads the state that results. `openApp` first goes two pages deep, so that it matters
 * whether a helper adds a page, replaces the front one or drops what lies above the tabs. Each
 * case then calls one helper and compares what `shown` returns with the expected routes, front tab
 * and parameters.
 */
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { createNavigationContainerRef, NavigationContainer, type NavigationState } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render } from '@testing-library/react-native';
import {
  goToAccountScreen,
  goToBankSelectorScreen,
  goToCommonScreen,
  goToStockScreen,
  goToStockSearchScreen,
  resetToAccountList,
} from './navigation';

const Stack = createNativeStackNavigator();
const Tabs = createBottomTabNavigator();
const Page = () => null;

/**
 * The names must match those that the helpers dispatch. `resetToAccountList` lists the tabs in
 * this order, too, and selects index 2, the accounts.
 */
function Main() {
  return (
    <Tabs.Navigator>
      {['Optional', 'Market', 'AccountList', 'StockScreen', 'My'].map((name) => (
        <Tabs.Screen key={name} name={name} component={Page} />
      ))}
    </Tabs.Navigator>
  );
}

/** The app two pages deep, and a function that says what is open: routes of the stack, then the tab in front. */
function openApp() {
  const navigation = createNavigationContainerRef();
  render(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="Main" component={Main} />
        {['CommonPage', 'BankSelector', 'SearchContent'].map((name) => (
          <Stack.Screen key={name} name={name} component={Page} />
        ))}
      </Stack.Navigator>
    </NavigationContainer>,
  );
  // `act` lets React apply the change before the next step builds on the state.
  act(() => goToCommonScreen(navigation));
  act(() => goToBankSelectorScreen(navigation, { a: 1 }));
  const shown = () => {
    const routes = navigation.getRootState()?.routes ?? [];
    const tabs = routes[0]?.state as NavigationState;
    const front = tabs.routes[tabs.index];
    return [routes.map((route) => route.name).join(' '), tabs.routeNames.length, front?.name, front?.params];
  };
  return { navigation, shown };
}

// A lone `Main` proves that the open tabs were used again: a second set on top would add another
// `Main` to the names. The last case has `{}` as parameters because that is the helper's default,
// while a tab that was never navigated to has none.
it.each([
  [
    'opens the search on top',
    goToStockSearchScreen,
    [{}, false],
    ['Main CommonPage BankSelector SearchContent', 5, 'Optional', undefined],
  ],
  [
    'puts the search in place of the page',
    goToStockSearchScreen,
    [{}, true],
    ['Main CommonPage SearchContent', 5, 'Optional', undefined],
  ],
  ['goes back to the accounts', goToAccountScreen, [{ index: 1 }], ['Main', 5, 'AccountList', { index: 1 }]],
  ['goes back to the stock page', goToStockScreen, [{ record: 1 }], ['Main', 5, 'StockScreen', { record: 1 }]],
  ['starts afresh at the accounts', resetToAccountList, [], ['Main', 5, 'AccountList', {}]],
] as const)('%s', (_what, go, args, expected) => {
  const { navigation, shown } = openApp();
  expect(navigation.getCurrentRoute()).toMatchObject({ name: 'BankSelector', params: { a: 1 } });
  // The cast only satisfies the compiler, as the helpers take different parameters; the arguments
  // of the case still arrive.
  act(() => go(navigation, ...(args as [])));
  expect(shown()).toEqual(expected);
});

it('does nothing without a navigation handle', () => {
  expect(() => resetToAccountList(null)).not.toThrow();
});
