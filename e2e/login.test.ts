import assert from 'node:assert/strict';
import { after, before, beforeEach, test } from 'node:test';
import type { Page } from 'playwright-core';
import { picture, type RunningApp, startApp } from './app';

const PHONE = '13800138000';
const PASSWORD = 'Demo1234';

let app: RunningApp;

before(async () => {
  app = await startApp(process.env.WEB_BUILD);
});
after(() => app.stop());
beforeEach(() => app.control('POST', 'reset'));

interface SentCode {
  kind: string;
  id: string;
  code: string;
}

/** The newest code of a kind that the back end has given out. */
async function codeOf(kind: string): Promise<string> {
  const code = (await app.control<SentCode[]>('GET', 'codes')).find((sent) => sent.kind === kind)?.code;
  assert.ok(code, `the back end has sent no code of the kind "${kind}"`);
  return code;
}

/** What a person sees: the other tab's fields stay on the page, hidden. */
const visible = (page: Page) => ({
  field: (placeholder: string) => page.getByPlaceholder(placeholder).locator('visible=true'),
  button: (name: string) => page.getByRole('button', { name, exact: true }).locator('visible=true'),
});

async function openPhoneTab(): Promise<Page> {
  const page = await app.open();
  await page.getByRole('tab', { name: '手机' }).click();
  return page;
}

async function logInByPassword(page: Page, password: string) {
  const { field, button } = visible(page);
  await field('请输入手机号').fill(PHONE);
  await field('请输入密码').fill(password);
  await field('请输入验证码').fill(await codeOf('image'));
  await button('登录').click();
}

/** Drags the piece into the gap, or beside it. */
async function solveSlider(page: Page, { miss = false } = {}) {
  const frame = page.frameLocator('iframe[title="安全验证"]');
  const boxOf = async (selector: string) => {
    const box = await frame.locator(selector).boundingBox();
    assert.ok(box, `${selector} is not on screen`);
    return box;
  };
  for (const picture of ['#background', '#piece']) {
    await frame.locator(picture).evaluate((image) => (image as HTMLImageElement).decode());
  }
  const [background, piece, track, thumb] = await Promise.all(['#background', '#piece', '#track', '#thumb'].map(boxOf));
  assert.ok(background && piece && track && thumb);
  const gap = miss ? 0.05 : Number(await codeOf('slider'));
  const distance = ((gap * background.width) / (background.width - piece.width)) * (track.width - thumb.width);
  const [x, y] = [thumb.x + thumb.width / 2, thumb.y + thumb.height / 2];
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x + distance / 2, y + 2, { steps: 8 });
  await page.mouse.move(x + distance, y, { steps: 8 });
  await page.mouse.up();
}

test('a customer logs in with a password and lands on the tabs', async () => {
  const page = await openPhoneTab();
  await picture(page, 'login');
  const nextPicture = page.waitForResponse(/getCapthcaImage/);
  await logInByPassword(page, 'Wrong1234');
  await page.getByText('密码错误').waitFor();
  await picture(page, 'login-refused');

  await nextPicture;
  await logInByPassword(page, PASSWORD);
  await page.getByRole('tab', { name: '自选' }).waitFor();

  await page.reload();
  await page.getByRole('tab', { name: '自选' }).waitFor();
  assert.deepEqual(app.errors, []);
});

test('a code by SMS comes only after the slider is solved, and logs in', async () => {
  const page = await openPhoneTab();
  const { field, button } = visible(page);
  await button('验证码登录').click();
  await field('请输入手机号').fill(PHONE);
  await button('获取手机验证码').click();
  await solveSlider(page, { miss: true });
  await page.frameLocator('iframe').getByText('验证失败').waitFor();
  await picture(page, 'login-slider-refused');

  await page.frameLocator('iframe').getByText('验证失败').waitFor({ state: 'hidden' }); // the next puzzle is there
  await solveSlider(page);
  await page.getByText(/\d+秒后可重发/).waitFor();
  await field('请输入验证码').fill(await codeOf('sms'));
  await picture(page, 'login-sms');
  await button('登录').click();
  await page.getByRole('tab', { name: '自选' }).waitFor();
  assert.deepEqual(app.errors, []);
});

test('the page offers the ways to log in that the server allows', async () => {
  await app.control('POST', 'settings', { systemVariable: { LOGIN_METHOD: 'EMAIL' } });
  const page = await app.open();
  const { field, button } = visible(page);
  await field('请输入邮箱地址').fill('u1@example.com');
  assert.equal(await page.getByRole('tab').count(), 0);
  await button('验证码登录').click();
  await button('获取邮箱验证码').click();
  await page.getByText(/\d+秒后可重发/).waitFor();
  await field('请输入验证码').fill(await codeOf('email'));
  await button('登录').click();
  await page.getByRole('tab', { name: '自选' }).waitFor();
  assert.deepEqual(app.errors, []);
});
