/*
 * Tests the dialog together with `askTradePassword`, the unlocking and the stored session, on a
 * fake transport and fake timers. A typical test opens the dialog, answers the request for the
 * encryption key, types digits, answers the exchange by hand, and then compares the collected
 * answers, the toast and the stored tokens. `requests` and `answers` are shared by the helpers and
 * fill up as a test runs, so `beforeEach` replaces both.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useToastStore } from '@/components/Toast';
import { writeJson } from '@/platform/storage';
import {
  clearStorage,
  getBalanceEyeJson,
  getDefaultTfaToken,
  getTrsTfaToken,
  loginFlags,
  startCapitalLogin,
  startTradeLogin,
} from '@/services/session';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { askTradePassword, dismissTradePassword, type TradePasswordRequest } from './askTradePassword';
import { TradePasswordDialog } from './TradePasswordDialog';

const EXCHANGE = '/payPassword/getTfaTokenByPayPassword';
/**
 * Fixed, with its offset, so that expiry times can be written out whatever the machine's time
 * zone.
 */
const NOW = new Date('2025-03-05T10:00:00+08:00');

/**
 * What was sent so far, in order. The transport adds to this array during a test.
 */
let requests: SentRequest[];
/** The results of `askTradePassword`, oldest first. */
let answers: boolean[];
/**
 * Advances the clock and lets promises settle. With 0 it just runs what is already due, such as
 * the steps between typing and sending.
 */
const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const exchanges = () => requests.filter(({ path }) => path.endsWith(EXCHANGE));
/**
 * An index past the end gives undefined, and then nothing is answered.
 */
const answer = (request: SentRequest | undefined, status: number, body: unknown) =>
  act(async () => request?.answer(status, body));
/**
 * Replaces the whole text, as the field's callback reports it: '12345' followed by '123456' means
 * one more digit.
 */
const type = async (digits: string) => {
  fireEvent.changeText(screen.getByTestId('trade.password.input.hidden', { includeHiddenElements: true }), digits);
  await pass();
};
/**
 * Without a toast the store holds null, which this turns into undefined for the expectations.
 */
const toast = () => useToastStore.getState().toast?.content;

const accountA = { partyCode: 'A', partyName: '衡远一号' };
/**
 * Doesn't await the answer, which may come only when the dialog closes; waiting for it here would
 * block the test.
 */
const ask = (request: TradePasswordRequest = { account: 'capital' }) =>
  act(async () => void askTradePassword(request).then((isGiven) => answers.push(isGiven)));

/**
 * The content requests the encryption key as soon as it is mounted, so that is `requests[0]`.
 */
async function open(request?: TradePasswordRequest, encryptionMethod = 'none') {
  render(<TradePasswordDialog />);
  await ask(request);
  await answer(requests[0], 200, encryptionMethod);
}

// The clock is set before the logins, whose expiry, two hours on, is counted from it in seconds.
// The capital account and account A get different tokens, so the Authorization header tells whose
// login was used.
beforeEach(async () => {
  jest.useFakeTimers({ now: NOW });
  for (const name of ['log', 'error', 'warn'] as const) jest.spyOn(console, name).mockImplementation();
  answers = [];
  useToastStore.setState({ toast: null });
  requests = fakeTransport();
  await clearStorage();
  const login = { token: 'bearer', refreshToken: 'refresh', expiredAt: NOW.getTime() / 1000 + 7200 };
  await startCapitalLogin(login);
  await startTradeLogin('A', { ...login, token: 'bearer A' });
});

// The store outlives a test, so a question left open would still be there in the next one.
afterEach(dismissTradePassword);

it('resolves to true only after the right password, and stores the token for that account', async () => {
  await open({ account: accountA });
  expect(screen.getByTestId('trade.password.text.extra')).toHaveTextContent('衡远一号');
  await type('12345');
  expect(exchanges()).toHaveLength(0);
  await type('123456');
  await type('654321'); // while the first request is pending
  expect(exchanges().map(({ headers }) => headers.Authorization)).toEqual(['Bearer bearer A']);
  await answer(exchanges()[0], 400, { message: '交易密码错误' });
  expect([toast(), answers]).toEqual(['交易密码错误', []]);

  // Waits out the 500 ms pause that follows a failed attempt; the next entry is meant to be sent.
  await pass(500);
  await type('888888');
  await answer(exchanges()[1], 200, { token: 'second factor' });
  expect(answers).toEqual([true]);
  expect(screen.queryByText('解锁交易')).toBeNull();
  // The token is stored under account A, and the capital account's stays empty.
  expect([await getTrsTfaToken('A'), await getDefaultTfaToken()]).toEqual(['second factor', null]);
});

