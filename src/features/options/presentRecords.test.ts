/*
 * Checks through a faked transport that `usePosition` finds a position by the text '7' when the
 * server sends the number 7.
 */
import { act, renderHook } from '@testing-library/react-native';
import { clearStorage, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { usePosition } from './presentRecords';

// The test renders no navigator, so the focus effect runs as an ordinary effect.
jest.mock('@react-navigation/native', () => {
  const { useEffect } = jest.requireActual('react');
  return { useFocusEffect: (effect: () => void) => useEffect(effect, [effect]) };
});

it("finds an order's position, whose id may be a number in one of the two lists", async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'user', expiredAt: 4e9 });
  await startTradeLogin('A', { token: 'A', expiredAt: 4e9 });
  const { result } = renderHook(() => usePosition('A', '7'));
  await act(settled);
  const position = { tradeId: 7, tradeConfirmationId: 'C7' };
  // Trade 8 comes first, so simply taking the first row would fail.
  await act(async () => requests[0]?.answer(200, { data: { page: [{ tradeId: 8 }, position] } }));
  expect(result.current).toEqual(position);
});
