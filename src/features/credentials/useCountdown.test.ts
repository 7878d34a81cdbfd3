import { act, renderHook } from '@testing-library/react-native';
import { useCountdown } from './useCountdown';

/** One second at a time, because each render sets the next timer. */
const pass = (seconds: number) => {
  for (let second = 0; second < seconds; second++) act(() => jest.advanceTimersByTime(1000));
};

it('counts the time in the background, too', () => {
  jest.useFakeTimers();
  const { result } = renderHook(useCountdown);
  act(() => result.current.start(60));
  pass(20);
  expect(result.current.secondsLeft).toBe(40);

  jest.setSystemTime(Date.now() + 24_400); // the phone sleeps, and its timers with it
  pass(1);
  expect(result.current.secondsLeft).toBe(15);
  pass(15);
  expect(result.current.secondsLeft).toBe(0);
});
