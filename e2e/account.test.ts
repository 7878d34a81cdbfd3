/*
 * Drives the exported web app in a browser and checks what a customer sees of their accounts: the
 * way from application to trade password, masked and shown amounts, errors, and lists kept from an
 * earlier run. The tests share one running app and back end, so a reset comes before each test and
 * the test then sets up its own state through `app.control`. Most checks wait for text on the
 * page, and plain assertions follow once that text proves the page has settled. The deposit is
 * sent straight to the back end with the login found in the page's storage.
 */
import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest, picture } from './app';
import { codeOf, logIn, NEWCOMER, openAccounts, sentTo, visible } from './person';

const app = appUnderTest();
beforeEach(async () => {
  await app.reset();
  await app.control('POST', 'settings', { approval: 'manual' });
});

/** The back office decides on a pending record, which is pushed to the app. */
async function decide(topic: 'FUND_ACCOUNT_CREATE' | 'FUND_ACCOUNT_REJECT', capitalAccount: object) {
  await app.control('POST', 'applications', { username: 'user600102', capitalAccount });
  // The frame carries only a topic and no data, so the record has to be changed before the push:
  // the app can learn the outcome and the note only by asking the back end.
  await app.control('POST', 'sockets', { channel: 'fund', action: 'push', frame: { topic, data: [] } });
}

test('a newcomer is led from the application through its review to the trade password', async () => {
  const page = await app.open();
  const { field, button } = visible(page);
  await logIn(app, page, NEWCOMER);
  await openAccounts(page);
  await button('开始资金账户开户').waitFor();
  await picture(page, 'account-newcomer');

  // Nothing is pushed here, so the page still offers the start button. Clicking it has to lead to
  // the pending state, not to a new form.
  await app.control('POST', 'applications', { username: 'user600102', capitalAccount: { approvalStatus: 'CHECKING' } });
  await button('开始资金账户开户').click();
  await page.getByTestId('account.open.entry.capital.status.pending').waitFor();

  const approvalNote =
    '身份证照片反光，姓名与证件号码无法辨认；住址证明已超过三个月，请重新上传近三个月内的账单或银行月结单。';
  await decide('FUND_ACCOUNT_REJECT', { approvalStatus: 'REJECTED', approvalNote });
  await page.getByText(approvalNote).waitFor();
  await picture(page, 'account-rejected');
  await button('开户重新提交').click();
  // Back on the list, the next decision must bring up the trade password button without a reload.
  await button('关闭开户并返回账户列表').click();

  await decide('FUND_ACCOUNT_CREATE', { approvalStatus: 'PASSED' });
  await button('设置交易密码').click();
  await button('获取手机验证码').click();
  await page.getByText(/\d+秒后可重发/).waitFor();
  await field('请输入验证码').fill(await codeOf(app, 'sms'));
  await field('请输入新的交易密码').fill('739150');
  await field('请再次输入交易密码').fill('739150');
  await button('确定').click();
  await page.getByText('总资产').waitFor();
});

test('a half-filled application can be continued or started again', async () => {
  const page = await app.open();
  const { button } = visible(page);
  await logIn(app, page, { ...NEWCOMER, phone: '13800138002' });
  await openAccounts(page);
  for (const choice of ['继续上次未完成的开户步骤', '从首页重新开始开户']) {
    await button('开始资金账户开户').click();
    await button(choice).click();
    await button('关闭开户并返回账户列表').click();
  }
  // Expects exactly one request per choice, in the order of the loop: continuing names the page
  // that was left, starting again names `start`. An extra request would fail the comparison too.
  const asked = await sentTo(app, '/calcForward');
  assert.deepEqual(
    asked.map(({ currentPageName }) => currentPageName),
    ['联系方式与银行账户', 'start'],
  );
});

