/*
 * Tests the hook that completes a tapped record with the instrument's detail, and its side effects
 * on the quote board, the watchlist and the map of names. Requests are collected in `requests` in
 * the order of sending, and each test answers them by index, so late or swapped responses can be
 * played through. The tests that need repeated loads start the global task scheduler and stop it
 * at the end.
 */
import { act, renderHook } from '@testing-library/react-native';
import { InPage } from '@/navigation/InPage';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { useAppStore } from '@/stores/app';
import { quoteBoard } from './quoteBoard';
import { useInstrumentDetail } from './useInstrumentDetail';
import { setListed, useWatchlistStore } from './watchlist';

/**
 * The hook loads again when the record is another object, not when its content differs. Passing
 * this same constant twice in a row would therefore send nothing, whereas a copy of it does.
 */
const A = { instrumentId: 'A.SH', instrumentName: 'of the list', enableSwap: true };
const B = { instrumentId: 'B.HK' };
let requests: SentRequest[];

beforeEach(async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  requests = fakeTransport();
  await clearStorage();
  // With a name in the map the hook doesn't request the list of names, which would shift the
  // indexes in `requests`.
  useAppStore.setState({ instrumentMap: { 'A.SH': 'known' } });
  await startCapitalLogin({ token: 'token', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 1e6 });
});

it('completes the tapped record, and ignores a response for another instrument', async () => {
  const { result, rerender } = renderHook(useInstrumentDetail, { initialProps: A, wrapper: InPage });
  expect(result.current.instrument).toEqual({ ...A, securityExchange: 'SH' });
  await act(settled);
  rerender(B);
  await act(settled);
  await act(() => requests[0]?.answer(200, { ...A, enableSwap: true, isSelected: true }));
  expect(result.current.instrument).toEqual({ ...B, securityExchange: 'HK' });
  await act(() => requests[1]?.answer(500, {}));
  expect(result.current.instrument).toEqual({ ...B, securityExchange: 'HK' });

  rerender(A);
  await act(settled);
  // This answer has no `enableSwap`, so the value of the tapped record stays. The quote goes to
  // the shared quote board, and `isSelected` to the watchlist.
  await act(() => requests[2]?.answer(200, { instrumentId: 'A.SH', quote: { latestPrice: 7 }, isSelected: true }));
  expect(result.current.instrument).toMatchObject({ ...A, isSelected: true });
  expect(quoteBoard.quoteOf('A.SH')).toEqual({ latestPrice: 7 });
  expect([...useWatchlistStore.getState().listedIds]).toEqual(['A.SH']);

  rerender({ ...A }); // opened again, and removed from the watchlist before the response arrives
  await act(settled);
  // Request 3 is the detail, request 4 this removal. The hook called `expectListed` before sending
  // the detail, so the `isSelected` of that answer is older than the removal and must not put A
  // back.
  const isChanged = setListed('A.SH', false);
  await act(settled);
  await act(() => requests[4]?.answer(200, {}));
  expect((await isChanged).success).toBe(true);
  await act(() => requests[3]?.answer(200, { ...A, isSelected: true }));
  expect([...useWatchlistStore.getState().listedIds]).toEqual([]);
});

it('keeps what the tapped record knows where the detail has null, but not its quote and permission', async () => {
  const known = { ...A, instrumentType: 'STOCK', minTradingUnit: 100, quote: { latestPrice: 7 } };
  const { result } = renderHook(useInstrumentDetail, { initialProps: known, wrapper: InPage });
  await act(settled);
  const changing = { quote: null, enableSwap: null };
  // For most fields null is dropped and the record's value stays, such as 100 for
  // `minTradingUnit`. For `quote` and `enableSwap` null is itself the answer and replaces 7 and
  // true.
  const answer = { ...A, instrumentType: null, minTradingUnit: null, lotSize: 200, ...changing };
  await act(() => requests[0]?.answer(200, answer));
  expect(result.current.instrument).toMatchObject({ ...known, lotSize: 200, ...changing });
});

it('loads the names of all instruments if they are missing since the login', async () => {
  useAppStore.setState({ instrumentMap: {} });
  const { rerender } = renderHook(useInstrumentDetail, { initialProps: A, wrapper: InPage });
  await act(settled);
  const ofNames = () => requests.filter(({ url }) => url.endsWith('/listInstrument'));
  await act(() => ofNames()[0]?.answer(200, { 'B.HK': 'name of B' }));
  expect(useAppStore.getState().instrumentMap).toEqual({ 'B.HK': 'name of B' });
  // Opening another instrument checks the map again, but one name in it is enough to prevent a
  // second request.
  rerender(B);
  await act(settled);
  expect(ofNames()).toHaveLength(1);
});

it('does without a detail that takes longer than 5 seconds, uses it when it arrives, and repeats a failed load', async () => {
  globalTaskScheduler.start();
  const { result, rerender } = renderHook(useInstrumentDetail, { initialProps: A, wrapper: InPage });
  const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
  await pass(4999);
  expect(result.current.state).toBe('loading');
  // The patience of 5000 ms is over, so the hook reports a failure. Internally the state is
  // "late", which the poll doesn't repeat: the first request is still running and may yet be
  // answered.
  await pass(10_000);
  expect([result.current.state, requests.length]).toEqual(['failed', 1]);
  await act(() => requests[0]?.answer(200, { ...A, lotSize: 200 }));
  expect(result.current).toMatchObject({ state: 'loaded', instrument: { lotSize: 200 } });

  rerender(B); // doesn't say whether it can be traded, like the record of a position
  // Without `enableSwap` in the record there is no limit of 5 seconds, so the state is still
  // "loading" after 10.
  await pass(10_000);
  expect([result.current.state, requests.length]).toEqual(['loading', 2]);
  await act(() => requests[1]?.answer(503, {}));
  expect(result.current.state).toBe('failed');
  // The first repetition is due 5 seconds after the failure. Once it has succeeded, the next 20
  // seconds bring no further request.
  await pass(7000);
  await act(() => requests[2]?.answer(200, B));
  await pass(20_000);
  expect([result.current.state, requests.length]).toEqual(['loaded', 3]);
  globalTaskScheduler.stop();
});

it('repeats a load that is refused for good less and less often', async () => {
  globalTaskScheduler.start();
  renderHook(useInstrumentDetail, { initialProps: A, wrapper: InPage });
  // The pauses grow from 5 to 10 and 20 seconds and then stay at 30, since 40 is above the limit.
  // That makes about 12 requests in 300 seconds, while a constant pause of 5 would give about 60.
  for (let second = 0; second < 300; second += 1) {
    await act(() => jest.advanceTimersByTimeAsync(1000));
    await act(() => requests.at(-1)?.answer(404, {}));
  }
  expect(requests.length).toBeGreaterThan(5);
  expect(requests.length).toBeLessThan(15);
  globalTaskScheduler.stop();
});
