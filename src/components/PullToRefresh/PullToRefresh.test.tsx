/*
 * Drives pull-to-refresh through the props of its refresh control, since a test has no real pull
 * gesture. `open` renders the page and returns `pull`, which waits inside `act` until the refresh
 * has settled, so the toast and the indicator can be read right after it.
 */
import { act, render, screen } from '@testing-library/react-native';
import { ScrollView } from 'react-native';
import { useToastStore } from '@/components/Toast';
import { fetchWrapper } from '@/services/http/fetchWrapper';
import { loginFlags } from '@/services/session';
import { PullToRefresh } from '.';

beforeEach(() => jest.useFakeTimers());

function open(onRefresh: () => unknown) {
  // The store outlives a single test, so a toast of the previous one would still be there.
  useToastStore.setState({ toast: null });
  render(<PullToRefresh onRefresh={onRefresh} />);
  // A function, because each render makes new props: a stored object would keep showing the old
  // `refreshing`.
  const control = () => screen.UNSAFE_getByType(ScrollView).props.refreshControl.props;
  return { control, pull: () => act(async () => control().onRefresh()) };
}
const toast = () => useToastStore.getState().toast?.content;

it('shows a toast when a refresh fails, and can be pulled again', async () => {
  const report = jest.spyOn(console, 'error').mockReturnValue();
  const failure = new Error('offline');
  // Only the first pull fails. The second one proves that the failure has not left the control
  // pending.
  const onRefresh = jest.fn().mockRejectedValueOnce(failure).mockResolvedValue(undefined);
  const { control, pull } = open(onRefresh);
  await pull();
  expect(report).toHaveBeenCalledWith('Error during refresh:', failure);
  expect([control().refreshing, toast()]).toEqual([false, '刷新失败，请稍后重试']);
  await pull();
  expect(onRefresh).toHaveBeenCalledTimes(2);
});

// The same failed request twice: the plain one shows the toast, the one with `isQuiet` leaves the
// store empty.
it.each([
  [{}, '刷新失败，请稍后重试'],
  [{ isQuiet: true }, undefined],
])('tells of a request without an answer, unless only a poll wanted it: %j', async (options, text) => {
  for (const method of ['error', 'warn'] as const) jest.spyOn(console, method).mockReturnValue();
  loginFlags.set('nowInLoginPage', false);
  globalThis.fetch = () => Promise.reject(new Error('Network request failed'));
  const { pull } = open(() => fetchWrapper('/accounts', { access: 'public', ...options }));
  await pull();
  expect(toast()).toBe(text);
});
