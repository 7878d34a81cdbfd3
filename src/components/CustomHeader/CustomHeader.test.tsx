/*
 * Tests the header inside a real navigator, because it reacts to the back key and opens another
 * screen. `show` mounts it on the first of two screens; the second prints its route parameters, so
 * that a test can read from the text where a press has led and with what.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { BackHandler, Text } from 'react-native';
import { useGlobalStore } from '@/stores/global';
import { CustomHeader, type CustomHeaderProps } from '.';

const Stack = createNativeStackNavigator();

function show(props: CustomHeaderProps) {
  render(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Account">{() => <CustomHeader {...props} />}</Stack.Screen>
        <Stack.Screen name="SearchContent">
          {({ route }) => <Text>search {JSON.stringify(route.params)}</Text>}
        </Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
}

it('handles every press of the back key, but ignores those within 100 ms', () => {
  jest.useFakeTimers();
  // Stands in for the phone's list of back handlers, the newest last. Removal takes a handler out
  // again, which lets the test check that none is left after unmounting.
  const handlers: (() => boolean | null | undefined)[] = [];
  jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_, handler) => {
    handlers.push(handler);
    return { remove: () => handlers.splice(handlers.indexOf(handler), 1) };
  });
  const onGoBack = jest.fn();
  show({ onGoBack });
  // the phone calls the newest handler first, until one returns true
  const press = () => expect(handlers.toReversed().some((handler) => handler())).toBe(true);
  press();
  act(() => jest.advanceTimersByTime(50));
  press();
  expect(onGoBack).toHaveBeenCalledTimes(1);
  // The presses come at 0, 50 and 150 ms. The second is too close to the first and is ignored, yet
  // still reported as handled.
  act(() => jest.advanceTimersByTime(100));
  press();
  expect(onGoBack).toHaveBeenCalledTimes(2);
  screen.unmount();
  expect(handlers).toHaveLength(0);
  jest.useRealTimers();
});

it('shows search in place of the right-hand node, and tells the search screen where it was opened', () => {
  show({ showSearch: true, rightComponent: '记录', fromPage: { name: 'Market' } });
  expect(screen.queryByText('记录')).toBeNull();
  fireEvent.press(screen.getByLabelText('搜索'));
  expect(screen.getByText('search {"fromPage":{"name":"Market"}}')).toBeTruthy();
});

it.each([
  [undefined, null],
  [0, null],
  [9, '9'],
  [100, '99+'],
])('for %j unread messages the badge reads %j', (APP_SYSTEM, badge) => {
  useGlobalStore.setState({ unreadCount: { byType: { APP_SYSTEM } } });
  show({ showNotice: true });
  // A `Text` keeps the type of its child, so 9 is found as a number but "99+" as a string. No
  // digit on the screen means no count, which gives null.
  expect(screen.queryByText(/\d/)?.props.children ?? null).toBe(badge === '9' ? 9 : badge);
});
