/*
 * Checks the texts that the debug console copies: curl commands, requests, reports and responses.
 * The curl tests run the generated command in a real shell where `curl` is a function that prints
 * its arguments, so they compare what curl would receive and not how the command is quoted. A
 * login and client information are stored up front, so that the masked headers appear and a leaked
 * value would be noticed.
 */
import { execFileSync } from 'node:child_process';
import { writeJson } from '@/platform/storage';
import type { NetworkRequestRecord } from '@/services/observability/debugConsole';
import { startCapitalLogin } from '@/services/session';
import { buildCurlCommand, reportText, requestText, responseText } from './copyTexts';

/**
 * A minimal POST record. `changes` is spread last, so each test overrides only the fields it is
 * about.
 */
const request = (changes: Partial<NetworkRequestRecord>): NetworkRequestRecord => ({
  endpoint: '/a',
  url: 'http://h/a',
  method: 'POST',
  payload: undefined,
  options: { headers: { Accept: '*' } },
  id: '1',
  timestamp: '',
  ...changes,
});

// These stored values are what makes the `Authorization` and `Other-Info` headers appear in the
// expectations below. Most of them contain the word "secret", which the last check of the report
// test searches for.
beforeAll(async () => {
  await startCapitalLogin({ token: 'secret token', refreshToken: 'secret', expiredAt: 4e9 });
  await writeJson('otherInfo', { location: 'secret' });
});

/**
 * The tests run `sh`, which Windows doesn't normally provide.
 */
const itWithShell = process.platform === 'win32' ? it.skip : it;

/** Runs the command in a shell with a fake `curl`, and returns its arguments. */
const argumentsOf = (command: string) =>
  execFileSync('sh', ['-c', `curl() { printf '%s\\n' "$@"; }; ${command}`])
    .toString()
    .trimEnd()
    .split('\n');

itWithShell('builds a command that sends the same request, without shell injection', async () => {
  // Contains the characters that stay special inside double quotes: quote, dollar, backtick and
  // backslash. The backslash at the end would escape the closing quote if it weren't escaped
  // itself.
  const trap = `"$(echo run)\`echo run\`$HOME'\\`;
  const command = await buildCurlCommand(
    request({
      url: `http://h/a?x=${trap}`,
      options: { headers: { 'X-Note': trap } },
      payload: { note: `it's $(echo run)`, password: 'secret' },
    }),
  );
  // If the shell expanded anything, `$(echo run)` would arrive as `run` and the comparison would
  // fail.
  expect(argumentsOf(command)).toEqual([
    '-X',
    'POST',
    `http://h/a?x=${trap}`,
    '-H',
    `X-Note: ${trap}`,
    '-H',
    'Content-Type: application/json',
    '-H',
    'Other-Info: ****',
    '-H',
    'Authorization: ****',
    '-d',
    JSON.stringify({ note: `it's $(echo run)`, password: '****' }),
  ]);
});

itWithShell('adds a body only for methods that allow one, and a placeholder for the file of a form', async () => {
  const get = await buildCurlCommand(request({ method: 'GET', payload: { a: 1 } }));
  expect(argumentsOf(get)).not.toContain('-d');
  const form = await buildCurlCommand(request({ payload: '[FormData]' }));
  // The form command ends in a shell comment, which isn't passed to curl, so these are the last
  // two arguments.
  expect(argumentsOf(form).slice(-2)).toEqual(['--form', 'file=@/path/to/file']);
});

it('copies requests with headers and body, and reports with details of the build, all without secrets', async () => {
  const record = request({ payload: { password: 'secret' }, response: { data: [{ refreshToken: 'secret' }] } });
  const copy = JSON.parse(await requestText(record));
  expect(copy.options).toEqual({
    headers: { Accept: '*', 'Content-Type': 'application/json', 'Other-Info': '****', Authorization: '****' },
    body: { password: '****' },
  });
  // The username must survive in the report while the surname must not; the last line searches
  // both texts for it.
  await writeJson('userInfo', { username: 'u1', surname: 'Li' });
  const report = await reportText({ networkRequest: record });
  expect(JSON.parse(report)).toMatchObject({ userInfo: { username: 'u1' }, networkRequest: { endpoint: '/a' } });
  expect(JSON.stringify(copy) + report).not.toMatch(/secret|Li/);
});

// Missing and empty responses give undefined, JSON text is masked and indented, and other text is
// returned unchanged.
it.each([
  [undefined, undefined],
  ['', undefined],
  ['{"token":"t","a":1}', '{\n  "token": "****",\n  "a": 1\n}'],
  ['plain', 'plain'],
])('copies the response %p as %p', (response, text) => {
  expect(responseText(request({ response }))).toBe(text);
});
