/*
 * Checks how the app finds, measures and changes its back-end servers, with the app's own server
 * and a second one started here. Both are offered to the app through a config rule, and the page
 * stays on the network check screen for the first test. The first two tests share that page and
 * must run in this order, because the second goes back from where the first ended. The third
 * resets the app and opens tabs of its own.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page, Response } from 'playwright-core';
import { createServer, type Server } from '../server/app';
import { systemVariable } from '../server/systemVariable';
import { picture, type RunningApp, startApp } from './app';
import { logIn } from './person';

const REFRESH = '/api/qel-auth-service/qelauth/v1/resource/refreshToken';
const HEARTBEAT = '/api/qel-trs-manager/heartbeat';

let app: RunningApp;
let other: Server;
let otherUrl: string;
let page: Page;

before(async () => {
  app = await startApp(process.env.WEB_BUILD);
  other = await createServer({ log: () => {} });
  otherUrl = await other.listen();
  // The rule has to be in place before the page opens, so that the config the app loads already
  // lists both servers.
  await offerServers(app.serverUrl, otherUrl);
  page = await app.open();
  await logIn(app, page);
  await page.getByText('我的', { exact: true }).locator('visible=true').last().click();
  await page.getByText('设置', { exact: true }).locator('visible=true').click();
  await page.getByText('网络检测', { exact: true }).locator('visible=true').click();
});
after(async () => {
  await app.stop();
  await other.close();
});

/**
 * Keeps the usual config and replaces just the server list, which works because the spread comes
 * first. A later call offers a new list.
 */
async function offerServers(...urls: string[]) {
  const servers = urls.map((url) => ({ API_BASE_URL: url, API_DOC_URL: url }));
  await app.control('POST', 'rules', {
    path: '/api/qel-trs-manager/system-config/list',
    body: { systemVariable: { ...systemVariable(''), AVAILABLE_SERVERS: servers } },
  });
}

/**
 * Waits until the same button is enabled again with its retest label. Without this, a test could
 * read the rows while the check still runs.
 */
async function detect() {
  const button = page.getByTestId('setting.network.button.retest');
  await button.click();
  await button.and(page.getByRole('button', { name: /^重新检测/, disabled: false })).waitFor();
}

const row = (url: string) => page.getByTestId(`setting.network.server.${url}`);

test('shows how the servers answer, and moves the app to the one the user chooses', async () => {
  await row(otherUrl).click();
  await page.getByText('请先完成网络检测后再切换接口。').waitFor();
  await page.getByText('我知道了').click();

  await detect();
  await picture(page, 'network');
  assert.match((await row(app.serverUrl).textContent()) ?? '', /当前\d+ ms/);
  assert.match((await row(otherUrl).textContent()) ?? '', /无法连接/); // the other server doesn't know the login

  // The second server runs in this process, so its rules go straight into its context. The
  // heartbeat rule is what turns it from unreachable into one that can be chosen.
  other.context.traffic.rules.push(
    { path: HEARTBEAT, status: 200, body: {} },
    { path: REFRESH, status: 503, body: {} }, // a 401 from it would end the login and reset the choice of server
  );
  await detect();
  await row(otherUrl).click();
  await page.getByText('已切换接口').waitFor();
  await row(otherUrl).getByText('当前').waitFor();
  await page.waitForFunction(() => localStorage.getItem('customApiUrl')?.includes('manual'));
  assert.deepEqual(app.errors, []);
});

test('reaches the login page of a backup when the user logs out while the main server is down', async () => {
  await page.route(`${app.serverUrl}/**`, (route) => route.abort());
  await page.goBack();
  await page.getByText('退出登录', { exact: true }).locator('visible=true').click();
  await page.waitForFunction((url) => localStorage.getItem('customApiUrl')?.includes(url), otherUrl);
  await page.getByRole('button', { name: '换一张验证码' }).locator('img').waitFor();
  await picture(page, 'login with a backup');
});

test('two tabs leave a server that hangs within seconds, also with an expired token, and refresh it once', async () => {
  await app.reset();
  // The port stays the same, so only the host name tells the two apart, and the list of refreshes
  // below records just that.
  const backup = app.serverUrl.replace('127.0.0.1', 'localhost'); // the same back end under another address
  await offerServers(app.serverUrl, backup);
  const tab = await app.open({ loggedIn: true });
  // The tabs must know the backup before the first address stops answering, since they couldn't
  // learn of it from a server that hangs.
  await tab.waitForFunction((url) => localStorage.getItem('systemConfig')?.includes(url), backup);
  // A handler that neither continues nor aborts leaves the request pending, which is a hang and
  // not an error. Set on the context, it holds for both tabs.
  await tab.context().route(`${app.serverUrl}/**`, () => {});
  // The expiry is in seconds: at 1,000,000 ms the stored value is 1000 - 60 = 940, a minute in the
  // past.
  await tab.evaluate(() => {
    const login = JSON.parse(localStorage.getItem('capitalTokenInfo') ?? '');
    localStorage.setItem('capitalTokenInfo', JSON.stringify({ ...login, expiredAt: Date.now() / 1000 - 60 }));
  });
  const refreshes: string[] = [];
  tab.context().on('request', (request) => {
    // Counting GET alone leaves out the OPTIONS preflight that a browser may send to another
    // origin.
    if (request.url().endsWith(REFRESH) && request.method() === 'GET') refreshes.push(new URL(request.url()).hostname);
  });
  const otherTab = await tab.context().newPage();
  const isServed = (response: Response) =>
    response.url().startsWith(`${backup}/api/qel-trs-manager/qelTrsManager`) && response.ok();
  // The waits start before the navigation, so that a quick response isn't missed.
  const served = [tab, otherTab].map((one) => one.waitForResponse(isServed, { timeout: 25_000 }));
  await Promise.all([tab.reload(), otherTab.goto(tab.url()), ...served]);
  // One try at the hanging address and one at the backup, for both tabs together. A tab that
  // refreshed on its own would make the list longer.
  assert.deepEqual(refreshes, ['127.0.0.1', 'localhost']);
});
