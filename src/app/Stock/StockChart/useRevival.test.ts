/*
 * Checks with fake timers when `useRevival` pings or reloads the page. `goAway` sends the app to
 * the background, lets time pass and brings it back. Jest's fake clock moves `Date.now()` too,
 * from which the hook measures the absence.
 */
import { renderHook } from '@testing-library/react-native';
import { fakeAppState } from '@/platform/fakeAppState';
import { useRevival } from './useRevival';

const page = { isReady: true, ping: jest.fn(), reload: jest.fn() };
let changeTo: ReturnType<typeof fakeAppState>;

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  changeTo = fakeAppState();
});

function goAway(milliseconds: number) {
  changeTo('background');
  jest.advanceTimersByTime(milliseconds);
  changeTo('active');
}

it("pings the page after a long time in the background, and reloads it if it doesn't answer", () => {
  const { result } = renderHook(() => useRevival(page));
  // Exactly 300,000 ms isn't long enough yet; one more millisecond is.
  goAway(300_000);
  expect(page.ping).not.toHaveBeenCalled();
  goAway(300_001);
  expect(page.ping).toHaveBeenCalledTimes(1);
  result.current.answered();
  jest.advanceTimersByTime(1000);
  expect(page.reload).not.toHaveBeenCalled();
  goAway(300_001);
  jest.advanceTimersByTime(1000);
  expect(page.reload).toHaveBeenCalledTimes(1);
});

it("reloads a page that has crashed, or that wasn't ready when the app returned", () => {
  const { result, rerender, unmount } = renderHook((props: typeof page) => useRevival(props), { initialProps: page });
  result.current.failed();
  jest.advanceTimersByTime(1000);
  expect(page.reload).toHaveBeenCalledTimes(1);
  rerender({ ...page, isReady: false });
  // A page that isn't ready is reloaded at once, without a ping, however short the absence.
  goAway(10);
  expect(page.reload).toHaveBeenCalledTimes(2);
  result.current.failed();
  // Unmounting clears the pending timer, so the count stays at 2.
  unmount();
  jest.advanceTimersByTime(1000);
  expect(page.reload).toHaveBeenCalledTimes(2);
});
