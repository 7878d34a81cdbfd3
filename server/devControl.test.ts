/** @jest-environment node */
import { AUTH, MANAGER, USER } from './paths';
import { startTestServer, type TestServer } from './testClient';

/**
 * This address answers 200 without a login, so any other status in these tests comes from the rule
 * aimed at it.
 */
const CONFIG = `${MANAGER}/system-config/list`;

let client: TestServer;
// Each test gets a server of its own, so rules, recorded requests and logins don't carry over.
beforeEach(async () => {
  client = await startTestServer();
});
afterEach(() => client.server.close());

it('sends CORS headers with every response, error responses included', async () => {
  // One success, one call without a token and one unknown path; `Promise.all` keeps their order
  // for the comparison.
  const answers = await Promise.all([client.get(CONFIG), client.post(`${USER}/profile`), client.get('/api/unknown')]);
  expect(answers.map(({ status, headers }) => [status, headers['access-control-allow-origin']])).toEqual([
    [200, '*'],
    [401, '*'],
    [404, '*'],
  ]);
});

it('responds by a rule as often as set, and still records the decrypted credentials', async () => {
  const path = `${AUTH}/auth/app_login`;
  const body = await client.passwordLogin();
  // With `times: 1` the first login gets the rule's 503, and the second, with the same body,
  // reaches the real handler and gets a token.
  await client.post('/__dev/rules', { body: { path, times: 1, status: 503, body: { message: '维护中' } } });
  expect(await client.post(path, { body })).toMatchObject({ status: 503, data: { message: '维护中' } });
  expect((await client.post(path, { body })).data.token).toBeDefined();

  const requests = (await client.get('/__dev/requests')).data.filter(
    (request: { path: string }) => request.path === path,
  );
  // Both entries must hold the body as sent and, beside it, the values decrypted from it, even
  // where the rule answered instead of the login.
  const decrypted = { phoneNumber: '+8613800138000', password: 'Demo1234' };
  expect(requests).toMatchObject([
    { method: 'POST', status: 503, body, decrypted },
    { method: 'POST', status: 200, body, decrypted },
  ]);
});

it('delays a response, so that a later request can be answered first', async () => {
  // The rule is used up by the first of the two calls, which waits 80 ms while the second
  // overtakes it. The key in the late entry shows that a delayed answer still carries the real
  // data.
  await client.post('/__dev/rules', { body: { path: CONFIG, times: 1, delayMs: 80 } });
  const order: string[] = [];
  await Promise.all([
    client.get(CONFIG).then(({ data }) => order.push(`late ${Object.keys(data)}`)),
    client.get(CONFIG).then(() => order.push('next')),
  ]);
  expect(order).toEqual(['next', 'late systemVariable']);
});

it('drops a connection without a response', async () => {
  await client.post('/__dev/rules', { body: { path: CONFIG, times: 1, drop: true } });
  await expect(client.get(CONFIG)).rejects.toThrow();
  expect((await client.get(CONFIG)).status).toBe(200);
});

it('starts with a new state after a reset', async () => {
  const { token } = await client.logIn();
  // Nothing calls this path before the reset, so the rule is still unused then, and the 200 below
  // shows that it is gone.
  await client.post('/__dev/rules', { body: { path: CONFIG, status: 500 } });
  await client.post('/__dev/reset');
  expect((await client.get('/__dev/requests')).data).toEqual([]);
  expect((await client.get(CONFIG)).status).toBe(200);
  expect((await client.post(`${USER}/profile`, { token })).status).toBe(401);
});

// Each order has a single wrong word: "expires" for "expire", "quote" for "quotes", and a name
// that isn't among the settings.
it('refuses unknown values', async () => {
  expect((await client.post('/__dev/tokens', { body: { action: 'expires' } })).status).toBe(400);
  expect((await client.post('/__dev/sockets', { body: { channel: 'quote', action: 'close' } })).status).toBe(400);
  expect((await client.post('/__dev/settings', { body: { fixedCode: true } })).status).toBe(400);
});
