import { storage } from '@/platform/storage';
import {
  clearStorage,
  emitterStore,
  getBalanceEyeJson,
  setBalanceEyeInfo,
  setCurrentTradeAccount,
  setTrsTfaToken,
  startCapitalLogin,
  startTradeLogin,
} from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { checkSecondFactor, checkTradePassword } from './tradePassword';

let requests: SentRequest[];

beforeEach(async () => {
  jest.useFakeTimers();
  requests = fakeTransport();
  emitterStore.reset();
  await clearStorage();
  const expiredAt = Math.floor(Date.now() / 1000) + 7200;
  await startCapitalLogin({ token: 'user token', expiredAt });
  for (const name of ['A', 'B']) await startTradeLogin(name, { token: `${name} token`, expiredAt });
  await setCurrentTradeAccount({ partyCode: 'A' });
});

/** The answer to a question that should reach the server. */
async function answered<Result>(question: Promise<Result>, status: number, body: unknown): Promise<Result> {
  await settled();
  await requests.pop()?.answer(status, body);
  return question;
}

it('asks the server until it says that there is a trade password, for each account', async () => {
  const missing = { payPasswordEmpty: true, message: '请先设置交易密码' };
  expect(await answered(checkTradePassword('trs'), 200, missing)).toEqual(missing);
  expect(await answered(checkTradePassword('trs'), 200, { payPasswordEmpty: false })).toEqual({
    payPasswordEmpty: false,
    message: '',
  });
  expect(await checkTradePassword('trs')).toEqual({ payPasswordEmpty: false, message: '' });
  expect(requests).toHaveLength(0);

  await setCurrentTradeAccount({ partyCode: 'B' });
  expect(await answered(checkTradePassword('trs'), 200, missing)).toEqual(missing);
});

it('gives no answer when it has none', async () => {
  await setCurrentTradeAccount({ partyCode: 'logged out' });
  expect(await checkTradePassword('trs')).toEqual({ message: '交易账户鉴权信息获取失败，请稍后重试' });
  expect(await answered(checkTradePassword('capital'), 500, {})).toEqual({ message: '交易密码状态获取失败' });
  await storage.setItem('payPasswordExists', '{"capital":"yes"}'); // damaged: only a plain true counts
  expect((await answered(checkTradePassword('capital'), 200, {})).payPasswordEmpty).toBeUndefined();
});

it.each([
  [200, { existence: true }, true, true],
  [200, { existence: false }, false, false],
  [500, {}, false, true],
])('second factor answered with %s %j: valid %s, balances stay unlocked %s', async (status, body, valid, unlocked) => {
  await setTrsTfaToken('tfa', 'A');
  await setBalanceEyeInfo({ trsVisible: true });
  expect(await answered(checkSecondFactor('trs'), status, body)).toBe(valid);
  expect((await getBalanceEyeJson()).trsVisible).toBe(unlocked);
});
