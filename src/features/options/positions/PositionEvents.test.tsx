/*
 * Checks how the closings of a position react to a series of answers: refusals, empty answers and
 * a real list. The steps share one rendered component, so their order matters: what each one shows
 * depends on what the earlier ones left on the page.
 */
import { act, render, screen } from '@testing-library/react-native';
import type { OptionTrade } from '@/services/http/api/options';
import { clearStorage, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { news } from '@/stores/realtime/news';
import { PositionEvents } from './PositionEvents';

// Replaces the focus effect with a plain one, so the component runs without a navigator.
// `useEffect` is required inside because Jest lifts this call above the imports.
jest.mock('@react-navigation/native', () => {
  const { useEffect } = jest.requireActual('react');
  return { useFocusEffect: (effect: () => void) => useEffect(effect, [effect]) };
});

it('lists no closings when the server sends none, and keeps those on the page when it refuses', async () => {
  jest.useFakeTimers();
  await clearStorage();
  const requests = fakeTransport();
  await startCapitalLogin({ token: 'token', expiredAt: 4e9 });
  await startTradeLogin('A', { token: 'A token', expiredAt: 4e9 });
  render(<PositionEvents account="A" position={{ tradeId: 'T1' } as OptionTrade} />);
  // The news makes the component ask again, and the newest request gets the answer. `queryByText`
  // compares whole texts, so "平仓" doesn't match the failure message.
  const shownAfter = async (body: unknown) => {
    await act(async () => news.emit({ topic: 'NOW' }));
    await act(async () => requests.at(-1)?.answer(200, body));
    return ['平仓', '平仓记录加载失败'].filter((text) => screen.queryByText(text));
  };
  const refusal = { error: '系统清算中' };
  // Nothing has been loaded yet, so the refusal shows as a failure.
  expect(await shownAfter(refusal)).toEqual(['平仓记录加载失败']);
  expect(await shownAfter('null')).toEqual([]);
  expect(await shownAfter({ data: null })).toEqual([]);
  expect(await shownAfter({ data: [{ unwindDate: '2026-01-05' }] })).toEqual(['平仓']);
  // The same refusal as at the start, but now there is a list to keep, and no failure is shown.
  expect(await shownAfter(refusal)).toEqual(['平仓']);
});
