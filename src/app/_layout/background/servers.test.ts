/*
 * Runs followServers against fake timers, a fake app state and a fake transport that records
 * requests. The tests cover a return from the background, a change of server, and a logout that
 * drops the chosen server. Each one prepares storage, server and login first, then causes one
 * event and compares the recorded requests or the current API URL.
 */
import { fakeAppState } from '@/platform/fakeAppState';
import { writeJson } from '@/platform/storage';
import { endSession, KEPT_AT_SETTINGS_LOGOUT, onSessionEnded, startCapitalLogin } from '@/services/session';
import { getApiUrl, replaceServer } from '@/services/transport/chosenServer';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { useGlobalStore } from '@/stores/global';
import { followServers } from './servers';

it('ignores time in the background when it measures a server', async () => {
  jest.useFakeTimers();
  const changeTo = fakeAppState();
  const requests = fakeTransport();
  await writeJson('systemConfig', { systemVariable: { AVAILABLE_SERVERS: [{ API_BASE_URL: 'https://b' }] } });
  await replaceServer({ baseUrl: 'https://a', docUrl: 'https://a', source: 'speedTest' });
  const stop = followServers();
  // Advancing by zero moves no time but runs due timers and promise callbacks, so the first probe
  // gets sent.
  await jest.advanceTimersByTimeAsync(0);
  changeTo('background');
  await jest.advanceTimersByTimeAsync(3_600_000);
  // Going to the background aborts the probe, so an hour there causes neither a repetition nor a
  // request to another server.
  expect(requests).toHaveLength(1);
  changeTo('active');
  await jest.advanceTimersByTimeAsync(0);
  // The new probe after the return goes to the same URL as the aborted one, so the hour away
  // didn't count against that server.
  expect(requests.map(({ url }) => url)).toEqual(Array(2).fill(requests[0]?.url));
  stop();
  jest.useRealTimers();
});

it('repeats the initial requests after a change of server', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  const stop = followServers();
  // Keeps requests to server c only, each cut to what follows the last slash of its path.
  const asked = () =>
    requests.filter(({ url }) => url.startsWith('https://c')).map(({ path }) => path.replace(/.*\//, ''));
  await replaceServer({ baseUrl: 'https://c', docUrl: 'https://c', source: 'audit' });
  await jest.advanceTimersByTimeAsync(0);
  expect(asked()).toEqual(['list']);

  await startCapitalLogin({ token: 'token', refreshToken: 'refresh', expiredAt: 4e9 });
  // Makes loadAnew take its branch for a login, which calls loadStartData.
  useGlobalStore.setState({ loginStatus: true });
  // The detour over d makes the next choice of c a change of server again. Requests to d are left
  // out by `asked`.
  await replaceServer({ baseUrl: 'https://d', docUrl: 'https://d', source: 'audit' });
  await replaceServer({ baseUrl: 'https://c', docUrl: 'https://c', source: 'audit' });
  await jest.advanceTimersByTimeAsync(0);
  // The list still holds the request from before the login, so `listInstrument` is the new part
  // here. Order and further requests don't matter.
  expect(asked()).toEqual(expect.arrayContaining(['list', 'listInstrument']));
  stop();
  jest.useRealTimers();
});

it('finds a backup again when a login ends while the main server is down', async () => {
  jest.useFakeTimers();
  await writeJson('systemConfig', { systemVariable: { AVAILABLE_SERVERS: [{ API_BASE_URL: 'https://backup' }] } });
  await startCapitalLogin({ token: 'token', refreshToken: 'refresh', expiredAt: 4e9 });
  await replaceServer({ baseUrl: 'https://backup', docUrl: '', source: 'speedTest' });
  useGlobalStore.setState({ loginStatus: true });
  const stop = followServers();
  // Does what forgetUser does in the app. followServers starts its new test only when it sees
  // loginStatus turn from true to false.
  const forget = onSessionEnded(() => useGlobalStore.setState({ loginStatus: false }));
  const requests = fakeTransport();
  await endSession(KEPT_AT_SETTINGS_LOGOUT);
  expect((await getApiUrl()).baseUrl).not.toBe('https://backup');
  await jest.advanceTimersByTimeAsync(0);
  // The main server fails, then the newest request gets an answer, which has to make the backup
  // the chosen server again.
  await requests.find(({ url }) => !url.startsWith('https://backup'))?.fail();
  await jest.advanceTimersByTimeAsync(0);
  await requests.at(-1)?.answer(200, {});
  await jest.advanceTimersByTimeAsync(0);
  expect((await getApiUrl()).baseUrl).toBe('https://backup');
  forget();
  stop();
  jest.useRealTimers();
});
