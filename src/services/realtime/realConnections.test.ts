/*
 * Runs the app's live channel and heartbeat against two test servers over real connections, while
 * the app's timers are fake and move only inside `until`. Login, subscription and servers are set
 * up once, so each test continues with the connection the previous one left. The test that
 * switches servers has to stay last: `disturb` acts on the first server only, and the app has left
 * it by then.
 */
import { runInThisContext } from 'node:vm';
import WebSocketClient from 'ws';
import { writeJson } from '@/platform/storage';
import { connectServerCoordinator } from '@/services/servers/coordinator';
import { loginFlags, startCapitalLogin } from '@/services/session';
import { getApiUrl, replaceServer } from '@/services/transport/chosenServer';
import { startTestServer, type TestServer } from '../../../server/testClient';
import { triggerImmediateHeartbeat } from './heartbeat';
import { globalTaskScheduler } from './taskScheduler';
import { webSocketManager } from './webSocketManager';

jest.setTimeout(60_000); // real servers on a busy machine

const SHARE = '609007.SH';
let servers: TestServer[];
let frames = 0;
const stops: (() => void)[] = [];

const server = (index: number) => servers[index] as TestServer;

/** Lets the app's time run twenty times as fast as that of the real connections, until the condition holds. */
async function until(condition: () => boolean) {
  // Taken from outside the test environment, where the fake timers don't reach. The real pause
  // gives the sockets time to deliver.
  const sleep: typeof setTimeout = runInThisContext('setTimeout');
  for (let step = 0; !condition(); step += 1) {
    // 3000 steps of 20 ms are about 60 seconds of app time.
    if (step > 3000) throw new Error(`Waited in vain: ${condition}`);
    await new Promise((resolve) => sleep(resolve, 1));
    await jest.advanceTimersByTimeAsync(20);
  }
}

/** Every subscription that the server accepts is answered with the present quotes. */
async function quotesArriveAfter(act: () => unknown) {
  // Read before acting, since quotes may already arrive during `act`.
  const before = frames;
  await act();
  await until(() => frames > before);
}

beforeAll(async () => {
  // The ones of the test environment make no real connections.
  globalThis.fetch = runInThisContext('fetch');
  globalThis.WebSocket = WebSocketClient as never;
  for (const level of ['error', 'warn'] as const) jest.spyOn(console, level).mockImplementation();

  servers = [await startTestServer(), await startTestServer()];
  const [first, second] = servers.map(({ server: { context } }) => context);
  if (!first || !second) throw new Error('no servers');
  // One broker: a login made on one server is good on both.
  jest.spyOn(second.sessions, 'find').mockImplementation((token) => first.sessions.find(token));
  jest.spyOn(second.sessions, 'authenticate').mockImplementation((token) => first.sessions.authenticate(token));

  jest.useFakeTimers();
  const [user] = first.directory.parties.filter(({ kind }) => kind === 'capital');
  if (!user) throw new Error('no user');
  await startCapitalLogin({ ...first.sessions.logIn(user) });
  await replaceServer({ baseUrl: server(0).address, docUrl: '', source: 'speedTest' });
  // The app learns the second address only from this list, so it is stored before the coordinator
  // starts.
  const list = servers.map(({ address }) => ({ API_BASE_URL: address }));
  await writeJson('systemConfig', { systemVariable: { AVAILABLE_SERVERS: list } });
  loginFlags.set('nowInLoginPage', false);
  connectServerCoordinator();
  globalTaskScheduler.start();
  await quotesArriveAfter(() =>
    stops.push(
      webSocketManager.initialize(),
      webSocketManager.subscribe('quotes', { instrumentIds: [SHARE] }, () => (frames += 1)),
    ),
  );
});
afterAll(async () => {
  for (const stop of stops) stop();
  globalTaskScheduler.stop();
  // Nothing advances the fake clock from here on, so closing the servers must not depend on it.
  jest.useRealTimers();
  await Promise.all(servers.map(({ server: { close } }) => close()));
});

const disturb = (action: 'close' | 'mute' | 'refuse') =>
  server(0).server.context.channels.disturb({ channel: 'quotes', action });
const openSockets = (index: number) => server(index).server.context.channels.list().length;

it('reconnects after the server closed or refused the connection, or stopped answering', async () => {
  await quotesArriveAfter(() => disturb('close'));
  await quotesArriveAfter(() => {
    // Set before the closing, so that the refusal is in place when the app comes back.
    disturb('refuse');
    disturb('close');
  });
  // A muted connection stays open, so only the missing PONG reveals it: the 20-second timeout
  // takes about 1000 steps of `until`.
  await quotesArriveAfter(() => disturb('mute'));
  // The replaced connections must be gone, not left open beside the new one.
  expect(openSockets(0)).toBe(1);
});

it('reconnects after the token expired while the connection was lost', async () => {
  server(0).server.context.sessions.disturb('expire');
  disturb('close');
  // Waits for the loss first; otherwise the next line could be satisfied by the old connection.
  await until(() => openSockets(0) === 0);
  await until(() => openSockets(0) === 1);
  await quotesArriveAfter(async () => expect(await wait(triggerImmediateHeartbeat())).toBe(true));
});

it('switches to the other server when this one stops answering, and reconnects the live channels there', async () => {
  server(0).server.context.traffic.rules.push(
    { path: '/api/qel-trs-manager/heartbeat', drop: true },
    { path: '/api/qel-trs-manager/system-config/list', drop: true },
  );
  await quotesArriveAfter(async () => {
    // The unanswered heartbeat fails, and `reportHeartbeatResult` passes that failure to the
    // coordinator.
    expect(await wait(triggerImmediateHeartbeat())).toBe(false);
    await until(() => openSockets(1) === 1 && openSockets(0) === 0);
  });
  expect((await getApiUrl()).baseUrl).toBe(server(1).address);
  expect(await wait(triggerImmediateHeartbeat())).toBe(true);
});

/**
 * Awaiting such work directly could hang, because its timeouts and delays need the fake clock that
 * `until` advances.
 */
async function wait<Result>(work: Promise<Result>): Promise<Result> {
  let isDone = false;
  void work.finally(() => {
    isDone = true;
  });
  await until(() => isDone);
  return work;
}
