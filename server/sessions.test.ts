/** @jest-environment node */
import { AUTH, MANAGER, OMS_GATEWAY, USER } from './paths';
import { startTestServer, type TestServer } from './testClient';

const REFRESH = `${AUTH}/resource/refreshToken`;
const PROFILE = `${USER}/profile`;
const HEARTBEAT = `${MANAGER}/heartbeat`;

let client: TestServer;
// The hook below closes this server, so none stays listening after its test.
beforeEach(async () => {
  client = await startTestServer();
});
afterEach(() => client.server.close());

// Only the password is swapped for plain text. The rest of the body stays as `passwordLogin` built
// it, so the 400 is down to that field.
it('refuses credentials that were not encrypted', async () => {
  const body = await client.passwordLogin();
  expect(await client.post(`${AUTH}/auth/app_login`, { body: { ...body, password: 'Demo1234' } })).toMatchObject({
    status: 400,
    data: { message: '登录信息解密失败，请重试' },
  });
});

it('accepts a refresh token once, and lets running requests finish with the old access token', async () => {
  const { token, refreshToken } = await client.logIn();
  // Both requests carry the same token at once. `Sessions.refresh` checks a token and voids it
  // without awaiting in between, so the second request finds it void.
  const answers = await Promise.all([
    client.get(REFRESH, { token: refreshToken }),
    client.get(REFRESH, { token: refreshToken }),
  ]);
  expect(answers.map(({ status }) => status)).toEqual([200, 401]);
  // Issuing new tokens doesn't touch the old access token's entry.
  expect((await client.post(PROFILE, { token })).status).toBe(200);
  expect((await client.get(REFRESH, { token: answers[0]?.data.refreshToken })).status).toBe(200);
});

// Access and refresh tokens sit in separate maps, so a token of the wrong kind is simply unknown
// and gets 401.
it('accepts no refresh token as an access token, nor the other way round', async () => {
  const { token, refreshToken } = await client.logIn();
  expect((await client.post(PROFILE, { token: refreshToken })).status).toBe(401);
  expect((await client.get(REFRESH, { token })).status).toBe(401);
});

// The rows differ in what `Sessions.disturb` changes. "expire" voids access tokens only, so a
// refresh still gives 200, while "revoke" ends the login that both tokens share. A forced logout
// leaves the login good for ordinary requests; the heartbeat and the refresh report it.
it.each([
  ['expire', 401, 401, 200, undefined],
  ['revoke', 401, 401, 401, undefined],
  ['otherDevice', 200, 499, 499, '您的账号已在其他设备登录'],
  ['accountChanged', 200, 498, 498, '您的账户信息已变更，请重新登录'],
])('after "%s": request %i, heartbeat %i, refresh %i', async (action, request, heartbeat, refresh, msg) => {
  const { token, refreshToken } = await client.logIn();
  await client.post('/__dev/tokens', { body: { action } });
  expect((await client.post(PROFILE, { token })).status).toBe(request);
  // `toMatchObject` accepts any object for `{}`, so rows without a text check only the status
  // here.
  expect(await client.get(HEARTBEAT, { token })).toMatchObject({ status: heartbeat, data: msg ? { msg } : {} });
  expect((await client.get(REFRESH, { token: refreshToken })).status).toBe(refresh);
});

it('ends the trade logins with the capital login, and those of no other user', async () => {
  const [capital, trade, other] = [
    await client.logIn(),
    await client.logInTrade('trs800101'),
    await client.logIn('+8613800138001'),
  ];
  await client.post(`${AUTH}/logout`, { token: capital.token });
  const isEmpty = `${AUTH}/payPassword/payPasswordEmpty`;
  const statuses = await Promise.all(
    [capital, trade, other].map(async ({ token }) => (await client.post(isEmpty, { token })).status),
  );
  expect(statuses).toEqual([401, 401, 200]);
  // The refresh token points to the same login as the access token, so one `ended` flag blocks
  // both.
  expect((await client.get(REFRESH, { token: trade.refreshToken })).status).toBe(401);
});

it('accepts an order only with the second factor of its own account', async () => {
  const { token } = await client.logIn();
  const own = await client.earnSecondFactor((await client.logInTrade('trs800101')).token);
  // This account belongs to the same customer as `trs800101`, so the refusal shows that the party
  // counts and not just the user.
  const others = await client.earnSecondFactor((await client.logInTrade('trs800103')).token);
  const order = {
    partyCode: 'TRS800101',
    instrumentId: 'none',
    side: 'Buy',
    orderType: 'Limit',
    price: 1,
    quantity: 100,
  };
  const place = async (tfaToken?: string) =>
    (await client.post(`${OMS_GATEWAY}/order/placeOrder`, { token, tfaToken, body: order })).status;
  expect([await place(), await place(others), await place(own)]).toEqual([403, 403, 400]); // 400: no such instrument
});

it('transfers money only with a second factor of either side, and reports an unchanged quota', async () => {
  const { token } = await client.logIn();
  const own = await client.earnSecondFactor(token);
  const receiver = await client.earnSecondFactor((await client.logInTrade('trs800101')).token);
  const others = await client.earnSecondFactor((await client.logInTrade('trs800103')).token);
  const transfer = async (amount: number, tfaToken?: string) => {
    // `T1` is the account `trs800101`, so `receiver` is a factor of the receiving side, while
    // `others` comes from `T3`, which has no part in the transfer.
    const parties = { transferOutPartyId: 'P1', transferInPartyId: 'T1', transferInCapitalNature: 'MARGIN_ACCOUNT' };
    const body = { ...parties, amount, currency: 'CNY', businessType: 'SWAP', syncFinancingQuota: true };
    const answer = await client.post(`${MANAGER}/internal-capital-transfer/request`, { token, tfaToken, body });
    return [answer.status, Object.keys(answer.data)];
  };
  expect([await transfer(1), await transfer(1, others)]).toEqual([
    [403, ['message']],
    [403, ['message']],
  ]);
  // Both transfers answer 200. An unchanged quota shows only as an extra member of the body, not
  // in the status.
  expect([await transfer(1000, own), await transfer(500_000, receiver)]).toEqual([
    [200, []],
    [200, ['financingQuotaError']],
  ]);
});
