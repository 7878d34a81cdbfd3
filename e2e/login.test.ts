/*
 * Logs in by password, by SMS code and by email code, and checks what the login page offers and
 * how it reacts to mistakes. Each test starts from a reset app and a fresh page. A login counts as
 * done when the tab 自选 appears, which the tests await before they look at the collected errors.
 */
import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest, picture } from './app';
import { CUSTOMER, codeOf, logIn, solveSlider, text, visible } from './person';

const app = appUnderTest();
beforeEach(() => app.reset());

async function openPhoneTab(): Promise<Page> {
  const page = await app.open();
  await page.getByRole('tab', { name: '手机' }).click();
  return page;
}

test('a customer logs in with a password and lands on the tabs', async () => {
  const page = await openPhoneTab();
  await picture(page, 'login');
  // The wait is set up before the refused login, because that login is what makes the page fetch a
  // new captcha. The next try begins only once the new picture has arrived.
  const nextPicture = page.waitForResponse(/getCapthcaImage/);
  await logIn(app, page, { ...CUSTOMER, password: 'Wrong1234' });
  await page.getByText('密码错误').waitFor();
  await picture(page, 'login-refused');

  await nextPicture;
  await logIn(app, page);
  await page.getByRole('tab', { name: '自选' }).waitFor();

  // The tabs must come back after a reload without another login.
  await page.reload();
  await page.getByRole('tab', { name: '自选' }).waitFor();
  assert.deepEqual(app.errors, []);
});

test('a code by SMS comes only after the slider is solved, and logs in', async () => {
  const page = await openPhoneTab();
  const { field, button } = visible(page);
  await button('验证码登录').click();
  await field('请输入手机号').fill(CUSTOMER.phone);
  await button('获取手机验证码').click();
  await solveSlider(app, page, { miss: true });
  await page.frameLocator('iframe').getByText('验证失败').waitFor();
  await picture(page, 'login-slider-refused');

  await page.frameLocator('iframe').getByText('验证失败').waitFor({ state: 'hidden' }); // a new puzzle has loaded
  await solveSlider(app, page);
  await page.getByText(/\d+秒后可重发/).waitFor();
  // The countdown above shows that a code was requested successfully; only then is there one to
  // read.
  await field('请输入验证码').fill(await codeOf(app, 'sms'));
  await picture(page, 'login-sms');
  await button('登录').click();
  await page.getByRole('tab', { name: '自选' }).waitFor();
  assert.deepEqual(app.errors, []);
});

test('the page offers the ways to log in that the server allows', async () => {
  // Set before the page is opened, so that it finds email as the only way to log in.
  await app.control('POST', 'settings', { systemVariable: { LOGIN_METHOD: 'EMAIL' } });
  const page = await app.open();
  const { field, button } = visible(page);
  await field('请输入邮箱地址').fill('u1@example.com');
  // The field was filled first, so the page has been drawn and a count of zero means that there
  // are no tabs, not that they are still to come.
  assert.equal(await page.getByRole('tab').count(), 0);
  // Enter moves the focus to the password, where the typing below goes without a click.
  await field('请输入邮箱地址').press('Enter');
  await page.keyboard.type('Do1234');
  // Five steps back from the end of six characters leave the caret after the D. The e and the m
  // typed later belong there, so a caret that jumped to either end when the password was shown or
  // hidden would give a different word.
  for (let step = 0; step < 5; step += 1) await page.keyboard.press('ArrowLeft');
  await button('显示密码').click();
  await page.keyboard.type('e'); // the focus and the caret are still where they were
  await button('隐藏密码').click();
  await page.keyboard.type('m');
  assert.equal(await field('请输入密码').inputValue(), CUSTOMER.password);
  await button('验证码登录').click();
  await button('获取邮箱验证码').click();
  await page.getByText(/\d+秒后可重发/).waitFor();
  await field('请输入验证码').fill(await codeOf(app, 'email'));
  await button('登录').click();
  await page.getByRole('tab', { name: '自选' }).waitFor();
  assert.deepEqual(app.errors, []);
});

test('a swipe turns over the tabs, but not one in an open list', async () => {
  const page = await openPhoneTab();
  /** Fast, since a slow movement is no swipe. */
  const swipe = (words: string) =>
    text(page, words).evaluate((target) => {
      // Start and end are 200 pixels apart and follow each other at once, within a single call
      // into the page.
      for (const [type, pageX] of [['touchstart', 100] as const, ['touchend', 300] as const]) {
        const changedTouches = [new Touch({ identifier: 1, target, pageX })];
        target.dispatchEvent(new TouchEvent(type, { bubbles: true, changedTouches }));
      }
    });
  await page.getByLabel('国家或地区代码').locator('visible=true').click();
  // The list must stay open with its entry still clickable. The same movement outside the list
  // then has to switch to the tab for email.
  await swipe('中国香港 +852');
  await text(page, '中国香港 +852').click();
  await text(page, '+852').waitFor();
  await swipe('阅读并同意');
  await visible(page).field('请输入邮箱地址').waitFor();
});
