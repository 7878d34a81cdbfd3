/*
 * Runs the navigation functions against real navigators and compares the resulting navigation
 * state with what each should leave open. Most tests start from `openApp`, which mounts a stack
 * over five tabs, opens two pages and returns the container's handle together with a reader of its
 * state. Each rendered `Page` also stores its own handle in a module variable, so a test can act
 * as the page that was tapped. The test of secrets mounts a smaller stack and collects what its
 * page receives in `received`.
 */
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import {
  createNavigationContainerRef,
  NavigationContainer,
  type NavigationState,
  StackActions,
  useNavigation,
} from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render } from '@testing-library/react-native';
import { useEffect } from 'react';
import {
  goToAccountOpeningScreen,
  goToAccountScreen,
  goToCommonScreen,
  goToEditTradePasswordScreen,
  goToSettingScreen,
  goToStockScreen,
  goToStockSearchScreen,
  resetToAccountList,
} from './goTo';
import { leaveLater } from './leaving';
import { getIdOf, type Navigation } from './openPage';
import { useRouteSecrets } from './routeSecrets';
import { type RouteName, TAB_NAMES } from './routes';

const Stack = createNativeStackNavigator();
const Tabs = createBottomTabNavigator();

/** The handle of the page rendered last. */
let page: Navigation;
function Page() {
  page = useNavigation();
  return null;
}

function Main() {
  return (
    <Tabs.Navigator>
      {TAB_NAMES.map((name) => (
        <Tabs.Screen key={name} name={name} component={Page} />
      ))}
    </Tabs.Navigator>
  );
}

const stackNames: RouteName[] = ['CommonPage', 'SettingScreen', 'SearchContent', 'Account'];

/** The app two pages deep, and a function that says what is open: routes of the stack, then the tab in front. */
function openApp() {
  // The container's ref has `dispatch` and `isFocused`, so it can stand in for a page's handle.
  const navigation = createNavigationContainerRef();
  render(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="Main" component={Main} />
        {stackNames.map((name) => (
          <Stack.Screen key={name} name={name} component={Page} getId={getIdOf(name)} />
        ))}
      </Stack.Navigator>
    </NavigationContainer>,
  );
  // Each step has its own `act`, so the first page is rendered before the second is opened: "Main
  // CommonPage SettingScreen".
  act(() => goToCommonScreen(navigation));
  act(() => goToSettingScreen(navigation));
  const shown = () => {
    const routes = navigation.getRootState()?.routes ?? [];
    // Relies on "Main" being the bottom route. Its nested state is there even while other pages
    // cover the tabs.
    const tabs = routes[0]?.state as NavigationState;
    const front = tabs.routes[tabs.index];
    return [routes.map((route) => route.name).join(' '), tabs.routeNames.length, front?.name, front?.params];
  };
  return { navigation, shown };
}

it.each([
  [
    'opens the search on top',
    goToStockSearchScreen,
    [{}, false],
    ['Main CommonPage SettingScreen SearchContent', 5, 'Optional', undefined],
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
  act(() => go(navigation, ...(args as [])));
  expect(shown()).toEqual(expected);
});

it('opens a second page of the same kind on top, but only one for two quick taps', () => {
  const { shown } = openApp();
  for (let level = 0; level < 2; level++) {
    // Taken before the taps, because rendering the new page overwrites `page`. Both calls must use
    // the old handle: the first pushes and takes the focus, so the second only navigates to the
    // copy that is already in front. Two rounds thus add two pages to the one from `openApp`.
    const tapped = page;
    act(() => {
      goToCommonScreen(tapped, { title: `page ${level}` });
      goToCommonScreen(tapped, { title: `page ${level}` });
    });
  }
  expect(shown()[0]).toBe('Main CommonPage SettingScreen CommonPage CommonPage');
});

it('returns to a page of an application that is open already', () => {
  const { navigation, shown } = openApp();
  // The steps give the ids "1" and "2", hence two routes of the same name.
  for (const step of [1, 2]) act(() => goToAccountOpeningScreen(navigation, { step }));
  expect(shown()[0]).toBe('Main CommonPage SettingScreen Account Account');
  // Without a step the id falls back to "1", so this returns to the first of the two and pops the
  // second.
  act(() => goToAccountOpeningScreen(navigation, {}));
  expect(shown()[0]).toBe('Main CommonPage SettingScreen Account');
});

it('does nothing without a navigation handle', () => {
  expect(() => resetToAccountList(null)).not.toThrow();
});

it('does not close the next page when the user has already left this one', async () => {
  // Must come before `leaveLater`, whose wait has to start on the fake clock.
  jest.useFakeTimers();
  const { navigation, shown } = openApp();
  const left = leaveLater({ isFocused: () => shown()[0] === 'Main CommonPage SettingScreen' }, navigation.goBack, 1000);
  // The user's own way back. By the end of the delay `isFocused` is false, so `leave` isn't
  // called; a second `goBack` would leave just "Main".
  act(() => navigation.goBack());
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await left;
  expect(shown()[0]).toBe('Main CommonPage');
});

const received: unknown[] = [];
function PasswordPage({ route }: { route: { params?: object } }) {
  const secrets = useRouteSecrets();
  // `void` drops the number that `push` returns, since React takes an effect's return value for
  // its cleanup.
  useEffect(() => void received.push(route.params, secrets), [route, secrets]);
  return null;
}

it('hands secrets to the next page outside its parameters, and only once', () => {
  const navigation = createNavigationContainerRef();
  render(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="Main" component={Page} />
        <Stack.Screen name="EditTradePasswordScreen" component={PasswordPage} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  act(() => goToEditTradePasswordScreen(navigation, { username: 'one', loginPassword: 'Demo1234' }));
  // Pushed directly, without `handOverSecrets`, so this page would still find the first one's
  // password if it had not been deleted.
  act(() => navigation.dispatch(StackActions.push('EditTradePasswordScreen')));
  expect(received).toEqual([{ username: 'one' }, { loginPassword: 'Demo1234' }, undefined, {}]);
});
