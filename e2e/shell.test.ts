import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { picture, type RunningApp, startApp } from './app';

let app: RunningApp;
before(async () => {
  app = await startApp();
});
after(async () => {
  await app.stop();
  assert.deepEqual(app.errors, []);
});

/** The phone's owner looks at something else for a moment; on the return, the app asks the server at once. */
async function leaveAndReturn(page: Page) {
  for (const state of ['hidden', 'visible']) {
    await page.evaluate((value) => {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, state);
  }
}

test('a login that the server ends leads to the login page, also after a restart', async () => {
  const page = await app.open({ loggedIn: true });
  await page.getByRole('tab', { name: '市场' }).click();
  await app.control('POST', 'tokens', { action: 'otherDevice' });
  await leaveAndReturn(page);
  await page.getByText('您的账号已在其他设备登录').waitFor();
  await page.keyboard.press('Escape');
  await picture(page, 'forced-logout');
  await page.getByText('确定').click();
  await page.getByText('登录').first().waitFor();
  assert.equal(await page.getByRole('tab').count(), 0);

  await page.reload();
  await page.getByText('登录').first().waitFor();
  assert.equal(await page.getByRole('tab').count(), 0);
});

test('trouble with the server shows over the page until the server answers again', async () => {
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
