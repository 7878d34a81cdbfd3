import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { type RunningApp, startApp } from './app';
import { visible } from './person';

let app: RunningApp;
before(async () => {
  app = await startApp(process.env.WEB_BUILD);
});
after(() => app.stop());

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
  await button('退出登录').waitFor();
  await page.waitForTimeout(500); // the sheet's step back is made up for
  await page.goBack();
  await page.getByText('+86 13800138000').waitFor();
  await page.waitForTimeout(500);

  // steps of the app's own leave no entries behind
  await button('设置').click();
  await button('返回上一页').click();
  await page.getByText('+86 13800138000').waitFor();
  await page.waitForTimeout(500);
  assert.equal(await page.evaluate(() => window.history.state?.entries ?? 0), 0);
});
