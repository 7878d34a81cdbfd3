/*
 * Checks the hidden switch for the debug console: how many taps it needs, that a pause resets the
 * count, and that the choice reaches the app store.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useAppStore } from '@/stores/app';
import { Env } from '.';

// Jest moves this call above the imports, so the page already sees these values when it is loaded.
jest.mock('expo-constants', () => ({
  expoConfig: { extra: { IOS_BUNDLE_IDENTIFIER: 'kestrel-app', CURRENT_ENV: 'production', API_BASE_URL: 'http://h' } },
}));

it('nine quick taps turn the debug console on, and one turns it off', async () => {
  jest.useFakeTimers();
  render(<Env fromLogin />);
  await act(() => jest.advanceTimersByTimeAsync(0));
  const tap = (times: number) => {
    for (let index = 0; index < times; index += 1) fireEvent.press(screen.getByRole('switch'));
  };
  tap(8);
  expect(screen.getByText('点击 1 次开启')).toBeTruthy();
  // After the pause the eight taps no longer count, so nine new ones are needed, not one.
  act(() => jest.advanceTimersByTime(3000));
  expect(screen.getByText('未开启')).toBeTruthy();
  tap(9);
  expect(screen.getByText('已开启')).toBeTruthy();
  expect(useAppStore.getState().showDebugByUser).toBe(true);
  tap(1);
  expect(useAppStore.getState().showDebugByUser).toBe(false);
  expect(screen.queryByLabelText('base url')).toBeNull(); // customers can't change the server
});
