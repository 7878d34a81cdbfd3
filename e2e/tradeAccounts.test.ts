/*
 * Checks that several trade accounts in one app stay apart: switching between them, logging in and
 * out, hiding their amounts, and coping with late, failed or incomplete answers. The helpers do
 * the recurring steps and mostly wait for their visible result, while rules set through
 * app.control delay or replace the server's answers. Many checks depend on timing, so the place
 * where a rule is set within a test matters.
 */
import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest, picture } from './app';
import { enterTradePassword, leaveAndReturn, openTradeAccounts, text, visible } from './person';

const LIST = '/api/qel-trs-manager/app/order-account/list';
const DETAIL = '/api/qel-trs-manager/app/order-account/detail';
const CHECK = '/api/qel-auth-service/qelauth/v1/payPassword/checkTfaValid';

const app = appUnderTest();
beforeEach(async () => {
  await app.reset();
});

/**
 * Opens the app with these accounts logged in. The tests count on the first one being selected:
 * with trs800103 and trs800102, the message about settlement is expected before any switch.
 */
async function openWith(tradeAccount: string[]): Promise<Page> {
  const page = await app.open({ tradeAccount, loggedIn: true });
  await openTradeAccounts(page);
  return page;
}

const selected = (page: Page) => page.getByRole('button', { name: '切换交易账户' });

/**
 * Meant for accounts that are logged in already, as others ask for a password first. It returns
 * once the selector shows the name, which can be before the account's data has arrived; the test
 * of late responses depends on that.
 */
async function switchTo(page: Page, name: string) {
  await selected(page).click();
  await page.getByRole('radio', { name }).click();
  await selected(page).filter({ hasText: name }).waitFor();
}

/**
 * Expects the trade password to be asked for. Where an earlier entry still counts, tests click the
 * button themselves instead.
 */
async function showAmounts(page: Page) {
  await visible(page).button('显示金额').click();
  await enterTradePassword(page);
  await visible(page).button('隐藏金额').waitFor();
}

/**
 * Logs out the selected account and doesn't wait for the outcome, because that differs: either
 * another account takes its place or none is left.
 */
async function logOut(page: Page) {
  await page.getByTestId('account.trade.selector.logout').click();
  await visible(page).button('确定').click();
}

test('the data of two accounts never mixes, even with late responses', async () => {
  const page = await openWith(['trs800101']);
  const { button, field } = visible(page);
  await selected(page).click();
  await page.getByRole('radio', { name: '800103-01' }).click();
  await field('请输入交易账户密码').fill('Trade1234'); // this account wasn't logged in
  await button('登录').click();
  await selected(page).filter({ hasText: '800103-01' }).waitFor();
  await switchTo(page, '800101-01');
  await button('展开').click();
  await showAmounts(page);
  await text(page, '600,000.00').first().waitFor(); // the margin, which only the first account has
  await picture(page, 'trade-account');

  // Set only now, after the first account's details have been shown. With two seconds of delay,
  // the switch to 800103-01 and back is over before that account's answer arrives.
  await app.control('POST', 'rules', { path: DETAIL, delayMs: 2000 });
  await switchTo(page, '800103-01');
  // Checked straight after the switch: the former margin must not stand under the new name, even
  // while the details are loading.
  assert.equal(await page.getByText('600,000.00').count(), 0);
  await switchTo(page, '800101-01'); // before the other account's detail has loaded
  await text(page, '保证金').first().waitFor();
  await text(page, '使用中').first().waitFor();
  assert.equal(await page.getByText('600,000.00').count(), 0); // the amounts are hidden again

  await showAmounts(page);
  await button('隐藏金额').click();
  // The check is started for 800101-01 and answered three seconds later, when 800103-01 is
  // selected. That late answer must not reveal the amounts of the wrong account.
  await app.control('POST', 'rules', { path: CHECK, delayMs: 3000 });
  const checked = page.waitForResponse((response) => response.url().endsWith(CHECK));
  await button('显示金额').click();
  await switchTo(page, '800103-01');
  await text(page, '结算中').first().waitFor();
  await checked;
  // The button is enabled again and still offers to show the amounts, so the answer to the check
  // has revealed nothing here.
  await button('显示金额').and(page.locator(':enabled')).waitFor();

  await logOut(page);
  await selected(page).filter({ hasText: '800101-01' }).waitFor();
  await text(page, '使用中').first().waitFor();
  await button('显示金额').waitFor();
  await logOut(page);
  await button('登录已有交易账号').waitFor();
  await picture(page, 'trade-account-none');
});

