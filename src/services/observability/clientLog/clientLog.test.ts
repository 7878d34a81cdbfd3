/*
 * Drives the client log from recording to upload against an emptied store, a stopped clock and a
 * fake server. Most tests record through `LogManager`, which returns nothing to await, so they
 * call `settled()` before they look at the stored JSON or at the captured requests. Store and
 * requests start afresh for each test, but the waiting entries, the ids being uploaded, the user
 * id and the upload settings live in module variables and carry over. A test that changes one of
 * these therefore has to bring it back, for instance by answering its last upload.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { storage, writeJson } from '@/platform/storage';
import type { LogUploadRecord } from '@/services/http/api/system';
import { setFailureNotifier } from '@/services/http/failures';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { LogManager } from '.';
import type { LogEntry } from './entry';
import { getErrorLogs, getLogCount, getLogStats, getLogsByTimeRange } from './queries';
import { wrapAsync } from './reportErrors';
import { clearAllLogs } from './storedLog';
import { updateConfig, uploadLogsImmediately } from './upload';

jest.mock('expo-application', () => ({ getAndroidId: () => 'device' }));

/**
 * Must be the key under which the log stores its entries: the tests seed and read that value
 * directly.
 */
const STORED = 'app_logs';
/**
 * Reads the store itself, because `storedEntries()` would first save whatever is still waiting and
 * so hide that storing had failed.
 */
const stored = async (): Promise<LogEntry[]> => JSON.parse((await storage.getItem(STORED)) ?? '[]');
const messages = async () => (await stored()).map(({ message }) => message);
const MINUTES = 60_000;

let requests: SentRequest[];
const sentRecords = (index: number): LogUploadRecord[] => JSON.parse(requests[index]?.body as string);

beforeEach(async () => {
  // Time moves only when a test advances it, so merge windows and the times in uploaded records
  // come out exact. Seeded entries with timestamp 0 are far too old to merge with new ones.
  jest.useFakeTimers({ now: Date.UTC(2024, 0, 2) });
  await AsyncStorage.clear();
  requests = fakeTransport();
});
afterEach(() => jest.restoreAllMocks());

// The status belongs to the merge key, so the 502 gets its own entry. The twelve repeats of the
// first 500 make its count 13.
it('merges repeats into the first entry for five minutes', async () => {
  const fail = (status: number) =>
    LogManager.networkError('HTTP', new Error('x'), {
      url: 'http://s/api/a/b?phone=138',
      status,
      endpoint: '/api/a/b',
    });
  fail(500);
  fail(502);
  for (let repeat = 1; repeat <= 12; repeat += 1) {
    // Eleven steps of 1 ms and one of 4 minutes less 11 ms put the last repeat at exactly 4
    // minutes.
    await jest.advanceTimersByTimeAsync(repeat === 12 ? 4 * MINUTES - 11 : 1);
    fail(500);
  }
  // Now 5 minutes and 1 ms after the first failure, though only about one minute after the last
  // repeat. The window runs from the first occurrence, so repeats don't extend it and the next
  // failure starts a new entry.
  await jest.advanceTimersByTimeAsync(MINUTES + 1);
  fail(500);
  await settled();
  expect((await stored()).map(({ metadata }) => [metadata.status, metadata.count])).toEqual([
    [500, 13],
    [502, 1],
    [500, 1],
  ]);
  const [first] = await stored();
  expect(first?.stack).toBeUndefined();
  // Twelve repeats, of which only the latest ten times are kept; `count` still includes them all.
  expect(first?.metadata.occurrences).toHaveLength(10);
  expect(JSON.stringify(first)).not.toMatch(/phone|endpoint/);
});

// An empty message with this error gives ": " and 600 letters, 602 characters in all. Cut to 500
// plus "..." that is 503; the stack keeps 1000 and becomes 1003.
it('cuts long texts and masks secrets', async () => {
  const error = Object.assign(new Error('m'.repeat(600)), { stack: 's'.repeat(2000) });
  LogManager.error('', error, { note: 'n'.repeat(600), response: { refreshToken: 'secret', isOnline: true } });
  await settled();
  const [entry] = await stored();
  expect([entry?.message, entry?.stack, entry?.metadata.note].map((text) => String(text).length)).toEqual([
    503, 1003, 503,
  ]);
  expect(entry?.metadata.response).toEqual({ refreshToken: '****', isOnline: true });
});

