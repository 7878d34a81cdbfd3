/*
 * Runs logins and token refreshes through the real HTTP client against a test server. The setup
 * starts the server and stores its address before the first call. The test then builds up one
 * capital and two trade logins, expires their tokens at the server and sends requests for all of
 * them at once. The server's request log and sessions show what was refreshed.
 */
import { runInThisContext } from 'node:vm';
import { writeJson } from '@/platform/storage';
import { getCapitalToken, getTrsToken, loginFlags, startCapitalLogin, startTradeLogin } from '@/services/session';
import type { Id } from '@/utils/id';
import { startTestServer, type TestServer } from '../../../server/testClient';
import { getAccountListApi, getTradeAccountListApi } from './api/accounts';
import { getCaptchaImageApi, loginApi, trsLoginApi } from './api/authentication';
import { checkTradePasswordNotExistApi } from './api/verification';
import { encryptValue, fetchEncryptionPubkey } from './encryption';

let back: TestServer;

beforeAll(async () => {
  globalThis.fetch = runInThisContext('fetch'); // the one of the test environment makes no real requests
  back = await startTestServer();
  await writeJson('customApiUrl', { baseUrl: back.address, docUrl: '' });
  loginFlags.set('nowInLoginPage', false);
});
afterAll(() => back.server.close());

const encrypted = async (text: string) => (await encryptValue(text, await fetchEncryptionPubkey())) ?? '';

it('logs in with encrypted credentials and refreshes each expired login once', async () => {
  const captcha = await getCaptchaImageApi();
  // The captcha has to be requested first: its solution is read from the server as the newest
  // code.
  const login = await loginApi({
    phoneNumber: await encrypted('+8613800138000'),
    password: await encrypted('Demo1234'),
    region: 'CN',
    loginMethod: 'PASSWORD',
    imageCaptchaId: captcha.data?.uuid ?? '',
    imageCaptchaCode: String((await back.newestCode()).code),
    phoneInfo: '{}',
  });
  await startCapitalLogin({ ...login.data, token: login.data?.token ?? '' });

  const [first, second] = (await getTradeAccountListApi(true)).data ?? [];
  if (!first || !second) throw new Error('two trade accounts are needed');
  for (const { partyName, partyCode } of [first, second]) {
    const { data } = await trsLoginApi({
      username: await encrypted(partyName),
      password: await encrypted('Trade1234'),
    });
    await startTradeLogin(partyCode, { ...data, token: data?.token ?? '' });
  }
  // Taken before the tokens expire, to compare with the renewed ones at the end.
  const before = await Promise.all([getCapitalToken(), getTrsToken(first.partyCode), getTrsToken(second.partyCode)]);

  await back.post('/__dev/tokens', { body: { action: 'expire' } });
  // Empties the request log, so that only refreshes caused by the requests below are counted.
  await back.send('DELETE', '/__dev/requests');
  const ask = (account: Id) => checkTradePasswordNotExistApi({ account });
  // Sent together, 3 + 2 × 2 = 7 requests, so that those of the same login need a new token at the
  // same time.
  const results = await Promise.all([
    ...[1, 2, 3].map(() => getAccountListApi({})),
    ...[first, second].flatMap(({ partyCode }) => [ask(partyCode), ask(partyCode)]),
  ]);
  expect(results.map(({ success }) => success)).toEqual(Array(7).fill(true));

  const { data: requests } = await back.get('/__dev/requests');
  const refreshes = requests.filter(({ path }: { path: string }) => path.endsWith('/refreshToken'));
  // One refresh for each of the three logins, not one for each of the seven requests.
  expect(refreshes.map(({ status }: { status: number }) => status)).toEqual([200, 200, 200]);
  const after = [await getCapitalToken(), await getTrsToken(first.partyCode), await getTrsToken(second.partyCode)];
  // The server itself tells whose token each one is, which would reveal tokens swapped between the
  // two accounts. The first is the capital token, so `slice(1)` leaves it out.
  const owners = after.map((token) => back.server.context.sessions.find(token)?.party.partyCode);
  expect(owners.slice(1)).toEqual([first.partyCode, second.partyCode]);
  expect(after.some((token) => before.includes(token))).toBe(false);
});
