/*
 * Tests the app store from its outer edges: values stored on the phone, requests caught by a fake
 * transport, and the resulting state. Each test begins with `startRun`, which loads the modules
 * anew, so that nothing held in them passes from one test to the next. Actions are mostly started
 * without awaiting them, `settled` lets them reach their request, and the test then answers that
 * request itself.
 */
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';

// The factory stays registered when the modules are reset, so every run sees this version.
jest.mock('expo-constants', () => ({ expoConfig: { version: '1.0.0', extra: { ANDROID_CODE: '7' } } }));

let requests: SentRequest[];
/**
 * Filters at each call, so it also finds requests sent since the last one, in the order of
 * sending.
 */
const sentTo = (path: string) => requests.filter((request) => request.path.endsWith(path));

/** A new start of the app on a phone with these stored values. */
async function startRun(kept: Record<string, unknown>) {
  // Must come before the `require` calls below. Static imports of those modules would keep the
  // instances of the previous run, with their state.
  jest.resetModules();
  jest.useFakeTimers({ now: 1_000_000_000 });
  requests = fakeTransport();
  const { storage, writeJson } = require('@/platform/storage') as typeof import('@/platform/storage');
  // Stored before the app store is loaded, as on a phone where an earlier run has left them.
  for (const [key, value] of Object.entries(kept)) await writeJson(key, value);
  const { startCapitalLogin } = require('@/services/session') as typeof import('@/services/session');
  await startCapitalLogin({ token: 'user', refreshToken: 'refresh', expiredAt: 4e9 });
  const { useAppStore } = require('.') as typeof import('.');
  return { storage, app: useAppStore.getState };
}

const configuration = (clientId: string, fetchTime?: number) => ({ systemVariable: { clientId }, fetchTime });

describe('system configuration', () => {
  it("is the server's in the end, whatever is stored on the phone", async () => {
    const { app, storage } = await startRun({ systemConfig: configuration('kept') });
    // Neither call is awaited, so the request and the reading of the stored copy overlap.
    void app().getSystemConfigHandle();
    void app().initSystemConfig();
    await settled();
    // Before the server answers, the stored values are shown, with defaults for the fields they
    // lack.
    expect(app().systemConfig.systemVariable).toMatchObject({ clientId: 'kept', PAY_PASSWORD_LENGTH: 6, tips: {} });
    await sentTo('/system-config/list')[0]?.answer(200, {
      systemVariable: { clientId: 'new', SHOW_OPTION_MODULE: 'true' },
    });
    // The text 'true' has become a boolean, and the time is that of the fake clock.
    const fetched = { systemVariable: { clientId: 'new', SHOW_OPTION_MODULE: true }, fetchTime: 1_000_000_000 };
    expect(app().systemConfig).toMatchObject(fetched);
    expect(JSON.parse((await storage.getItem('systemConfig')) ?? '')).toMatchObject(fetched);
  });

  // A configuration is fresh at 9 seconds and no longer at 11. Each case asks twice in a row, so a
  // count of 1 also shows that the second call sends no request of its own.
  it.each([
    ['unlessFresh', 1_000_000_000 - 9000, 0],
    ['unlessFresh', 1_000_000_000 - 11_000, 1],
    ['unlessFresh', 1_000_000_000 + 60_000, 1], // stored while the clock was wrong
    ['always', 1_000_000_000 - 9000, 1],
  ] as const)('is requested again (%s, last time %d): %d times', async (urgency, fetchTime, times) => {
    const { app } = await startRun({ systemConfig: configuration('kept', fetchTime) });
    void app().getSystemConfigHandle(urgency);
    void app().getSystemConfigHandle(urgency);
    await settled();
    expect(sentTo('/system-config/list')).toHaveLength(times);
  });

  it('is requested from a new server while the old one hasn’t responded, whose late response is ignored', async () => {
    const { app } = await startRun({});
    void app().getSystemConfigHandle('always');
    void app().getSystemConfigHandle('overtaking');
    void app().getSystemConfigHandle();
    await settled();
    // The third call adds no request, as the overtaking one is still under way.
    const [old, present, ...others] = sentTo('/system-config/list');
    expect(others).toEqual([]);
    // Answered in reverse order, so that the old response would win if the last one to arrive did.
    await present?.answer(200, configuration('new'));
    await old?.answer(200, configuration('old'));
    expect(app().systemConfig.systemVariable.clientId).toBe('new');
  });

  it('stays when the response is empty, and can be requested again at once', async () => {
    const { app } = await startRun({ systemConfig: configuration('kept') });
    for (const answer of [{ systemVariable: {} }, {}]) {
      void app().getSystemConfigHandle();
      await settled();
      await requests.at(-1)?.answer(200, answer);
    }
    // The second round could only send its request because the empty answer had ended the first.
    expect(requests).toHaveLength(2);
    expect(app().systemConfig.systemVariable.clientId).toBe('kept');
  });
});