test('amounts show after the trade password, and move when a deposit is approved', async () => {
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  await openAccounts(page);
  const total = page.getByTestId('assets.total');
  const funds = page.getByTestId('capital.CNY');
  await funds.getByText('******').first().waitFor();
  // `textContent` reads once without retrying, so the wait for the masked card above has to come
  // first.
  assert.equal(await total.textContent(), '****');

  await button('显示金额').click();
  await page.getByLabel('输入交易密码', { exact: true }).fill('123456');
  await total.filter({ hasText: /^[\d,]+\.\d\d$/ }).waitFor();
  // Waits until the list of currencies is gone before it reads the total, since every call opens
  // the same list again.
  const shownIn = async (currency: string) => {
    await button(/^等值/).click();
    await page.getByRole('radio', { name: currency }).click();
    await page.getByRole('radio').first().waitFor({ state: 'detached' });
    return total.textContent();
  };
  // The calls run one after another. Yuan comes last on purpose: the total then stays in yuan, and
  // a yuan deposit raises it by exactly the deposited amount.
  const totals = [await shownIn('等值美元'), await shownIn('等值港币'), await shownIn('等值人民币')];
  assert.equal(new Set(totals).size, 3);
  await picture(page, 'account-home');

  const [before, totalBefore] = [await amountIn(funds.getByText(/\d\.\d\d$/).first()), await amountIn(total)];
  await requestDeposit(page, 1234.5);
  const [deposit] = await app.control<{ id: string; kind: string }[]>('GET', 'approvals');
  assert.equal(deposit?.kind, 'deposit');
  await app.control('POST', 'approvals', { id: deposit?.id, action: 'approve' });
  // With 1,000.00 before, both the card and the total's own starting amount must grow by 1,234.50,
  // so the card would show 2,234.50. The page isn't reloaded, so the change has to arrive by
  // itself.
  await funds
    .getByText(asAmount(before + 1234.5), { exact: true })
    .first()
    .waitFor();
  await total.getByText(asAmount(totalBefore + 1234.5), { exact: true }).waitFor();

  await app.control('POST', 'sockets', { channel: 'fund', action: 'close' });
  await app.control('POST', 'balances', { partyCode: 'CAP1', currency: 'USD', balance: 4321.99 });
  await page.getByTestId('capital.USD').getByText('4,321.99').first().waitFor(); // pushed, or loaded after the reconnect

  await button('隐藏金额').click();
  assert.equal(await total.textContent(), '****');
  await button('显示金额').click(); // the trade password is still valid
  await total.filter({ hasText: /\d/ }).waitFor();

  // Without these two rates, yuan and Hong Kong dollars can't be converted to US dollars. After a
  // refresh the page has to say so when that currency is chosen.
  await app.control('POST', 'rates', { from: 'CNY', to: 'USD', published: false });
  await app.control('POST', 'rates', { from: 'HKD', to: 'USD', published: false });
  await button('刷新').click();
  await button(/^等值/).click();
  await page.getByRole('radio', { name: '等值美元' }).click();
  await page.getByText('汇率暂未公布，请联系客服').waitFor();
});

test('a failed request shows an error, not an empty result', async () => {
  const path = (name: string) => `/api/qel-trs-manager/${name}`;
  const fail = (name: string) => app.control('POST', 'rules', { path: path(name), status: 404 });
  const ACCOUNTS = 'qelTrsManager/v1/omsgateway/fund/list';
  await fail('capital-account/status');
  await fail(ACCOUNTS);
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  await openAccounts(page);
  await page.getByText('加载失败').waitFor();
  // An unknown status must not pass for "no account yet". `count` doesn't wait, so this relies on
  // the error text having appeared.
  assert.equal(await button('开始资金账户开户').count(), 0);
  // DELETE drops all rules at once, so the one for the account list is set again. Now the status
  // loads and only the list fails, which must leave the deposit button but no total.
  await app.control('DELETE', 'rules');
  await fail(ACCOUNTS);
  await button('重新加载').click();
  await button('存入资金').waitFor();
  await button('重新加载').waitFor();
  assert.equal(await page.getByText('总资产').count(), 0);
  await picture(page, 'account-failed');
  await app.control('DELETE', 'rules');
  await button('重新加载').click();
  await page.getByText('总资产').waitFor();

  await fail('risk-assessment/riskAssessmentStatus');
  await button('交易开户').click();
  await page.getByText('风险测评状态获取失败，请稍后重试').waitFor();
  assert.equal(await page.getByText('低风险').count(), 0);
});

