import { writeJson } from '@/platform/storage';
import { type FakeSocket, fakeSockets } from '@/services/realtime/fakeSockets';
import { startUrlTest } from '@/services/servers/speedTest';
import { startCapitalLogin } from '@/services/session';
import { getApiUrl, replaceServer } from '@/services/transport/chosenServer';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { applyManualDomainSwitch } from './applyManualDomainSwitch';
import { probeNotificationWebSocket } from './notificationWsProbe';
import {
  mergeServerProbeList,
  probeServerList,
  type ServerProbeItem,
  type ServerProbeStatus,
} from './probeAvailableServers';
import { evaluateServerSwitch } from './serverSwitchPolicy';

jest.mock('expo-constants', () => ({
  __esModule: true,
  default: { expoConfig: { extra: { API_BASE_URL: 'https://build/', API_DOC_URL: 'https://build-doc' } } },
}));

let requests: SentRequest[];
let sockets: FakeSocket[];

beforeEach(async () => {
  jest.useFakeTimers();
  requests = fakeTransport();
  sockets = fakeSockets();
  await startCapitalLogin({ token: 'a token of more than 20 characters', expiredAt: 4e9 });
  await writeJson('userInfo', { username: 'U' });
  await replaceServer({ baseUrl: 'https://a', docUrl: 'https://a', source: 'speedTest' });
});
afterEach(() => jest.useRealTimers());

const pass = (milliseconds = 0) => jest.advanceTimersByTimeAsync(milliseconds);
const item = (baseUrl: string, status: ServerProbeStatus = 'idle'): ServerProbeItem => ({
  baseUrl,
  status,
  durationMs: null,
});

describe('switching to another server', () => {
  it.each<[ServerProbeStatus, ServerProbeStatus, boolean | 'abnormal']>([
    ['idle', 'unreachable', false],
    ['probing', 'unreachable', false],
    ['timeout', 'reachable', false],
    ['unreachable', 'reachable', false],
    ['reachable', 'reachable', true],
    ['reachable', 'timeout', true],
    ['slow', 'timeout', 'abnormal'],
    ['slow', 'slow', false],
    ['slow', 'probing', false],
  ])("to one that is %s, while the build's own is %s: %s", (status, ofPrimary, expected) => {
    const target = item('https://b', status);
    const wish = { target, allItems: [item('https://build', ofPrimary), target], hasDetected: true, isCurrent: false };
    const { canSwitch, isAbnormal, blockReason } = evaluateServerSwitch(wish);
    expect(canSwitch && (isAbnormal ? 'abnormal' : true)).toBe(expected);
    expect(Boolean(blockReason)).toBe(!canSwitch);
    expect(evaluateServerSwitch({ ...wish, hasDetected: false }).canSwitch).toBe(false);
    expect(evaluateServerSwitch({ ...wish, isCurrent: true })).toEqual({ canSwitch: false, isAbnormal: false });
  });

  it('aborts a running speed test, but is refused when the login is valid on its server only', async () => {
    await writeJson('systemConfig', { systemVariable: { AVAILABLE_SERVERS: [{ API_BASE_URL: 'https://b' }] } });
    const test = startUrlTest();
    await pass();
    expect(await applyManualDomainSwitch({ baseUrl: 'https://B', docUrl: 'https://b-doc' })).toBe(true);
    await test;
    expect(await getApiUrl()).toEqual({ baseUrl: 'https://B', docUrl: 'https://b-doc', source: 'manual' });

    expect(await applyManualDomainSwitch({ baseUrl: 'https://BUILD', docUrl: '' })).toBe(true);
    expect((await getApiUrl()).source).toBeUndefined();

    const bound = { baseUrl: 'https://bound', docUrl: '', source: 'audit' } as const;
    await replaceServer(bound);
    expect(await applyManualDomainSwitch({ baseUrl: 'https://b', docUrl: '' })).toBe(false);
    expect(await getApiUrl()).toEqual(bound);
  });
});

it('sends each server one request, which checks the token', async () => {
  const listed = ['https://a', 'https://b', 'https://c', 'https://d'].map((url) => ({
    API_BASE_URL: url,
    API_DOC_URL: url,
  }));
  const items = mergeServerProbeList('https://a', listed);
  const seen: string[] = [];
  const result = probeServerList(items, new AbortController().signal, (list) =>
    seen.push(list.map(({ status }) => status).join(' ')),
  );
  await pass();
  expect(requests.map(({ url }) => url.replace(/\/api.*/, ''))).toEqual([
    'https://a',
    'https://build',
    'https://b',
    'https://c',
    'https://d',
  ]);
  await requests[1]?.answer(401);
  await pass(5000);
  await requests[0]?.answer(200);
  await pass(1);
  await requests[2]?.answer(200);
  await requests[3]?.fail();
  await pass(60_000);
  expect((await result).map(({ status, durationMs }) => [status, durationMs])).toEqual([
    ['reachable', 5000],
    ['unreachable', null],
    ['slow', 5001],
    ['unreachable', null],
    ['timeout', null],
  ]);
  expect(seen.slice(0, 2)).toEqual([
    'probing probing probing probing probing',
    'probing unreachable probing probing probing',
  ]);
});

describe('the probe of the notification channel', () => {
  async function probe(act: (socket: FakeSocket, abort: () => void) => unknown) {
    const request = new AbortController();
    const statuses: string[] = [];
    const result = probeNotificationWebSocket(request.signal, (status) => statuses.push(status));
    await pass();
    await act(sockets[0] as FakeSocket, () => request.abort());
    return { statuses, ...(await result) };
  }

  it('connects, subscribes and closes the connection', async () => {
    const result = await probe(async (socket) => {
      await pass(70);
      socket.open();
    });
    expect(result).toMatchObject({ statuses: ['connecting', 'disconnected'], isReachable: true, connectRttMs: 70 });
    expect(sockets[0]).toMatchObject({ readyState: 3, url: 'wss://a/api/ws-trs-manager/v2/notification' });
    expect(sockets[0]?.subscriptions).toEqual([{ action: 'SUBSCRIBE', username: 'U' }]);
  });

  it('closes a connection that opens after the probe was aborted, as on Android', async () => {
    await probe((_, abort) => abort());
    sockets[0]?.open();
    expect(sockets[0]).toMatchObject({ readyState: 3, sent: [] });
  });

  it.each<[string, (socket: FakeSocket, abort: () => void) => unknown]>([
    ['failed', (socket) => socket.fail()],
    ['timeout', () => pass(60_000)],
    ['idle', (_, abort) => abort()],
  ])('settles once with the status "%s"', async (status, act) => {
    expect(await probe(act)).toEqual({
      statuses: ['connecting', status],
      status,
      isReachable: false,
      connectRttMs: null,
    });
    expect(sockets[0]?.readyState).toBe(3);
  });

  it('opens no connection without a user name', async () => {
    await writeJson('userInfo', {});
    expect(await probe(() => {})).toMatchObject({ status: 'no_credentials', isReachable: false });
    expect(sockets).toHaveLength(0);
  });
});
