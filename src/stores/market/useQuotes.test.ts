/*
 * Runs the quote hooks against fake sockets, a fake transport and fake timers. The first test
 * takes one connection from failure to opening and counts the requests on the way. The second puts
 * quotes on the board directly and checks the resulting order.
 */
import { act, renderHook } from '@testing-library/react-native';
import { InPage } from '@/navigation/InPage';
import { fakeSockets } from '@/services/realtime/fakeSockets';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import { startCapitalLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { quoteBoard, quoteClock } from './quoteBoard';
import { useLiveQuotes, useQuote, useSorted } from './useQuotes';

function useLivePrice() {
  useLiveQuotes(['A']);
  return useQuote('A', (quote) => quote?.latestPrice);
}

it('polls the quotes while there is no connection, and requests them once when it opens', async () => {
  jest.useFakeTimers();
  for (const name of ['error', 'warn'] as const) jest.spyOn(console, name).mockImplementation();
  globalTaskScheduler.start();
  const sockets = fakeSockets();
  const requests = fakeTransport();
  await startCapitalLogin({ token: 'a token of more than 20 characters', refreshToken: 'r', expiredAt: 4e9 });
  const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
  const { result, unmount } = renderHook(useLivePrice, { wrapper: InPage });
  // Runs the effects and timers that are already due, so that a socket can exist before it is made
  // to fail.
  await pass(0);
  sockets.at(-1)?.fail();
  await pass(7000);
  expect(requests).toHaveLength(1);
  await act(async () => requests[0]?.answer(200, { content: [{ instrumentId: 'A', quote: { latestPrice: 5 } }] }));
  expect(result.current).toBe(5);

  await pass(1000);
  sockets.at(-1)?.open();
  // Counted after the opening but before time moves on: the one request added in the next 12
  // seconds is the catch-up, and continued polling would add more.
  const soFar = requests.length;
  await pass(12_000);
  expect(requests).toHaveLength(soFar + 1);
  await act(async () => requests.at(-1)?.answer(200, { content: [{ instrumentId: 'A', quote: { latestPrice: 6 } }] }));
  expect(result.current).toBe(6);
  unmount();
  globalTaskScheduler.stop();
});

it('sorts instruments without a trade today behind the others', () => {
  // The instrument priced 0 comes first here, where a plain ascending sort (0, 2, 9) would leave
  // it.
  const rows = Object.entries({ untraded: 0, dear: 9, cheap: 2 }).map(([instrumentId, latestPrice]) => ({
    instrumentId,
    quote: { latestPrice, priceChangePercentage: 0 },
  }));
  // The hook takes its prices from the board, not from the rows it is given.
  quoteBoard.putLoaded(rows, quoteClock());
  const { result } = renderHook(() => useSorted(rows, { type: 'price', order: 'asc' }));
  expect(result.current.map(({ instrumentId }) => instrumentId)).toEqual(['cheap', 'dear', 'untraded']);
});
