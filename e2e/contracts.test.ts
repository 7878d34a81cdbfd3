/*
 * Takes a trade account through its contract applications: credit, renewal, share limit and early
 * termination, and also filters its money log. Most tests enter through a setting in the account's
 * menu, submit, answer the warning or refusal, and look for the application in the records. The
 * app isn't reset between tests here; the request log is emptied whenever it is read, so that a
 * check sees the operations since the previous one.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest, picture } from './app';
import { codeOf, openTradeAccounts, visible } from './person';

const app = appUnderTest({ approval: 'manual' });

async function openTradeAccount() {
  const page = await app.open({ tradeAccount: 'trs800101' });
  await openTradeAccounts(page);
  return page;
}

/** Opens the setting with this test id from the account's menu. */
async function openSetting(name: string) {
  const page = await openTradeAccount();
  await visible(page).button('更多功能').click();
  await setting(page, name).click();
  return page;
}
const setting = (page: Page, name: string) => page.getByTestId(`account.more.button.${name}`);

/** The requests about contracts, by the end of their paths. */
async function sentOperations() {
  const requests = await app.control<{ path: string; query: object }[]>('GET', 'requests');
  // Keeps the paths that end in one word after /operation/ and drops all other traffic, such as
  // the loading of pages.
  const operations = requests.filter(({ path }) => /\/operation\/\w+$/.test(path));
  await app.control('DELETE', 'requests');
  return operations.map(({ path, query }) => [path.split('/').at(-1), query]);
}

test('an application goes out once, with the consent to its warning, and is on record', async () => {
  const page = await openSetting('credit.modify');
  const { button, field } = visible(page);
  // Typed key by key, so the field meets the third decimal as a customer would enter it. It is
  // refused and 6000000.50 remains. The new total of 8,400,000.50 implies 2,400,000 before the
  // change.
  await field('请输入变动额度').pressSequentially('6000000.505');
  await page.getByText('整数位应小于等于12位，小数位应小于等于两位').waitFor();
  await page.getByText('授权金额将变更为 8,400,000.50').waitFor();
  await picture(page, 'financing');
  // Double clicks try to send the application twice. The log must still hold one check and one
  // application, the latter with the consent given in the dialog.
  await button('提交申请').dblclick();
  await page.getByText('申请金额较大，审批时间可能延长，是否继续？').waitFor();
  await button('继续').dblclick();
  await page.getByText('申请已提交，审核中...').waitFor();
  assert.deepEqual(await sentOperations(), [
    ['preCheck', {}],
    ['adjustCreditLimit', { ignoreWarning: 'true' }],
  ]);

  await setting(page, 'credit.records').click();
  await page.getByText('审批中').waitFor();
  await page.getByText('6000000.50').waitFor();
});

test('a refused application tells why and sends nothing more', async () => {
  const page = await openSetting('renewal.apply');
  const { button } = visible(page);
  await page.getByRole('radio', { name: '6个月' }).click();
  // The status changes on the server after the page has opened, so the refusal has to come from
  // the check made on submission.
  await app.control('POST', 'accounts', { partyCode: 'TRS800101', status: 'SETTLING' });
  await button('提交申请').click();
  await page.getByText('合约已结束或正在结算，无法申请').waitFor();
  await page.goBack(); // closes only the dialog
  await page.getByText('合约已结束或正在结算，无法申请').waitFor({ state: 'detached' });
  assert.deepEqual(await sentOperations(), [['preCheck', {}]]);

  // The same page must be usable again once the account is back to normal.
  await app.control('POST', 'accounts', { partyCode: 'TRS800101', status: 'NORMAL' });
  await button('提交申请').click();
  await page.getByText('申请已提交，审核中...').waitFor();
  await setting(page, 'renewal.records').waitFor();
});

test('a limit for a share of Hong Kong is applied for in the currency of the account', async () => {
  const page = await openSetting('limit.apply');
  const { button, field } = visible(page);
  await button('请选择要申请额度的股票 选择').click();
  await field('搜索股票代码/名称').fill('88905');
  await page.getByText('88905').last().click();
  await field('请输入变动额度').fill('10000');
  // The estimate fits a rate of 0.91 CNY for one HKD: 10,000 / 0.91 = 10,989.01. The record below
  // keeps the amount in CNY.
  await page.getByText('证券交易币种额度约为 10,989.01 HKD').waitFor();
  await picture(page, 'instrument-limit');
  await button('提交申请').click();
  await page.getByText('10000 CNY').waitFor();
  await button('返回上一页').click();
  await page.getByText('请选择要申请额度的股票').waitFor(); // the button is disabled to prevent a second application
});

test('the log of an account finds its money by kind', async () => {
  const page = await openTradeAccount();
  await visible(page).button('资金流水').click();
  await page.getByText('卖出成交').first().waitFor();
  await page.getByRole('button', { name: /所有类别$/ }).click();
  await page.getByRole('radio', { name: '卖出费用' }).click();
  // The sales must vanish first, or the fees could be found in the unfiltered list. Asking for a
  // second match means that the name of the chosen kind alone isn't enough.
  await page.getByText('卖出成交').first().waitFor({ state: 'detached' });
  await page.getByText('卖出费用').nth(1).waitFor();
});

test('a contract ends early only after a code', async () => {
  const page = await openSetting('termination.apply');
  const { button } = visible(page);
  assert.ok(await button('确认申请').isDisabled());
  await button('点击获取验证码').click();
  // The countdown shows that the request for a code went through, so the code can be read now.
  await page.getByTestId('auth.sms.verification.text.countdown').waitFor();
  await page.getByTestId('auth.sms.verification.input.hidden').fill(await codeOf(app, 'sms'));
  await button('确认申请').click();
  await page.getByText('账户仍有持仓，终止后将按市价平仓，是否继续？').waitFor();
  await picture(page, 'early-termination');
  await button('继续').click();
  await page.getByText('申请提前终止合约已成功，审核中...').waitFor();
  await setting(page, 'termination.records').click();
  await page.getByText('审批中').waitFor();
});
