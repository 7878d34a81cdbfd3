/*
 * Checks error reports, the debug console and the switch to another server. A small HTTP server on
 * the local machine takes the place of the tracking service and stores the bodies it receives,
 * which the tests search for expected text and for secrets. Tracking is turned on through the app
 * server's settings or a stored configuration, so these must be in place before the page that
 * should report is loaded. Reports and app are cleared before each test.
 */
import assert from 'node:assert/strict';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { after, before, beforeEach, test } from 'node:test';
import type { Page } from 'playwright-core';
import { picture, type RunningApp, startApp } from './app';
import { logIn } from './person';
import { until } from './until';

let app: RunningApp;
/** A mock of the error-tracking service, which collects the reports. */
let receiver: Server;
let reports: string[];

before(async () => {
  app = await startApp(process.env.WEB_BUILD);
  receiver = createServer(async (request, response) => {
    // The body is stored once it is complete, so a search never sees half a report.
    let body = '';
    for await (const chunk of request) body += chunk;
    reports.push(body);
    // The page posts from another origin, so the browser needs these headers to let the request
    // through.
    response.writeHead(200, { 'access-control-allow-origin': '*', 'access-control-allow-headers': '*' }).end('{}');
  });
  // Port 0 lets the system choose a free one; the tests read it from the receiver to build the
  // DSN.
  await new Promise<void>((resolve) => receiver.listen(0, '127.0.0.1', resolve));
});
after(async () => {
  await app.stop();
  receiver.close();
});
beforeEach(async () => {
  reports = [];
  await app.reset();
});

async function openLoggedIn(): Promise<Page> {
  const page = await app.open({ permissions: ['clipboard-read', 'clipboard-write'] });
  await logIn(app, page);
  await page.getByRole('tab', { name: '自选' }).waitFor();
  return page;
}

/** Throws several errors, because one in twenty isn't reported. */
const failInThePage = (page: Page) =>
  page.evaluate(() => {
    // Timers make the errors uncaught ones; thrown directly, they would just reject the evaluate
    // call. With one in twenty dropped independently, all four are lost once in 160,000 runs.
    for (const time of [1, 2, 3, 4]) {
      setTimeout(() => {
        throw new Error(`a failure nobody has caught, ${time}`);
      }, time);
    }
  });

const isTracking = (page: Page) => page.evaluate(() => '__SENTRY__' in globalThis);

const reportWith = (text: string) =>
  until(
    () => `report with "${text}" among ${reports.length}`,
    () => reports.find((body) => body.includes(text)),
  );

test('failures are reported while the server asks for it, without secrets', async () => {
  // This session begins before the setting is made and shows that tracking is off without it.
  const silent = await openLoggedIn();
  assert.equal(await isTracking(silent), false);

  const { port } = receiver.address() as AddressInfo;
  const systemVariable = { SENTRY_ENABLED: 'true', SENTRY_DSN: `http://key@127.0.0.1:${port}/1` };
  await app.control('POST', 'settings', { systemVariable });
  const page = await openLoggedIn();
  await page.waitForFunction(() => '__SENTRY__' in globalThis);
  await failInThePage(page);
  const report = await reportWith('a failure nobody has caught');
  assert.match(report, /"client_id":"stand-in"/);
  assert.match(report, /"logged_in":true/);
  const token = (await app.control<{ headers: Record<string, string> }[]>('GET', 'requests'))
    .map(({ headers }) => headers.authorization?.replace('Bearer ', ''))
    .find(Boolean);
  // The token comes from a request the app really sent. Requiring one keeps the search from
  // passing with nothing to look for.
  assert.ok(token && !reports.join().includes(token));
});

test('errors at start-up are reported when the stored configuration asks for it', async () => {
  const { port } = receiver.address() as AddressInfo;
  const systemVariable = { SENTRY_ENABLED: 'true', SENTRY_DSN: `http://key@127.0.0.1:${port}/1` };
  await app.control('POST', 'settings', { systemVariable });
  const page = await app.open({ stored: { systemConfig: JSON.stringify({ systemVariable }) } });
  // Takes effect with the reload below. The observer waits for the first input field, which shows
  // that the page has been drawn, and disconnects so that the errors are thrown once.
  await page.addInitScript(() => {
    const observer = new MutationObserver(() => {
      if (!document.querySelector('input')) return;
      observer.disconnect();
      for (const time of [0, 1, 2, 3]) {
        setTimeout(() => {
          throw new Error(`a failure of the first page, ${time}`);
        }, time);
      }
    });
    observer.observe(document, { subtree: true, childList: true });
  });
  await page.reload();
  await reportWith('a failure of the first page');
});

test('a tester copies what the console holds, and no secret with it', async () => {
  const page = await openLoggedIn();
  const copied = () => page.evaluate(() => navigator.clipboard.readText());
  await page.evaluate(() => {
    // Sixty lines, so that the console has to scroll for the newest to be in view.
    for (let line = 1; line <= 60; line += 1) console.log(`line ${line} of the test`);
  });
  await page.getByRole('button', { name: '调试控制台' }).click();
  const newest = page.getByText('line 60 of the test');
  await page.waitForFunction(
    (element) => (element?.getBoundingClientRect().bottom ?? 9999) < innerHeight,
    await newest.elementHandle(),
  );
  await picture(page, 'debug-console');
  await page.getByRole('tab', { name: '网络' }).click();
  await picture(page, 'debug-requests');
  await page.getByRole('button', { name: '复制 cURL' }).last().click();
  await page.getByText('已复制curl命令到剪贴板').waitFor();
  // The s flag lets the dot match line breaks, as the command may span several lines. The header
  // must hold four asterisks and nothing else.
  assert.match(await copied(), /^curl -X \w+ "http.*-H "Authorization: \*{4}"/s);

  await page.getByRole('tab', { name: 'Storage' }).click();
  await page.getByRole('button', { name: 'capitalTokenInfo' }).click();
  await page.getByText('****').waitFor();
  await picture(page, 'debug-storage');
  await page.getByRole('button', { name: '删除' }).click();
  await page.getByText('删除成功').waitFor();
  // Counting doesn't wait, so it has to follow the message that the entry was deleted.
  assert.equal(await page.getByRole('button', { name: 'capitalTokenInfo' }).count(), 0);
});

test('before a login, a tester points the app at another server', async () => {
  const page = await app.open();
  for (let tap = 0; tap < 9; tap += 1) await page.getByTestId('login.logo').click();
  await page.getByText('环境信息').waitFor();
  await picture(page, 'environment');
  const field = page.getByLabel('base url');
  // The slash and the space at the end must not spoil the address: the expected path is
  // /other/api/.
  await field.fill(`${app.serverUrl}/other/ `);
  await field.blur();
  // The wait is set up before the reload, during which the request goes out.
  const request = page.waitForRequest((sent) => sent.url().startsWith(`${app.serverUrl}/other/api/`));
  await page.reload();
  await request;
});