test('the accounts of the last run stay while the server fails or is silent', async () => {
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  const tradeAccounts = page.getByRole('tab', { name: '交易账户' });
  const card = page.getByTestId('capital.USD');
  await openAccounts(page);
  // Both lists have to load once in this run, otherwise nothing could be shown from it after the
  // reload.
  await card.waitFor();
  await tradeAccounts.click();
  await button('登录已有交易账号').waitFor();
  const path = (name: string) => `/api/qel-trs-manager/${name}`;
  await app.control('POST', 'rules', { path: path('qelTrsManager/v1/omsgateway/fund/list'), status: 500 });
  // The answer takes 30 seconds, far longer than the 5 seconds allowed at the end, so the trade
  // accounts can't come from this request.
  await app.control('POST', 'rules', { path: path('app/order-account/list'), delayMs: 30_000 });
  await page.reload();
  await openAccounts(page);
  await page.getByText('服务器发生错误，请检查服务器').waitFor();
  await card.waitFor();
  await page.getByText('部分信息未能更新，请稍后重试').waitFor();
  await tradeAccounts.click(); // below the notice
  await button('登录已有交易账号').waitFor({ timeout: 5000 });
});

/**
 * Turns "1,234.50" into 1234.5. A missing or masked text gives NaN, and the later wait for an
 * amount then fails.
 */
const amountIn = async (place: { textContent(): Promise<string | null> }) =>
  Number((await place.textContent())?.replaceAll(',', ''));
/**
 * The counterpart of `amountIn`: 2234.5 becomes "2,234.50", and rounding to two decimals hides the
 * remainders of floating-point sums.
 */
const asAmount = (amount: number) =>
  amount.toLocaleString('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** Sends the request of the deposit page, for the yuan account. */
async function requestDeposit(page: Page, paymentAmount: number) {
  // Runs inside the page, where `localStorage` exists, so the page must belong to a customer who
  // is logged in. The first value is parsed for its token, the second is sent as it was stored.
  const [login, secondFactor] = await page.evaluate(() =>
    ['capitalTokenInfo', 'defaultTfaToken'].map((name) => localStorage.getItem(name) ?? '{}'),
  );
  const headers = {
    'content-type': 'application/json',
    authorization: `Bearer ${JSON.parse(login ?? '').token}`,
    'tfa-token': secondFactor ?? '',
  };
  const ask = async <Answer>(path: string, body: object) => {
    const answer = await fetch(`${app.serverUrl}/api/qel-trs-manager/${path}`, {
      method: 'POST',
      headers,
      body: JSON.stringify(body),
    });
    assert.ok(answer.ok, `${path}: ${answer.status}`);
    // An answer without valid JSON counts as null, so a request whose result nobody reads doesn't
    // fail for that.
    return (await answer.json().catch(() => null)) as Answer;
  };
  const accounts = await ask<{ accountId: string; currency: string; partyId: string }[]>(
    'qelTrsManager/v1/omsgateway/fund/list',
    {},
  );
  const account = accounts.find(({ currency }) => currency === 'CNY');
  assert.ok(account);
  // Each answer supplies the ids for the next request: the yuan account gives the party, the party
  // its bank accounts, and the deposit names all three.
  const [card] = await ask<{ bankAccountId: string }[]>('reference-data/bank-account/list', { id: account.partyId });
  await ask('deposit-record/add', {
    partyId: account.partyId,
    capitalAccountId: account.accountId,
    bankAccountId: card?.bankAccountId,
    paymentAmount,
    paymentDirection: 'IN',
  });
}
