/*
 * Checks the count, its reset after a pause and the restart after the call.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useHiddenTaps } from './useHiddenTaps';

it('calls back at the ninth tap in a row', () => {
  jest.useFakeTimers();
  const onLast = jest.fn();
  const { result } = renderHook(() => useHiddenTaps(onLast));
  const tap = (times: number) => {
    for (let count = 0; count < times; count += 1) act(() => result.current.tap());
  };
  tap(8);
  act(() => jest.advanceTimersByTime(3000));
  tap(8);
  expect(onLast).not.toHaveBeenCalled();
  // The ninth tap calls back and resets to 0; the tenth counts as 1.
  tap(2);
  expect(onLast).toHaveBeenCalledTimes(1);
  expect(result.current.taps).toBe(1);
});