it('keeps the newest thousand entries, and fewer when they are too long for the store', async () => {
  const entry = (id: number, message: string) => ({ id: `${id}`, timestamp: 0, message, metadata: { count: 1 } });
  await writeJson(
    STORED,
    Array.from({ length: 1000 }, (_, id) => entry(id, 'short')),
  );
  LogManager.userAction('new');
  await settled();
  // 1001 entries are one too many, so the oldest, with id 0, is gone.
  expect((await stored()).map(({ id }) => id).slice(0, 2)).toEqual(['1', '2']);
  expect(await stored()).toHaveLength(1000);

  // A thousand messages of 1200 characters exceed the limit of 600,000. The oldest tenth is
  // dropped again and again until the rest fits, and the new entry at the end survives.
  await writeJson(
    STORED,
    Array.from({ length: 1000 }, (_, id) => entry(id, 'long'.repeat(300))),
  );
  LogManager.userAction('new');
  await settled();
  expect((await storage.getItem(STORED))?.length).toBeLessThan(600_000);
  expect((await messages()).at(-1)).toBe('new');
});

it('answers questions about the log, also about an entry that was not stored at first', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  // The first save fails on reading, which puts the crash back among the waiting entries.
  // `getLogCount()` saves once more before it reads, and so finds it.
  jest.spyOn(AsyncStorage, 'getItem').mockRejectedValueOnce(new Error('busy'));
  LogManager.crash('crash');
  await settled();
  expect(await getLogCount()).toBe(1);
  // Sets the crash 10 ms before the actions, so that the range below, a single millisecond with
  // both ends included, leaves it out.
  await jest.advanceTimersByTimeAsync(10);
  LogManager.userAction('action');
  LogManager.userAction('action');
  LogManager.warn('not recorded');
  // The total is 2: the crash and one merged action. The warning is never recorded.
  const { total, byLevel, byType } = await getLogStats();
  expect({ total, ...byLevel, ...byType }).toMatchObject({ total: 2, error: 1, warn: 0, crash: 1, user_action: 1 });
  expect((await getErrorLogs()).map(({ message }) => message)).toEqual(['crash']);
  expect((await getLogsByTimeRange(Date.now(), Date.now())).map(({ message }) => message)).toEqual(['action']);
  await clearAllLogs();
  expect(await getLogCount()).toBe(0);
});

it('reports the failure of a wrapped function, which stays a failure', async () => {
  const load = wrapAsync((name: string) => Promise.reject(new Error(name)), '加载失败');
  await expect(load('a')).rejects.toThrow('a');
  await settled();
  expect(await messages()).toEqual(['加载失败: a']);
});

describe('when the store fails', () => {
  beforeEach(() => jest.spyOn(console, 'error').mockReturnValue());

  // The first text is not valid JSON; the second is, but holds no array. Both count as an empty
  // log.
  it.each(['{"half":', '"text"'])('replaces a damaged log (%s)', async (text) => {
    jest.spyOn(console, 'warn').mockReturnValue();
    await storage.setItem(STORED, text);
    LogManager.userAction('new');
    await settled();
    expect(await messages()).toEqual(['new']);
  });

  it('stores an entry with the next one when storing it failed', async () => {
    await writeJson(STORED, [{ id: 'old', timestamp: 0, message: 'old', metadata: { count: 1 } }]);
    jest.spyOn(AsyncStorage, 'getItem').mockRejectedValueOnce(new Error('busy'));
    LogManager.userAction('first');
    await settled();
    expect(await messages()).toEqual(['old']);
    LogManager.userAction('second');
    await settled();
    expect(await messages()).toEqual(['old', 'first', 'second']);
  });

  // The retry with the newest fifty needs more than 100 entries in the refused list; the new one
  // makes it 101.
  it('keeps fifty entries when the store refuses a long list', async () => {
    for (let index = 0; index < 100; index += 1) LogManager.userAction(`${index}`);
    await settled();
    jest.spyOn(AsyncStorage, 'setItem').mockRejectedValueOnce(new Error('full'));
    LogManager.userAction('new');
    await settled();
    expect(await messages()).toHaveLength(50);
    expect((await messages()).at(-1)).toBe('new');
  });
});

