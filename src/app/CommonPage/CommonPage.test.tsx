/*
 * Checks a page that brings its own way back. The back button and a pop action must both call the
 * given function and leave the page open, while a reset must still remove it. The steps share one
 * navigator, so the reset comes last: after it there is no page left to go back from.
 */
import {
  CommonActions,
  createNavigationContainerRef,
  NavigationContainer,
  StackActions,
} from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { CommonPageScreen } from '.';

const Stack = createNativeStackNavigator();

it('calls `gestureBackTo` instead of going back, but lets other navigation close the page', () => {
  const navigation = createNavigationContainerRef();
  // The names of the open screens, the lowest first.
  const openPages = () => navigation.getRootState()?.routes.map(({ name }) => name);
  const gestureBackTo = jest.fn();
  jest.spyOn(console, 'warn').mockReturnValue(); // React Navigation warns of parameters that can't be serialized
  const params = { title: '申请已提交', content: <Text>请等待审核</Text>, gestureBackTo };
  render(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Main">{() => null}</Stack.Screen>
        <Stack.Screen name="Login">{() => null}</Stack.Screen>
        <Stack.Screen name="CommonPage" component={CommonPageScreen} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  // The page is opened through the container's ref, which can be used only after rendering.
  act(() => navigation.dispatch(CommonActions.navigate('CommonPage', params)));
  expect(screen.getByText('请等待审核')).toBeTruthy();

  // Two ways back, one call each: the header's button, then the action of a swipe. The page is
  // still on top afterwards.
  fireEvent.press(screen.getByLabelText('返回上一页'));
  act(() => navigation.dispatch(StackActions.pop())); // a swipe dispatches this action
  expect(gestureBackTo).toHaveBeenCalledTimes(2);
  expect(openPages()).toEqual(['Main', 'CommonPage']);

  // A reset replaces the whole stack, as a forced login might. The count stays at 2, so the
  // function wasn't called for it.
  act(() => navigation.dispatch(CommonActions.reset({ routes: [{ name: 'Login' }] })));
  expect(openPages()).toEqual(['Login']);
  expect(gestureBackTo).toHaveBeenCalledTimes(2);
});
