/*
 * Follows one notice through loading, a failed reload, closing with a response still on its way,
 * and a later load. The requests are answered by hand, which lets a response arrive after the
 * closing.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { SettlementNotice, useSettlementNotice } from './SettlementNotice';

let requests: SentRequest[];
let notice: ReturnType<typeof useSettlementNotice>;
function Page() {
  notice = useSettlementNotice();
  return <SettlementNotice {...notice} />;
}
const load = () =>
  act(async () => {
    // Not awaited, since it ends only after the test has answered the request.
    void notice.load();
    await jest.advanceTimersByTimeAsync(0);
  });
const answer = (status: number, body: unknown) => act(async () => requests.at(-1)?.answer(status, body));

it('keeps the notice after a failed request, and ignores a late response once it is closed', async () => {
  jest.useFakeTimers();
  requests = fakeTransport();
  await startCapitalLogin({ token: 'token', refreshToken: 'refresh', expiredAt: 4e9 });
  render(<Page />);
  await load();
  await answer(200, { TRS_SETTLEMENT_ALERT: '日终结算中' });
  await load();
  // The failure must leave the text of the earlier load in place.
  await answer(503, {});
  expect(screen.getByText('日终结算中')).toBeTruthy();

  await load();
  // Kept aside because closing sends a request of its own, which then is the last one.
  const late = requests.at(-1);
  fireEvent.press(screen.getByLabelText('关闭结算提示'));
  await act(async () => late?.answer(200, { TRS_SETTLEMENT_ALERT: '日终结算中' }));
  expect(screen.queryByText('日终结算中')).toBeNull();
  expect(requests.at(-1)?.path).toMatch(/close-alert$/);

  // Closing drops the response under way, not later ones: the same text shows again.
  await load();
  await answer(200, { TRS_SETTLEMENT_ALERT: '日终结算中' });
  expect(screen.getByText('日终结算中')).toBeTruthy();
});
