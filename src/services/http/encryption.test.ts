/*
 * Exercises the encryption settings and the encryption itself against a fake transport: `requests`
 * records what was sent, and a test answers each entry by hand. A typical test starts a fetch,
 * waits with `settled()`, answers the method request, then the key request that follows it, and
 * checks the result last. The code under test keeps its caches by base URL for as long as the
 * module lives, so the set-up moves to a new host before each test.
 */
import { constants, generateKeyPairSync, privateDecrypt } from 'node:crypto';
import { writeJson } from '@/platform/storage';
import { replaceServer } from '@/services/transport/chosenServer';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { encryptValue, fetchEncryptionPubkey } from './encryption';

let requests: SentRequest[];
let server = 0;
const useServer = (baseUrl: string) => writeJson('customApiUrl', { baseUrl, docUrl: '' });

beforeEach(async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  requests = fakeTransport();
  await useServer(`https://server${server++}.test`);
});

// The last column counts requests for two simultaneous calls: 2 means one for the method and one
// for the key, so the calls have shared both.
it.each([
  [' RSA \n', { method: 'rsa', pubkey: 'key' }, 2],
  ['none', { method: 'none', pubkey: '' }, 1],
  ['', { method: 'none', pubkey: '' }, 1],
  ['null', { method: 'none', pubkey: '' }, 1],
  ['"none"', { method: 'none', pubkey: '' }, 1],
  ['"off"', null, 1],
  ['<html>服务维护中</html>', null, 1], // an error page must not make the app send credentials unencrypted
])('the method "%s" means %j', async (method, config, sent) => {
  const fetched = Promise.all([fetchEncryptionPubkey(), fetchEncryptionPubkey()]);
  await settled();
  await requests[0]?.answer(200, method);
  // With a single request there is no second entry, and the optional chaining skips this answer.
  await requests[1]?.answer(200, ' key ');
  expect(await fetched).toEqual([config, config]);
  expect(requests).toHaveLength(sent);
});

it('reads method and key in quotes, as JSON', async () => {
  const fetched = fetchEncryptionPubkey();
  await settled();
  await requests[0]?.answer(200, '"RSA"');
  // The outer line break is trimmed first, then JSON parsing turns the escapes into real line
  // breaks, and a second trim removes the one at the end.
  await requests[1]?.answer(200, '"MIIB\\nIjAN\\n"\n');
  expect(await fetched).toEqual({ method: 'rsa', pubkey: 'MIIB\nIjAN' });
});

it('keeps the settings of each server, and the last good ones when a forced refresh fails', async () => {
  const first = fetchEncryptionPubkey();
  await settled();
  await requests[0]?.answer(200, 'none');
  expect(await first).toEqual({ method: 'none', pubkey: '' });

  const forced = fetchEncryptionPubkey({ forceRefresh: true });
  // Nobody answers the forced request, so it runs into the timeout of 10 seconds.
  await jest.advanceTimersByTimeAsync(10_000);
  expect([await forced, await fetchEncryptionPubkey()]).toEqual([null, { method: 'none', pubkey: '' }]);

  await useServer('https://another.test');
  fetchEncryptionPubkey();
  await settled();
  // Index 2 follows the first and the forced request, so the unforced call in between was served
  // from the cache.
  expect(requests[2]?.url).toContain('https://another.test/');
});

it('goes on encrypting for a server that has asked for it, until that says "none"', async () => {
  const methods: (string | undefined)[] = [];
  // Each entry holds the answers to one forced refresh, the method and then the key. An empty
  // method or "null" keeps the remembered one, so the same '' means "none" at the start and "rsa"
  // after the third entry.
  for (const answers of [[''], ['rsa', ''], ['rsa', 'key'], ['', 'key'], ['null', 'key'], ['none'], ['']]) {
    const fetched = fetchEncryptionPubkey({ forceRefresh: true });
    await settled();
    for (const answer of answers) await requests.at(-1)?.answer(200, answer);
    methods.push((await fetched)?.method);
    if (answers[1] !== '') continue;
    const known = fetchEncryptionPubkey(); // no key has come: the former settings don't count any more
    await settled();
    await requests.at(-1)?.answer(500);
    // Were the former "none" still cached, this would return it, and a password would go out
    // unencrypted.
    expect(await known).toBeNull();
  }
  expect(methods).toEqual(['none', undefined, 'rsa', 'rsa', 'rsa', 'none', 'none']);
});

it('keeps a new key when an older request is answered late', async () => {
  for (let count = 0; count < 2; count += 1) void fetchEncryptionPubkey({ forceRefresh: true });
  await settled();
  // Answering both method requests sends the key requests in the same order: `requests[2]` belongs
  // to the older refresh, `requests[3]` to the newer.
  for (const request of requests.slice(0, 2)) await request.answer(200, 'rsa');
  await requests[3]?.answer(200, 'new key');
  await requests[2]?.answer(200, 'old key');
  expect(await fetchEncryptionPubkey()).toEqual({ method: 'rsa', pubkey: 'new key' });
});

it('takes the settings of the new server when the app moves there meanwhile', async () => {
  const fetched = fetchEncryptionPubkey();
  await settled();
  await replaceServer({ baseUrl: 'https://new.test', docUrl: '', source: 'speedTest' });
  await requests[0]?.answer(200, 'none');
  await requests[1]?.answer(200, 'rsa');
  await requests[2]?.answer(200, 'key of the new server');
  expect(await fetched).toEqual({ method: 'rsa', pubkey: 'key of the new server' });
});

it('encrypts for the server only, with a different result each time', async () => {
  const { publicKey, privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
  const config = {
    method: 'rsa' as const,
    pubkey: publicKey.export({ type: 'spki', format: 'der' }).toString('base64'),
  };
  const texts = [await encryptValue('密码 Demo1234', config), await encryptValue('密码 Demo1234', config)];
  expect(texts[0]).not.toBe(texts[1]);
  for (const text of texts) {
    // Without padding removal the raw block stays visible: 0, 2, random bytes other than zero, a
    // zero, then the text. The search for that zero therefore starts at index 2.
    const block = privateDecrypt(
      { key: privateKey, padding: constants.RSA_NO_PADDING },
      Buffer.from(text ?? '', 'base64'),
    );
    expect(block.subarray(0, 2)).toEqual(Buffer.from([0, 2]));
    expect(block.subarray(block.indexOf(0, 2) + 1).toString()).toBe('密码 Demo1234');
  }
  // A 2048-bit key gives blocks of 256 bytes, of which the padding takes at least 11: 245 bytes
  // fit, 246 don't.
  expect(await encryptValue('x'.repeat(246), config)).toBeNull();
  expect(await encryptValue('x', { method: 'rsa', pubkey: 'no key' })).toBeNull();
});
