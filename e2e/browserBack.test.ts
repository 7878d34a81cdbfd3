/*
 * Checks how the app treats the browser's history and scripts that don't load. Going back must
 * close an open sheet before it leaves a page, and the app's own back button must not leave
 * history entries behind. The loading tests block scripts by their address, watch the app cope,
 * then lift the block and expect it to recover without a reload.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { appUnderTest, picture } from './app';
import { visible } from './person';

const app = appUnderTest();

test("the browser's back button goes back one page, and closes an open sheet first", async () => {
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  await page.getByRole('tab', { name: '我的' }).click();
  await button('设置').click();
  await button('关于我们').click();
  await page.getByText('衡远财富 v 1.0.0').waitFor();
  await page.goBack();
  await button('切换主题').click();
  await page.getByRole('radio', { name: '深色' }).waitFor();
  await page.goBack();
  await page.getByRole('radio').first().waitFor({ state: 'detached' });
  // The logout button belongs to the settings page, so finding it shows that going back closed the
  // sheet and left the page open.
  await button('退出登录').waitFor();
  await page.goBack();
  await page.getByText('+86 13800138000').waitFor();
  await page.waitForTimeout(500);

  // the app's own back button leaves no entries in the browser's history
  await button('设置').click();
  await button('返回上一页').click();
  await page.getByText('+86 13800138000').waitFor();
  await page.waitForTimeout(500);
  // A missing history state counts as zero entries.
  assert.equal(await page.evaluate(() => window.history.state?.entries ?? 0), 0);
});

test('on the login page it closes an open sheet', async () => {
  const login = await app.open();
  await login.getByRole('tab', { name: '手机' }).click();
  const { field, button } = visible(login);
  await field('请输入手机号').fill('13800138000');
  await button('国家或地区代码 +86').click();
  await login.getByText('中国香港 +852').waitFor();
  await login.goBack();
  await login.getByText('中国香港 +852').waitFor({ state: 'detached' });
  // The number typed before the sheet was opened must survive, which it wouldn't if the page had
  // been left.
  assert.equal(await field('请输入手机号').inputValue(), '13800138000');
});

test('a page whose script fails to load offers a retry, and the pages below stay as they are', async () => {
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  await page.getByRole('tab', { name: '我的' }).click();
  await button('设置').waitFor();
  // Blocked after the first pages have loaded, so the failure hits the script that the settings
  // page needs.
  await page.route(/\.js$/, (route) => route.abort());
  await button('设置').click();
  await page.getByText('页面未能加载，请检查网络后重试').waitFor();
  await picture(page, 'page-not-loaded');
  await button('返回上一页').click();
  await button('设置').click();
  await page.unroute(/\.js$/);
  await button('重试').click();
  await button('关于我们').waitFor();
});

test('the second script of the login page is requested until it loads', async () => {
  const page = await app.open();
  await page.route(/Companions/, (route) => route.abort());
  // The route needs an existing page, so the login page is opened normally and then loaded again
  // with the script blocked.
  await page.reload();
  const { button } = visible(page);
  await button('登录').waitFor();
  // Listening starts before the block is lifted, so a quick retry isn't missed. Aborted requests
  // raise another event and don't count.
  const companions = page.waitForEvent('requestfinished', (request) => /Companions/.test(request.url()));
  await page.unroute(/Companions/);
  await companions;
  await page.getByRole('tab', { name: '手机' }).click();
  await button('登录').click();
  await page.getByTestId('toast').waitFor();
});
