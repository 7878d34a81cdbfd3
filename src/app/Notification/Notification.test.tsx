/*
 * Runs the notification screen on fake timers, with the transport or the app state faked. The
 * first test follows a press on a category through navigation, the read request and the reload
 * that its answer sets off. The second moves the clock and checks the relative times, first by
 * polling and then by a return to the foreground.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { InPage } from '@/navigation/InPage';
import { fakeAppState } from '@/platform/fakeAppState';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import { startCapitalLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { useNotificationStore } from '@/stores/realtime/notifications';
import { NotificationScreen } from '.';

const Stack = createNativeStackNavigator();

it('opens a category without waiting, and reloads the list once the server has marked it as read', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockReturnValue(); // React Navigation warns of parameters that can't be serialized
  const requests = fakeTransport();
  const loads = () => requests.filter(({ path }) => path.endsWith('/get-states/APP')).length;
  // `expiredAt` counts in seconds, hence the division; the session lasts two more hours, far
  // longer than the test advances the clock.
  await startCapitalLogin({ token: 'bearer', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 7200 });
  useNotificationStore.setState({ notificationTypeList: [{ category: 'STOCK', unreadCount: 1 }] });
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Notification" component={NotificationScreen} />
        <Stack.Screen name="CommonPage">{() => <Text>the messages</Text>}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await act(() => jest.advanceTimersByTimeAsync(0));
  // The row has no last message and the list isn't ready, so its message line reads '--'. The
  // press on this text reaches the row around it.
  fireEvent.press(screen.getByText('--')); // not loaded yet
  // The read request has no answer yet, so the page can only appear if opening doesn't wait for
  // it.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(screen.getByText('the messages')).toBeTruthy();

  // Counted only now, so that loads from login and focus don't mix with the one reload expected
  // after the answer.
  const before = loads();
  // Without a read request nothing is answered, the count stays the same and the next line fails.
  await act(async () => requests.find(({ path }) => path.endsWith('/notification/read'))?.answer(200, {}));
  expect(loads()).toBe(before + 1);
});

it('says how long ago a message came, also after a while and on return to the app', async () => {
  jest.useFakeTimers();
  const changeAppState = fakeAppState();
  globalTaskScheduler.start();
  const lastNotification = { id: '1', message: 'news', createdAt: new Date().toISOString(), messageCategory: 'STOCK' };
  useNotificationStore.setState({ notificationTypeList: [{ category: 'STOCK', unreadCount: 1, lastNotification }] });
  render(<NotificationScreen />, { wrapper: InPage });
  expect(screen.getByText('刚刚')).toBeTruthy();
  // 150 seconds leave room for two of the screen's 60-second updates.
  await act(() => jest.advanceTimersByTimeAsync(150_000));
  expect(screen.getByText('2分钟前')).toBeTruthy();
  // With the scheduler stopped and the clock set without running timers, only the return to the
  // foreground can renew the text.
  globalTaskScheduler.stop();
  jest.setSystemTime(Date.now() + 2 * 3_600_000);
  act(() => {
    changeAppState('background');
    changeAppState('active');
  });
  expect(screen.getByText('2小时前')).toBeTruthy();
});
