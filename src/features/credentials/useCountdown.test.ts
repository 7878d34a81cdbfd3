import { act, renderHook } from '@testing-library/react-native';
import { useCountdown } from './useCountdown';

/** Advances one second at a time, because each render sets the next timer. */
const pass = (seconds: number) => {
  for (let second = 0; second < seconds; second++) act(() => jest.advanceTimersByTime(1000));
};

it('continues while the app is in the background', () => {
  jest.useFakeTimers();
  const { result } = renderHook(useCountdown);
  act(() => result.current.start(60));
  pass(20);
  expect(result.current.secondsLeft).toBe(40);

  jest.setSystemTime(Date.now() + 24_400); // timers stop while the phone sleeps
  pass(1);
  expect(result.current.secondsLeft).toBe(15);
  pass(15);
  expect(result.current.secondsLeft).toBe(0);
});