// The flag is reset before the expectations, so a failing one doesn't leave it set for later
// tests.
it('asks for nothing after a forced logout, whose message it would cover', async () => {
  render(<TradePasswordDialog />);
  loginFlags.set('multipleLogin', true);
  await ask();
  loginFlags.reset();
  expect([answers, screen.queryByText('解锁交易')]).toEqual([[false], null]);
});

it('unlocks the capital balances for 30 minutes', async () => {
  await open({ account: 'capital', title: '查看资产', unlocksBalance: true });
  await type('888888');
  await answer(exchanges()[0], 200, { token: 'second factor' });
  expect(await getDefaultTfaToken()).toBe('second factor');
  // The clock hasn't moved since `NOW`, so the end is exactly 1800 seconds later, kept as a
  // string.
  expect(await getBalanceEyeJson()).toEqual({
    capitalVisible: true,
    capitalExpiredAt: String(new Date('2025-03-05T10:30:00+08:00').getTime() / 1000),
  });
});

// The answer is no before the response arrives. `unlock` checks the signal after the response and
// so stores no token.
it.each([
  ['closes the dialog', () => fireEvent.press(screen.getByLabelText('点击遮罩关闭弹窗'))],
  ['leaves the page', () => act(dismissTradePassword)],
])('resolves to false if the user %s before the response, even if the password was right', async (_, leave) => {
  await open();
  await type('888888');
  leave();
  await answer(exchanges()[0], 200, { token: 'second factor' });
  await pass(1000);
  expect([answers, toast(), await getDefaultTfaToken()]).toEqual([[false], undefined, null]);
  expect(screen.queryByText('解锁交易')).toBeNull();
});

// The key request stays unanswered until the dialog has closed, so the encryption is still waiting
// at that moment.
it("doesn't send the password if the dialog closes during its encryption", async () => {
  await writeJson('customApiUrl', { baseUrl: 'https://slow.test', docUrl: '' });
  render(<TradePasswordDialog />);
  await ask();
  await type('888888');
  act(dismissTradePassword);
  // Loops over a copy, since an answer may lead to further requests in the same array.
  for (const request of [...requests]) await answer(request, 200, 'none');
  expect([answers, exchanges()]).toEqual([[false], []]);
});

// The new question has a new id, which remounts the field, and its request carries the capital
// login rather than account A's.
it('a second question replaces the first, which resolves to false, and starts with an empty field', async () => {
  await open({ account: accountA });
  await type('8888');
  await ask({ account: 'capital', capitalName: 'QA-000102' });
  expect(answers).toEqual([false]);
  expect(screen.getByTestId('trade.password.text.extra')).toHaveTextContent('QA-000102');
  await type('123456');
  await answer(exchanges()[0], 200, { token: 'second factor' });
  expect([answers, exchanges()[0]?.headers.Authorization]).toEqual([[false, true], 'Bearer bearer']);
});

// One account has no party code, the other a code for which no login was started. The dialog stays
// open, so there is no answer yet.
it.each([{}, { partyCode: 'logged out' }])('sends nothing for the account %j, which has no login', async (account) => {
  await open({ account });
  await type('888888');
  expect(toast()).toBe('当前交易账户登录已过期，请重新登录');
  expect([exchanges(), answers]).toEqual([[], []]);
});

// The first key request gets a page instead of a key, and typing leads to a second one, which
// fails.
it("sends nothing, and keeps the digits, if the encryption key can't be loaded", async () => {
  await writeJson('customApiUrl', { baseUrl: 'https://another.test', docUrl: '' });
  await open(undefined, '<html>');
  await type('888888');
  await answer(requests[1], 503, '');
  expect(toast()).toBe('获取加密配置失败，请稍后重试');
  expect(screen.getByTestId('trade.password.input.hidden', { includeHiddenElements: true })).toHaveProp(
    'value',
    '888888',
  );
  expect(exchanges()).toHaveLength(0);
});

// An error code counts as a refusal despite status 200 and a token. An empty 200 leaves it open
// whether the password was right, so its text doesn't call it wrong.
it.each([
  ['a refusal', 400, '', '交易密码出错'],
  ['a refusal with status 200', 200, { errorCode: 1001, msg: '还可尝试2次', token: 'old' }, '还可尝试2次'],
  ['a 200 without a body', 200, '', '交易密码验证失败，请稍后重试'],
])('reports a wrong password only if the server refused it: %s', async (_, status, body, text) => {
  await open();
  await type('888888');
  await answer(exchanges()[0], status, body);
  expect(toast()).toBe(text);
});