test('a logout reaches the other tabs, which keep what was entered there', async () => {
  const page = await openWith(['trs800101', 'trs800103']);
  // A page of the same browser context shares cookies and local storage with the first, as a
  // second tab does.
  const other = await page.context().newPage();
  await other.goto(page.url());
  await openTradeAccounts(other);
  await selected(other).click();
  await other.getByRole('radio', { name: '800105-01' }).click();
  // A locator is looked up anew at each use, so the same constant finds this field now and the one
  // for 800101-01 at the end of the test.
  const password = visible(other).field('请输入交易账户密码');
  await password.fill('Trade1234');
  await logOut(page);
  await selected(page).filter({ hasText: '800103-01' }).waitFor();
  // The entry is still there after the logout in the first tab, so this tab was neither reloaded
  // nor moved to another page.
  assert.equal(await password.inputValue(), 'Trade1234');
  await visible(other).button('登录').click();
  await selected(other).filter({ hasText: '800105-01' }).waitFor();
  await selected(other).click();
  await other.getByRole('radio', { name: '800101-01' }).click();
  await password.waitFor(); // this account has to log in again
});

test('what has changed shows when the list of accounts opens, and on return to the app', async () => {
  const page = await openWith(['trs800101']);
  // Lets the first load finish, so that the changed list can only come from opening the selector.
  await visible(page).button('显示金额').waitFor();
  const opened = { label: '800199-01', partyCode: 'TRS800199', accountStatus: 'NORMAL' };
  await app.control('POST', 'rules', { path: LIST, body: [opened] });
  await selected(page).click();
  // The short limit ties the new account to the opening of the list; one that turned up much later
  // would fail the test.
  await page.getByRole('radio', { name: '800199-01' }).waitFor({ timeout: 3000 });
  await app.control('POST', 'settings', { settlementAlert: '日终结算中' });
  await leaveAndReturn(page);
  await text(page, '日终结算中').waitFor({ timeout: 3000 });
});

test('an account in settlement, or without a trade password, can be viewed but not used', async () => {
  const page = await openWith(['trs800103', 'trs800102']);
  const { button } = visible(page);
  await button('提取资金').click();
  await page.getByText('结算状态的账户不支持发起新申请').waitFor();
  await button('我知道了').click();
  await switchTo(page, '800102-01');
  await button('快捷询价').click();
  await page.getByText('当前交易账户暂无交易密码，无法进行快捷询价').waitFor();
  await button('显示金额').click();
  await button('获取手机验证码').waitFor(); // the page to set one opens by itself
  await page.goBack();

  await button('更多功能').click();
  await page.getByTestId('account.more.button.optionCredit.modify').click();
  await page.getByText('当前交易账户暂无交易密码，无法进行授信额度修改').waitFor();
  await page.getByTestId('account.more.button.account.logout').click();
  await button('确定').click();
  await selected(page).filter({ hasText: '800103-01' }).waitFor();
});

test('when the second factor has expired, the amounts of both businesses are hidden', async () => {
  const page = await openWith(['trs800101']);
  const { button } = visible(page);
  await showAmounts(page);
  await text(page, '期权').click();
  // No password is asked for this time: the one entered for 互换 still counts, although 期权 keeps its
  // amounts hidden until its own button is pressed.
  await button('显示金额').click();
  await button('隐藏金额').waitFor();
  // Only the next check reports that the second factor is gone. Leaving the tab and coming back to
  // it sets that check off.
  await app.control('POST', 'rules', { path: CHECK, times: 1, body: { existence: false } });
  await page.getByRole('tab', { name: '市场' }).click();
  await page.getByRole('tab', { name: '账号' }).click();
  await button('显示金额').waitFor();
  // The next check would take five seconds but the wait below allows two, so 互换 must have been
  // hidden by the earlier answer already.
  await app.control('POST', 'rules', { path: CHECK, delayMs: 5000 });
  await text(page, '互换').click();
  await button('显示金额').waitFor({ timeout: 2000 });
});

test("an account whose funds can't be loaded says so until they are", async () => {
  const page = await openWith(['trs800101', 'trs800106']);
  const amounts = visible(page).button('显示金额');
  await amounts.waitFor();
  // Set after the first account has loaded, so that the failure meets the account switched to.
  await app.control('POST', 'rules', { path: DETAIL, status: 500 });
  await switchTo(page, '800106-01');
  await text(page, '资金数据获取失败，请联系客户经理').waitFor();
  await app.control('DELETE', 'rules');
  await text(page, '重新加载').click();
  await amounts.waitFor();
});

test('an account without a record of its swap funds keeps its card, which claims nothing about them', async () => {
  const page = await app.open({ tradeAccount: 'trs800101' });
  // Passes on the server's real answer with one field replaced: swapFundDetail comes after the
  // spread, so null wins over the loaded value. The route has to be in place before the trade
  // accounts open and request their details.
  await page.route(`**${DETAIL}`, async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, json: { ...(await response.json()), swapFundDetail: null } });
  });
  await openTradeAccounts(page);
  await visible(page).button('展开').click();
  await showAmounts(page);
  // The counts below don't wait, so the card must be filled first.
  await text(page, '使用中').first().waitFor();
  // Each value that depends on the swap funds shows a dash, ten in all. A zero in place of one
  // would bring the count down to nine.
  assert.equal(await text(page, '-').count(), 10);
  assert.equal(await page.getByText('安全').count(), 0);
});
