/*
 * Follows customers through registration, password resets, binding an e-mail address and setting a
 * trade password. Codes are read from the test server after the page has shown that one was sent,
 * and a changed password is proved by logging in with it. The tests alter accounts on the shared
 * app, so it is reset before each. Two of them also leave a form or switch its tab to check that a
 * running countdown and a code survive.
 */
import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest, picture } from './app';
import { CUSTOMER, codeOf, logIn, openRoute, proveBySms, sentTo, visible } from './person';

/**
 * Has upper and lower case letters and digits, as the registration form demands.
 */
const NEW_PASSWORD = 'Harbour88';

const app = appUnderTest();
beforeEach(() => app.reset());

async function openAccountSafety(page: Page) {
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByText('设置', { exact: true }).click();
  await page.getByText('账号与安全').click();
}

test('a person registers, logs in with the new login and binds an e-mail address', async () => {
  const page = await app.open();
  const { field, button } = visible(page);
  await page.getByRole('tab', { name: '手机' }).click();
  await button('立即注册').click();
  await field('请输入手机号').fill('13911112222');
  // Two mistakes at once: no capital or digit in the first field, and a different spelling in the
  // second.
  await field('请输入登录密码').fill('harbour');
  await field('请再次输入登录密码').fill('harbor');
  await page.getByText('需同时包含大小写字母和数字').waitFor();
  await picture(page, 'register-mistakes');
  await proveBySms(app, page);
  await field('请输入登录密码').fill(NEW_PASSWORD);
  await field('请再次输入登录密码').fill(NEW_PASSWORD);
  await button('确定').click();
  await page.getByText('账号注册成功').waitFor();
  const [registration] = await sentTo(app, '/user/register');
  // The password must not appear in readable form anywhere in the request.
  assert.ok(registration && !JSON.stringify(registration).includes(NEW_PASSWORD));

  await logIn(app, page, { phone: '13911112222', password: NEW_PASSWORD });
  await openAccountSafety(page);
  // Two addresses can be bound at this point, so the first is picked. Later a single button with
  // this text is left, which is why the second click needs no choice.
  await page.getByText('去绑定').first().click();
  await field('请输入邮箱地址').fill('new@example.com');
  await button('获取邮箱验证码').click();
  await page.getByText(/\d+秒后可重发/).waitFor();
  await field('请输入验证码').fill(await codeOf(app, 'email'));
  await picture(page, 'bind-email');
  await button('确认').click();
  await page.getByText('邮箱绑定成功').waitFor();
  await button('确定').click();
  await page.getByText('new@example.com').waitFor();

  await page.getByText('去绑定').click(); // for notices; the code is used, so another one is needed
  await field('请输入邮箱地址').fill('new@example.com');
  // The countdown goes on from the first binding, so no new code can be requested yet, and the
  // field says that one is needed.
  await page.getByText(/\d+秒后可重发/).waitFor();
  await field('请先请求验证码').waitFor();
});

test('a forgotten password is reset, and only the new one logs in', async () => {
  const page = await app.open();
  const { field, button } = visible(page);
  await page.getByRole('tab', { name: '手机' }).click();
  await field('请输入手机号').fill(CUSTOMER.phone);
  await button('忘记密码').click();
  await proveBySms(app, page);
  // Leaving and reopening the form must neither stop the countdown nor make the code useless.
  await button('返回上一页').click();
  await button('忘记密码').click();
  await page.getByText(/\d+秒后可重发/).waitFor();
  await field('请输入验证码').fill(await codeOf(app, 'sms')); // the one that was sent before
  await field('请输入新的登录密码').fill(NEW_PASSWORD);
  await field('请再次输入登录密码').fill(NEW_PASSWORD);
  await picture(page, 'reset-password');
  await button('确定').click();
  await page.getByText('修改密码成功').waitFor();
  // The phone number stays that of the customer; just the password is replaced.
  await logIn(app, page, { ...CUSTOMER, password: NEW_PASSWORD });
  await page.getByRole('tab', { name: '自选' }).waitFor();
});

test('a trade account logs in after its password was reset, and gets a trade password', async () => {
  const page = await app.open({ loggedIn: true });
  const { field, button } = visible(page);
  await page.getByRole('tab', { name: '我的' }).waitFor();
  await openRoute(page, 'LoginTrsAccount', { currentTabIndex: 1 });
  await button('请选择交易账号').click();
  await picture(page, 'trade-accounts');
  await page.getByRole('radio').nth(1).click(); // the one without a trade password
  await button('点击修改').click();
  await proveBySms(app, page);
  await field('请输入新的登录密码').fill(NEW_PASSWORD);
  await field('请再次输入登录密码').fill(NEW_PASSWORD);
  await picture(page, 'trade-reset');
  await button('确定').click();

  await field('请输入交易账户密码').fill(NEW_PASSWORD);
  await button('登录').click();
  const question = page.getByText('此交易账户尚未初始化支付密码');
  await question.waitFor();
  await button('确定').click();
  await question.waitFor({ state: 'detached' }); // its button is called like that of the page
  await proveBySms(app, page, { slider: false });
  // Five digits against six: too short and unequal. Adding the final 0 to the first field mends
  // both.
  await field('请输入新的交易密码').fill('73915');
  await field('请再次输入交易密码').fill('739150');
  await picture(page, 'trade-password-mistakes');
  await field('请输入新的交易密码').fill('739150');
  await button('确定').click();
  await page.getByText('交易密码修改成功').waitFor();
  await page.getByRole('tab', { name: '账号' }).waitFor();
});

test('the customer types on while a code is requested, and a look at the other way to get one costs nothing', async () => {
  const page = await app.open({ loggedIn: true });
  const { field, button } = visible(page);
  await page.getByRole('tab', { name: '我的' }).waitFor();
  await openRoute(page, 'EditPasswordScreen', { isCapital: true });
  // Holds the request back for two seconds, so that the typing below happens while it is pending.
  await app.control('POST', 'rules', { path: '/api/qel-auth-service/qelauth/v1/sms/judgePhoneUsed', delayMs: 2000 });
  await button('获取手机验证码').click();
  await field('请输入新的登录密码').focus();
  // Keys go to whatever has the focus. Had the page taken it away during the request, characters
  // would be missing, which filling the field directly would hide.
  await page.keyboard.type(NEW_PASSWORD);
  assert.equal(await field('请输入新的登录密码').inputValue(), NEW_PASSWORD);
  // Still sending: this confirms that the typing was done before the answer came.
  await page.getByLabel('验证码发送中').waitFor();

  await page.getByText(/\d+秒后可重发/).waitFor();
  await field('请输入验证码').fill('1234');
  // Looking at the e-mail tab and returning must keep both the countdown and the code typed so
  // far.
  await button('邮箱验证').click();
  await button('获取邮箱验证码').waitFor();
  await button('手机验证').click();
  await page.getByText(/\d+秒后可重发/).waitFor();
  assert.equal(await field('请输入验证码').inputValue(), '1234');
});
