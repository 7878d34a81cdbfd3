/*
 * Tests audits and cancellations of an order through their dialogs, with a fake transport in the
 * server's place. A test opens a dialog, presses buttons by their names and then answers the
 * newest request whose path has a given ending, so it controls what happens while a request is
 * pending. The login, the list of requests and the toast are set up anew before each test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { dismissCustomAlert, GlobalCustomAlert } from '@/components/CustomAlert';
import { useToastStore } from '@/components/Toast';
import type { BrokerOrder } from '@/services/http/api/options';
import { startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { askToAudit } from './auditOrder';
import { askToCancel } from './cancelOrder';
import { decide } from './decide';

const order = { id: '7', nextOperations: [{ eventType: 'MODIFICATION_AUDIT' }] } as BrokerOrder;
let requests: SentRequest[];
const sentTo = (end: string) => requests.filter(({ path }) => path.endsWith(end));
/**
 * Waits first, so that a request started by the last step has been recorded. If none matches,
 * nothing is answered and the next expectation has to notice it.
 */
const answer = (end: string, body: unknown) =>
  act(async () => {
    await settled();
    await sentTo(end).at(-1)?.answer(200, body);
  });
/** The time that the customer has to read the changes before a press counts. */
const read = () => act(() => jest.advanceTimersByTimeAsync(500));
const toast = () => useToastStore.getState().toast?.content;
/**
 * Leaves the request that the press started unanswered; the test does that itself with `answer`.
 */
const press = async (title: string) => {
  fireEvent.press(screen.getByRole('button', { name: title }));
  await act(settled);
};

beforeEach(async () => {
  jest.useFakeTimers();
  requests = fakeTransport();
  useToastStore.setState({ toast: null });
  // In seconds, not milliseconds: two hours after the faked present.
  const expiredAt = Math.floor(Date.now() / 1000) + 7200;
  await startCapitalLogin({ token: 'user', expiredAt });
  await startTradeLogin('A', { token: 'account A', expiredAt });
  render(<GlobalCustomAlert />);
});

describe('a change that the broker wants', () => {
  const changeTo = (size: number) => ({
    payLoad: [{ modifyAttribute: 'ORDER_NOTIONAL', initialValue: 100, modifiedValue: size }],
  });
  // Leaves the dialog in the middle of an approval. The first answer shows a size of 200, a press
  // before the reading time is turned down, and the press after it asks for the changes a second
  // time. That second question is still open when a test starts.
  beforeEach(async () => {
    act(() => void askToAudit(order, 'A'));
    await answer('/getModifyInfos/7', changeTo(200));
    await press('通过'); // too soon
    expect(toast()).toBe('请先确认修改内容');
    // Cleared so that a toast seen later must come from the test itself.
    act(() => useToastStore.setState({ toast: null }));
    await read();
    await press('通过');
  });

  it('is approved only as the customer has seen it', async () => {
    // The customer read 200 but the broker now wants 900, so the new size is shown and nothing is
    // approved.
    await answer('/getModifyInfos/7', changeTo(900));
    expect(sentTo('/auditPassModifyInfo')).toHaveLength(0);
    expect(toast()).toBe('修改内容已更新，请重新确认');
    expect(screen.getByText('900')).toBeTruthy();

    await press('通过'); // a second tap: nobody can have read the new size
    expect(toast()).toBe('修改内容已更新，请重新确认');
    // One request came from opening the dialog and one from the press in `beforeEach`; the hasty
    // tap added none.
    expect(sentTo('/getModifyInfos/7')).toHaveLength(2);
    await read();
    await press('通过');
    // The same size as the one on the screen, so this time the approval follows.
    await answer('/getModifyInfos/7', changeTo(900));
    await answer('/auditPassModifyInfo', {});
    expect(toast()).toBe('操作成功');
    expect(screen.queryByText('900')).toBeNull();
  });

  it('is not approved after the dialog was closed', async () => {
    act(dismissCustomAlert);
    // The answer matches what the customer read, so the closed dialog is the one thing that stops
    // the approval.
    await answer('/getModifyInfos/7', changeTo(200));
    expect([sentTo('/auditPassModifyInfo').length, toast()]).toEqual([0, undefined]);
  });
});

it('a decision is not sent once its dialog has begun to close', async () => {
  const request = jest.fn();
  let sendLate = () => Promise.resolve();
  // This dialog closes at once, as its promise resolves without waiting. `send` is kept to be
  // called after `decide` has finished.
  await decide('audit', order, async (send) => {
    sendLate = () => send(request);
  });
  await sendLate();
  expect(request).not.toHaveBeenCalled();
});

it('a cancellation keeps its reason while it is being sent, and can be sent again after a refusal', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  act(() => void askToCancel(order, 'A'));
  const reason = () => screen.getByLabelText('请输入撤单原因...');
  fireEvent.changeText(reason(), '方向有误');
  await press('确认撤单');
  expect(reason()).toHaveProp('editable', false);
  // The status is 200 even for a refusal; the `error` in the body is what makes it one.
  await answer('/broker-orders/cancel', { error: '订单已成交' });
  expect(reason()).toHaveProp('editable', true);

  await press('确认撤单');
  await answer('/broker-orders/cancel', {});
  // The text was typed once, yet both requests carry it.
  expect(sentTo('/broker-orders/cancel').map(({ body }) => JSON.parse(String(body)).comments)).toEqual([
    '方向有误',
    '方向有误',
  ]);
  expect(screen.queryByText('撤单确认')).toBeNull();
});

it('no second decision is sent while the first is under way, though the back key has closed its dialog', async () => {
  act(() => void askToCancel(order, 'A'));
  await press('确认撤单');
  act(dismissCustomAlert);
  // An audit is held back by a pending cancellation because both are tracked under the same order.
  act(() => void askToAudit(order, 'A'));
  expect(toast()).toBe('该订单的上一次操作正在提交，请稍候');
  expect(screen.queryByText('审核')).toBeNull();
  await answer('/broker-orders/cancel', {});
  act(() => void askToAudit(order, 'A'));
  expect(screen.getByText('审核')).toBeTruthy();
});
