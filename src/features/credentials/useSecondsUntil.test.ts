import { act, renderHook } from '@testing-library/react-native';
import { useSecondsUntil } from './useSecondsUntil';

it('continues while the app is in the background', () => {
  jest.useFakeTimers();
  const { result } = renderHook(useSecondsUntil, { initialProps: Date.now() + 60_000 });
  const pass = (seconds: number) => act(() => jest.advanceTimersByTime(seconds * 1000));
  pass(20);
  expect(result.current).toBe(40);

  jest.setSystemTime(Date.now() + 24_400); // timers stop while the phone sleeps
  pass(1);
  expect(result.current).toBe(15);
  pass(15);
  expect(result.current).toBe(0);
});
