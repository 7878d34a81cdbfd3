/*
 * Checks a table of live prices from subscription to unmount, on fake timers and fake sockets. The
 * test plays the server: it opens a socket, pushes quotes, closes the connection and expects a
 * second socket to carry on. What was sent is compared only at the end, socket by socket.
 */
import { act, render, screen } from '@testing-library/react-native';
import { AppState, Text } from 'react-native';
import { WideTable } from '@/components/WideTable';
import { fakeSockets } from '@/services/realtime/fakeSockets';
import { startCapitalLogin } from '@/services/session';
import { useQuote } from '@/stores/market/useQuotes';

const Price = ({ instrumentId }: { instrumentId: string }) => (
  <Text>{useQuote(instrumentId, (quote) => quote?.latestPrice)}</Text>
);

it('keeps the rows of a table live over the older quote socket', async () => {
  jest.useFakeTimers();
  for (const level of ['error', 'warn'] as const) jest.spyOn(console, level).mockImplementation();
  AppState.currentState = 'active';
  const sockets = fakeSockets();
  await startCapitalLogin({ token: 'token' });
  const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

  const table = (...ids: string[]) => (
    <WideTable
      columns={[
        {
          title: '现价',
          dataIndex: 'instrumentId',
          width: 90,
          render: (id) => <Price instrumentId={id} />,
        },
      ]}
      rows={ids.map((instrumentId) => ({ instrumentId }))}
      idOf={({ instrumentId }) => instrumentId}
      webSocketUrl="/api/ws-trs-manager/quotes"
    />
  );
  // The rows are B, A, but `useQuoteSocket` sorts the ids, so the message at the end lists A
  // before B.
  const { rerender, unmount } = render(table('B', 'A'));
  await pass(200);
  sockets[0]?.open();
  await act(async () => sockets[0]?.receive([{ instrumentId: 'A', quote: { latestPrice: 5 } }]));
  expect(screen.getByText('5')).toBeTruthy();

  rerender(table('A'));
  // Longer than the 100 ms for which a changed list must settle, so the shorter subscription goes
  // out before the server closes.
  await pass(200);
  sockets[0]?.close(1000); // by the server
  await pass(1500);
  sockets[1]?.open();
  await pass(60_000);
  // The price stands beside the id here, not inside `quote` as in the first message; both shapes
  // must reach the cell.
  await act(async () => sockets[1]?.receive([{ instrumentId: 'A', latestPrice: 6 }]));
  expect(screen.getByText('6')).toBeTruthy();

  unmount();
  // A reconnect after the unmount would add a third socket to the list below.
  await pass(60_000);
  const both = '{"action":"SUBSCRIBE","instrumentIds":["A","B"]}';
  const one = '{"action":"SUBSCRIBE","instrumentIds":["A"]}';
  expect(sockets.map((socket) => [new URL(socket.url).pathname, socket.readyState, socket.sent])).toEqual([
    ['/api/ws-trs-manager/quotes', 3, [both, one]],
    ['/api/ws-trs-manager/quotes', 3, [one]],
  ]);
});
