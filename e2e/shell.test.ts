/*
 * Checks how the app reacts when its login or its connection fails: a forced logout, server
 * trouble, refused reloads, and a login shared by two tabs. A test changes the conditions through
 * app.control or a page route, has the app notice them with leaveAndReturn, and waits for what the
 * customer then sees.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { appUnderTest, picture } from './app';
import { leaveAndReturn, openTradeAccounts, text, visible } from './person';
import { until } from './until';

const app = appUnderTest();

test('a forced logout opens the login page, also after a restart', async () => {
  const page = await app.open({ loggedIn: true });
  await page.getByRole('tab', { name: '市场' }).click();
  await app.control('POST', 'tokens', { action: 'otherDevice' });
  await leaveAndReturn(page);
  await page.getByText('您的账号已在其他设备登录').waitFor();
  await page.keyboard.press('Escape');
  await picture(page, 'forced-logout');
  await page.getByText('确定').click();
  await page.getByText('登录').first().waitFor();
  assert.equal(await page.getByRole('tab', { name: '市场' }).count(), 0);

  // A reload drops what the page held in memory, so this part passes only if the logout also
  // reached what outlasts a restart.
  await page.reload();
  await page.getByText('登录').first().waitFor();
  assert.equal(await page.getByRole('tab', { name: '市场' }).count(), 0);
});

test('a banner shows connection problems until the server responds again', async () => {
  const page = await app.open({ loggedIn: true, stored: { USER_THEME: 'dark' } });
  await page.getByRole('tab', { name: '市场' }).waitFor();
  await app.control('POST', 'rules', { path: '/api/qel-trs-manager/heartbeat', status: 503 });
  await leaveAndReturn(page);
  const banner = page.getByText('服务连接异常，请稍后重试');
  await banner.waitFor();
  await picture(page, 'server-trouble');
  await app.control('DELETE', 'rules');
  await page.getByText('刷新').click();
  await banner.waitFor({ state: 'detached' });
});

test('after a return to the app, refused reloads show no toast, while a refresh by the customer does', async () => {
  const page = await app.open({ tradeAccount: 'trs800101' });
  await openTradeAccounts(page);
  await text(page, /^当前委托/).waitFor();
  // Lets the first load finish, as a request sent after the route is set would be refused without
  // any return to the app.
  await page.waitForTimeout(1000);
  await page.route(/omsgateway|order-account/, (route) =>
    route.fulfill({ status: 503, headers: { 'access-control-allow-origin': '*' }, json: { message: '服务维护中' } }),
  );
  // Registered before the return, because waitForResponse misses responses that came earlier.
  const refused = page.waitForResponse((response) => response.status() === 503);
  await leaveAndReturn(page);
  await refused;
  // A toast would need a moment to appear, and count() doesn't wait for one.
  await page.waitForTimeout(500);
  assert.equal(await page.getByTestId('toast').count(), 0);
  await visible(page).button(/刷新/).first().click();
  await text(page, '服务维护中').waitFor();
});

test('two tabs share a login until it ends in one of them', async () => {
  await app.reset(); // the page of an earlier test would refresh its own login
  const first = await app.open({ loggedIn: true });
  const second = await first.context().newPage();
  await second.goto(first.url());
  const tabs = [first, second];
  for (const page of tabs) await page.getByRole('tab', { name: '我的' }).click();

  // Empties the log before the tokens expire, so that the refreshes counted below all follow the
  // expiry.
  await app.control('DELETE', 'requests');
  await app.control('POST', 'tokens', { action: 'expire' });
  // Both tabs return at once, so that they compete to refresh the same expired login.
  await Promise.all(tabs.map(leaveAndReturn));
  const answers = () => app.control<{ path: string; status: number }[]>('GET', 'requests');
  await until('heartbeat from both tabs', async () => {
    const good = (await answers()).filter(({ path, status }) => path.endsWith('/heartbeat') && status === 200);
    return good.length >= 2;
  });
  const refreshes = (await answers()).filter(({ path }) => path.endsWith('/refreshToken'));
  // One entry means one refresh served both tabs; a refresh by each would give two entries, such
  // as [200, 200].
  assert.deepEqual(
    refreshes.map(({ status }) => status),
    [200],
  );

  await first.getByRole('button', { name: '设置' }).click();
  await first.getByRole('button', { name: '退出登录' }).click();
  for (const page of tabs) await page.getByText('您好，').waitFor();
});
