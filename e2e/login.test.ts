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
  await frame.locator('#piece').waitFor();
  await page.waitForTimeout(300);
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
  await logInByPassword(page, 'Wrong1234');
  await page.getByText('密码错误').waitFor();
  await picture(page, 'login-refused');

  await page.waitForTimeout(500); // the next picture code
  await logInByPassword(page, PASSWORD);
  await page.getByRole('tab', { name: '自选' }).waitFor();

  await page.reload();
  await page.getByRole('tab', { name: '自选' }).waitFor();
  assert.deepEqual(app.errors, []);
});
