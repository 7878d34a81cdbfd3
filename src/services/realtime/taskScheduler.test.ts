/*
 * Drives a fresh `TaskScheduler` through faked time, in which a tick comes after each 1000 ms that
 * a test advances. Tasks get a jitter of 0, which makes their due times exact. Where executors
 * return promises, time advances asynchronously, because the outcome of such a run is recorded in
 * a promise callback.
 */
import { type ScheduledTask, TaskScheduler } from './taskScheduler';

let scheduler: TaskScheduler;

beforeEach(() => {
  jest.useFakeTimers({ now: 1_000_000 });
  jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
  scheduler = new TaskScheduler();
  scheduler.start(1000);
});
afterEach(() => {
  scheduler.stop();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

const task = (changes: Partial<ScheduledTask> = {}): ScheduledTask => ({
  id: 'task',
  checkInterval: 10_000,
  jitterMs: 0,
  executor: jest.fn(),
  ...changes,
});

it('runs due tasks by priority, with intervals counted from start to start', () => {
  const order: string[] = [];
  const add = (id: string, priority: number) =>
    scheduler.addTask(task({ id, priority, executor: () => order.push(id) }));
  add('late', 5);
  add('first', 1);
  add('second', 3);
  add('third', 3);
  jest.advanceTimersByTime(9_999);
  expect(order).toEqual([]);
  // Reaches 20,000 in all, so the ticks at 10,000 and 20,000 run the four tasks twice. `second`
  // and `third` share priority 3 and keep the order in which they were added, as the sort is
  // stable.
  jest.advanceTimersByTime(10_001);
  expect(order).toEqual(['first', 'second', 'third', 'late', 'first', 'second', 'third', 'late']);
});

it('postpones work in the background and does not catch up afterwards', () => {
  const hidden = jest.fn();
  const always = jest.fn();
  scheduler.setAppState(false);
  scheduler.addTask(task({ id: 'hidden', executor: hidden, runImmediately: true }));
  scheduler.addTask(task({ id: 'always', executor: always, canRunAtBackground: true }));
  jest.advanceTimersByTime(15_000);
  // The tick at 1000 moved `hidden` to 11,000 and that at 11,000 moved it to 21,000, so the return
  // at 15,000 starts nothing.
  scheduler.setAppState(true);
  jest.advanceTimersByTime(5_000);
  expect(hidden).not.toHaveBeenCalled();
  expect(always).toHaveBeenCalledTimes(2);
  jest.advanceTimersByTime(6_000);
  expect(hidden).toHaveBeenCalledTimes(1);
});

it('removes a task at its fourth failure in a row; a success resets the count', async () => {
  // A success after two failures resets the count. With the default of 3 retries, the fourth
  // failure after it removes the task, at run 7; the eighth outcome is left over.
  const outcomes = [false, false, true, false, false, false, false, true];
  const executor = jest.fn(async () => {
    if (!outcomes.shift()) throw new Error('refused');
  });
  scheduler.addTask(task({ checkInterval: 1000, executor }));
  await jest.advanceTimersByTimeAsync(20_000);
  expect(executor).toHaveBeenCalledTimes(7);
  expect(scheduler.getTaskInfo('task')).toBeUndefined();
});

it('ignores the late failure of a task that was replaced', async () => {
  let fail: (error: Error) => void = () => {};
  const remove = scheduler.addTask(
    task({ runImmediately: true, executor: () => new Promise((_, reject) => (fail = reject)) }),
  );
  const successor = jest.fn(() => new Promise(() => {}));
  scheduler.addTask(task({ runImmediately: true, executor: successor }));
  // The id now belongs to the successor's record, so this remover does nothing.
  remove();
  fail(new Error('late'));
  await jest.advanceTimersByTimeAsync(30_000);
  expect(scheduler.getTaskInfo('task')).toMatchObject({ retryCount: 0, isExecuting: true });
  expect(successor).toHaveBeenCalledTimes(1);
});

it("continues when the phone's clock is set back", () => {
  const executor = jest.fn();
  const onTimeout = jest.fn();
  scheduler.addTask(task({ executor, timeout: 20_000, onTimeout }));
  jest.advanceTimersByTime(5_000);
  // Due times taken from `Date.now()` would now lie an hour ahead, and the runs at 10,000 and
  // 20,000 would not come.
  jest.setSystemTime(Date.now() - 3_600_000);
  jest.advanceTimersByTime(16_000);
  expect(executor).toHaveBeenCalledTimes(2);
  expect(onTimeout).toHaveBeenCalledTimes(1);
});

it('calls onTimeout once, and again only after the task was active', () => {
  const onTimeout = jest.fn();
  // Successful runs don't touch `lastActive`, so the timeout falls at 20,000 despite the run at
  // 10,000. `isTimeout` then silences it until `markActive` clears it.
  scheduler.addTask(task({ timeout: 20_000, onTimeout }));
  jest.advanceTimersByTime(60_000);
  expect(onTimeout).toHaveBeenCalledTimes(1);
  scheduler.markActive('task');
  jest.advanceTimersByTime(20_000);
  expect(onTimeout).toHaveBeenCalledTimes(2);
});
