/*
 * Drives the trade password dialog as a user would, against a fake transport whose requests the
 * tests answer by hand. `open` renders the dialog and answers its first request, the one for the
 * encryption method; a test then types digits, answers the exchange and looks at the toast,
 * `handleOk` and the stored tokens. The request list, the mock, the toast store and the stored
 * session are shared, so they are set up anew before each test. Timers are fake, so the dialog's
 * pauses pass only when `pass` advances them.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { useToastStore } from '@/components/Toast';
import { writeJson } from '@/platform/storage';
import {
  clearStorage,
  getBalanceEyeJson,
  getDefaultTfaToken,
  getTrsTfaToken,
  setCurrentTradeAccount,
  startCapitalLogin,
  startTradeLogin,
} from '@/services/session';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { TradePasswordModal, type TradePasswordModalProps } from '.';

const EXCHANGE = '/payPassword/getTfaTokenByPayPassword';
/**
 * The offset is written out, so that the expiry times below don't depend on the time zone of the
 * machine.
 */
const NOW = new Date('2025-03-05T10:00:00+08:00');

let requests: SentRequest[];
const handleOk = jest.fn();
/**
 * Even with 0 milliseconds it lets pending promises go on, inside `act` so that their state
 * updates are rendered.
 */
const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
/**
 * Leaves out the requests for the encryption method: `exchanges()[0]` is the first password sent,
 * while `requests[0]` is not.
 */
const exchanges = () => requests.filter(({ path }) => path.endsWith(EXCHANGE));
const answer = (request: SentRequest | undefined, status: number, body: unknown) =>
  act(async () => request?.answer(status, body));
const type = async (digits: string) => {
  fireEvent.changeText(screen.getByTestId('trade.password.input.hidden', { includeHiddenElements: true }), digits);
  await pass();
};
const toast = () => useToastStore.getState().toast?.content;

/**
 * Keeps the visibility in state, so that closing really unmounts the content and thereby aborts
 * its attempt.
 */
function Screen(props: Partial<TradePasswordModalProps>) {
  const [visible, setVisible] = useState(true);
  return <TradePasswordModal modalVisible={visible} setModalVisible={setVisible} handleOk={handleOk} {...props} />;
}

async function open(props: Partial<TradePasswordModalProps> = {}, encryptionMethod = 'none') {
  render(<Screen {...props} />);
  await pass();
  await answer(requests[0], 200, encryptionMethod);
}

beforeEach(async () => {
  jest.useFakeTimers({ now: NOW });
  for (const name of ['log', 'error', 'warn'] as const) jest.spyOn(console, name).mockImplementation();
  handleOk.mockClear();
  useToastStore.setState({ toast: null });
  requests = fakeTransport();
  await clearStorage();
  // In seconds, while `getTime` gives milliseconds. The tokens of the two logins differ, so that a
  // request's header tells which login it used.
  const login = { token: 'bearer', refreshToken: 'refresh', expiredAt: NOW.getTime() / 1000 + 7200 };
  await startCapitalLogin(login);
  await startTradeLogin('A', { ...login, token: 'bearer A' });
  await setCurrentTradeAccount({ partyCode: 'A', partyName: '衡远一号' } as never);
});

it('goes on only after the right password, and keeps the token for the account it was asked for', async () => {
  await open({ type: 'SWAP' });
  expect(screen.getByTestId('trade.password.text.extra')).toHaveTextContent('衡远一号');
  await type('12345');
  expect(exchanges()).toHaveLength(0);
  await type('123456');
  await type('654321'); // while the first is under way
  expect(exchanges().map(({ headers }) => headers.Authorization)).toEqual(['Bearer bearer A']);
  await answer(exchanges()[0], 400, { message: '交易密码错误' });
  expect(toast()).toBe('交易密码错误');
  expect(handleOk).not.toHaveBeenCalled();

  // The hook stays pending for 500 ms after a failed try. Without this wait the next six digits
  // would not be sent.
  await pass(500);
  await type('888888');
  // The selection changes while the exchange for A is under way; the token must still be stored
  // for A and not for B.
  await setCurrentTradeAccount({ partyCode: 'B' });
  await answer(exchanges()[1], 200, { token: 'second factor' });
  expect(handleOk).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('解锁交易')).toBeNull();
  expect([await getTrsTfaToken('A'), await getTrsTfaToken('B')]).toEqual(['second factor', null]);
});

it('unlocks the capital balances for 30 minutes', async () => {
  await open({ from: 'balanceEye', title: '查看资产' });
  await type('888888');
  await answer(exchanges()[0], 200, { token: 'second factor' });
  expect(await getDefaultTfaToken()).toBe('second factor');
  // 10:00 plus 30 minutes, in seconds and as a string.
  expect(await getBalanceEyeJson()).toEqual({
    capitalVisible: true,
    capitalExpiredAt: String(new Date('2025-03-05T10:30:00+08:00').getTime() / 1000),
  });
});

it('does not run the action of a user who has closed the dialog meanwhile', async () => {
  await open();
  await type('888888');
  fireEvent.press(screen.getByLabelText('点击遮罩关闭弹窗'));
  await answer(exchanges()[0], 200, { token: 'second factor' });
  // Longer than the hook's pause of 500 ms, so that anything delayed would have shown by now.
  await pass(1000);
  expect(handleOk).not.toHaveBeenCalled();
  expect(toast()).toBeUndefined();
});

it('sends nothing without a selected trade account', async () => {
  await setCurrentTradeAccount({});
  await open({ type: 'trs' });
  await type('888888');
  expect(toast()).toBe('交易账户鉴权信息获取失败，请稍后重试');
  expect([exchanges().length, handleOk.mock.calls.length]).toEqual([0, 0]);
});

it('sends nothing, and keeps the digits, when the server does not say how to encrypt them', async () => {
  await writeJson('customApiUrl', { baseUrl: 'https://another.test', docUrl: '' });
  await open({}, '<html>');
  await type('888888');
  // Submitting asks for the encryption method again, because the first answer was of no use. This
  // second request is therefore not an exchange.
  await answer(requests[1], 503, '');
  expect(toast()).toBe('获取加密配置失败，请稍后重试');
  expect(screen.getByTestId('trade.password.input.hidden', { includeHiddenElements: true })).toHaveProp(
    'value',
    '888888',
  );
  expect(exchanges()).toHaveLength(0);
});

// An empty 400 has no message, so the hook's own text stands in. An empty 200 has no token and
// counts as unanswered, which says nothing about the digits.
it.each([
  ['is refused', 400, '交易密码出错'],
  ['gets half an answer', 200, '交易密码验证失败，请稍后重试'],
])('calls a password wrong only when the server does: it %s', async (_, status, text) => {
  await open();
  await type('888888');
  await answer(exchanges()[0], status, '');
  expect(toast()).toBe(text);
});