describe('upload', () => {
  it('sends what the server expects', async () => {
    await writeJson('userInfo', { username: 'u1' });
    await writeJson('otherInfo', { buildInfo: { version: '1' } });
    const context = { url: 'http://s/api/qel-auth-service/x', status: 500, method: 'GET' };
    LogManager.networkError('HTTP请求失败', new Error('HTTP 500'), context);
    // The second failure merges into the first. The record keeps the first time as `opTime`, while
    // `detail` names the count and the last time, one second later.
    await jest.advanceTimersByTimeAsync(1000);
    LogManager.networkError('HTTP请求失败', new Error('HTTP 500'), context);
    LogManager.userAction('网络检测完成', { action: 'query', pageName: 'P', response: { ok: true }, responseTime: 7 });
    LogManager.crash('页面崩溃', new Error('e'));
    LogManager.userAction('对账单', { screen: 'S', operationType: 'EXPORT', attention: 'A' });
    // Not awaited, since the upload ends only after the server's answer, which the test gives
    // further down.
    void uploadLogsImmediately();
    await settled();
    expect(requests[0]).toMatchObject({ method: 'POST', path: expect.stringMatching(/\/v1\/log\/pushLog$/) });
    expect(requests[0]?.headers.Authorization).toBeUndefined();
    const detail = '[重复 2 次] HTTP请求失败: HTTP 500 (最后发生: 2024-01-02T00:00:01.000Z)';
    expect(sentRecords(0)).toEqual([
      expect.objectContaining({
        logLEVEL: 'ERROR',
        serviceName: 'qel-auth-service',
        method: 'GET',
        operationType: 'DEFAULT',
        username: 'u1',
        detail,
        exceptionInformation: detail,
        opTime: '2024-01-02T00:00:00.000Z',
        result: false,
        otherInfo: expect.objectContaining({
          deviceId: 'device',
          buildInfo: { version: '1' },
          duplicateCount: 2,
          status: 500,
        }),
      }),
      expect.objectContaining({
        logLEVEL: 'INFO',
        serviceName: 'qel-trs-manager',
        method: 'user_action',
        pageName: 'P',
        operationType: 'QUERY',
        paramIn: '',
        paramOut: '{"ok":true}',
        responseTime: 7,
        exceptionInformation: '',
        result: true,
      }),
      expect.objectContaining({ method: 'crash', detail: '页面崩溃: e' }),
      expect.objectContaining({ pageName: 'S', operationType: 'EXPORT', attentionInformation: 'A' }),
    ]);
    await requests[0]?.answer(200);
    expect(await stored()).toEqual([]);
  });

  it('waits while it is switched off', async () => {
    LogManager.setUserId('u2');
    LogManager.userAction('a');
    // The id is fixed when an entry is created, so "a" still goes out under "u2", and later tests
    // start without a user.
    LogManager.setUserId(undefined);
    updateConfig({ enableUpload: false });
    expect(await uploadLogsImmediately()).toBe(0);
    updateConfig({ enableUpload: true });
    void uploadLogsImmediately();
    await settled();
    expect(requests).toHaveLength(1);
    expect(sentRecords(0)).toEqual([expect.objectContaining({ detail: 'a', username: 'u2' })]);
    await requests[0]?.answer(200, {});
  });

  it('deletes entries once the server has accepted them, and keeps those added meanwhile', async () => {
    const outcomes: unknown[] = [];
    const showToast = jest.fn();
    setFailureNotifier(showToast);
    // Collects counts and error messages in one list, in the order in which the uploads end.
    const upload = () =>
      uploadLogsImmediately().then(
        (count) => outcomes.push(count),
        (error) => outcomes.push(error.message),
      );
    LogManager.userAction('a');
    void upload();
    await settled();
    // A refused upload rejects with the server's message and leaves the entry stored, so the next
    // upload sends it again.
    await requests[0]?.answer(500, { message: 'no' });
    void upload();
    await settled();
    LogManager.userAction('a'); // a repeat of an entry that is being uploaded becomes a new entry
    LogManager.userAction('b');
    await settled();
    // Called while the second upload is still unanswered: it sends no third request and ends with
    // the same count of 1.
    void upload();
    await requests[1]?.answer(200, {});
    expect(outcomes).toEqual(['no', 1, 1]);
    expect(showToast).not.toHaveBeenCalled(); // the user knows nothing of the upload
    // This "a" is the repeat recorded during the upload; the one that was sent is deleted by its
    // id.
    expect(await messages()).toEqual(['a', 'b']);
    expect(requests).toHaveLength(2);
  });
});