it('reads phone numbers that come as numbers, also in a profile stored by an earlier version', async () => {
  const { app } = await startRun({ userInfo: { username: 'u', phoneNumber: 61234567, fullMobilePhone: 85261234567 } });
  void app().initUserInfo();
  await settled();
  // The stored profile is converted before any response: the full number gets its plus sign, and
  // both become texts.
  expect(app().userInfo).toMatchObject({ phoneNumber: '61234567', fullMobilePhone: '+85261234567' });
  await sentTo('/profile')[0]?.answer(200, { username: 'u', phoneNumber: null, fullMobilePhone: 8613800138000 });
  // A null from the server removes the stored number instead of leaving it in place.
  expect(app().userInfo).toMatchObject({ phoneNumber: undefined, fullMobilePhone: '+8613800138000' });
});

// A failure can also come with status 200 and an error code in the body, and mustn't overwrite the
// profile either.
it.each([
  [500, {}],
  [200, { errorCode: 500, msg: '系统繁忙' }],
])('keeps the stored profile when loading fails with %s %j', async (status, body) => {
  const { app } = await startRun({ userInfo: { username: 'u', email: 'login@a', noticeEmail: 'notices@a' } });
  void app().initUserInfo();
  await settled();
  await sentTo('/profile')[0]?.answer(status, body);
  expect(app().userInfo).toEqual({ username: 'u', email: 'login@a', noticeEmail: 'notices@a' });

  void app().initUserInfo();
  await settled();
  // The server's `email` is the address for notices, and `loginEmail` becomes the `email` of the
  // store. Index 1 is the second attempt, as the failed request stays in the list.
  await sentTo('/profile')[1]?.answer(200, { username: 'u', loginEmail: 'new@a', email: 'notices@a' });
  expect(app().userInfo).toMatchObject({ email: 'new@a', noticeEmail: 'notices@a' });
});

// A closed version is still reported as newer and only its dialog stays away, unless it is urgent.
// An unreadable answer and a failed request have outcomes of their own, so neither passes for
// being up to date.
it.each([
  ['a new version', 200, { id: '1', appVersion: '2.0', status: 'NORMAL' }, 'newer', true],
  ['one that the user has closed before', 200, { id: '1', appVersion: '1.5', status: 'NORMAL' }, 'newer', false],
  ['an urgent one that was closed before', 200, { id: '1', appVersion: '1.5', status: 'EMERGENCY' }, 'newer', true],
  ['nothing newer', 200, {}, 'latest', false],
  ['an empty answer', 200, '', 'latest', false],
  ['half an answer', 200, '{"id', 'untold', false],
  ['no answer', 500, {}, 'unknown', false],
])('checks for a new version: %s', async (_, status, answer, outcome, isDialogOpen) => {
  const { app, storage } = await startRun({});
  await storage.setItem('ignoreVersionUpdate', '1.5');
  // Awaiting the check here would never end, since it needs the answer given below.
  const check = app().getLatestVersionHandle();
  await settled();
  await sentTo('/getLatestVersion')[0]?.answer(status, answer);
  expect(await check).toBe(outcome);
  expect(app().newVersionDialogVisible).toBe(isDialogOpen);
  expect(Boolean(app().newVersionItem)).toBe(outcome === 'newer');
});
