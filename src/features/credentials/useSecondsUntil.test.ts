/*
 * Drives the countdown of `useSecondsUntil` with fake timers through a sleep and a clock set back,
 * and checks the seconds shown at each stage.
 */
import { act, renderHook } from '@testing-library/react-native';
import { monotonicNow } from '@/utils/monotonicTime';
import { useSecondsUntil } from './useSecondsUntil';

it('continues while the app is in the background, and when the clock is set back', () => {
  jest.useFakeTimers();
  const { result } = renderHook(useSecondsUntil, { initialProps: monotonicNow() + 60_000 });
  const pass = (seconds: number) => act(() => jest.advanceTimersByTime(seconds * 1000));
  pass(20);
  expect(result.current).toBe(40);

  jest.setSystemTime(Date.now() + 24_400); // timers stop while the phone sleeps
  // 60 s less the 20, 24.4 and 1 that have passed leaves 14.6, rounded up to 15.
  pass(1);
  expect(result.current).toBe(15);
  jest.setSystemTime(Date.now() - 3_600_000);
  pass(5);
  expect(result.current).toBe(11); // counts on from the next tick
  pass(11);
  expect(result.current).toBe(0);
});
