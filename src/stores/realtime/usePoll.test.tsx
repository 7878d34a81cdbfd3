/*
 * Checks that a poll whose run stays pending is started again by the task scheduler after a while.
 */
import { act, renderHook } from '@testing-library/react-native';
import { InPage } from '@/navigation/InPage';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import { usePoll } from './usePoll';

it('goes on when an answer never comes', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  globalTaskScheduler.start();
  const run = jest.fn(() => new Promise(() => {}));
  renderHook(() => usePoll({ id: 'test', intervalMs: 5000, run }), { wrapper: InPage });
  const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
  await pass(24_000);
  // Several intervals have passed, but the pending first run still blocks the next one.
  expect(run).toHaveBeenCalledTimes(1);
  await pass(4000);
  expect(run).toHaveBeenCalledTimes(2);
  globalTaskScheduler.stop();
});
