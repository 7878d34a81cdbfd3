/*
 * Takes stock orders from the watchlist through the confirmation dialog and the trade password to
 * the order panel and the log, including refusals, lost answers and accounts that stop working
 * midway. openOrder, type and confirm lead a page to a sent order, sentOrders reads what reached
 * the server, and lead moves an order to its next status. The tests that send or try to send
 * orders each use a quantity of their own, as that is how both the sent requests and the rows on
 * the page are found.
 */
import assert from 'node:assert/strict';
import { afterEach, test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest, picture } from './app';
import { enterTradePassword, logIn, openRoute, openTradeAccounts, sentTo, text, visible } from './person';

const ACCOUNT = { loginName: 'trs800101', partyCode: 'TRS800101', password: 'Trade1234' };
const GATEWAY = '/api/qel-trs-manager/qelTrsManager/v1/omsgateway/order';

/**
 * With manual fills, an order stays as reported until a test moves it on, so each status can be
 * waited for.
 */
const app = appUnderTest({ fills: 'manual', alwaysOpen: true });
// Rules without a times limit, such as a dropped or delayed response, would otherwise reach into
// the next test.
afterEach(() => app.control('DELETE', 'rules'));

/** From the watchlist over the stock page to the order form. */
async function openOrder(page: Page) {
  await page.getByRole('tab', { name: '自选' }).click();
  await page.getByRole('button', { name: /^砚池文创 SH 609001/ }).click();
  await visible(page).button('买入').click();
}

/**
 * Selects the present content first, so that the value replaces it. The quantity may start at 100,
 * and 2200 must not be added to that.
 */
async function type(page: Page, field: string, value: string) {
  await page.getByRole('textbox', { name: field, exact: true }).locator('visible=true').click();
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.type(value);
}

const confirm = async (page: Page) => {
  await text(page, ACCOUNT.loginName).waitFor(); // the dialog names the account
  await enterTradePassword(page);
};

/**
 * Counts requests, including those the server refused. The quantity is given without a separator
 * here: Number('2,300') is NaN and would match nothing.
 */
const sentOrders = async (quantity: string) =>
  (await sentTo(app, `${GATEWAY}/placeOrder`)).filter((order) => order.quantity === Number(quantity));

/** Today's order with this quantity, in the panel of the order screen. */
const rowOf = (page: Page, quantity: string) =>
  page.locator('[aria-expanded]:visible').filter({ has: page.getByText(quantity, { exact: true }) });

/**
 * Takes the quantity as the row shows it, such as "2,200", and removes the comma to compare it
 * with 2200. The order was placed through the page, so its id has to be looked up in the list.
 * Returns when the row shows the new status.
 */
async function lead(page: Page, quantity: string, status: string, shown: string) {
  const body = { partyCodes: [ACCOUNT.partyCode], fetchCurrentOrder: true };
  const orders = await page.evaluate(
    async ([url, request]) => {
      // The request is made inside the page, because the login token is in its local storage.
      const { token } = JSON.parse(localStorage.getItem('capitalTokenInfo') ?? '{}');
      const headers = { authorization: `Bearer ${token}`, 'content-type': 'application/json' };
      return (await fetch(url, { method: 'POST', headers, body: request })).json();
    },
    [`${app.serverUrl}${GATEWAY}/list`, JSON.stringify(body)] as const,
  );
  // Takes the first match, so the quantity must not occur twice in the list.
  const order = orders.find((one: { quantity: number }) => one.quantity === Number(quantity.replace(',', '')));
  await app.control('POST', 'orders', { orderId: order.orderId, status });
  await rowOf(page, quantity).getByText(shown, { exact: true }).waitFor();
}

test('a customer logs in, buys with the trade password, cancels the rest and finds the order in the log', async () => {
  const page = await app.open();
  const { field, button } = visible(page);
  await logIn(app, page);
  await page.getByRole('tab', { name: '自选' }).waitFor();
  await openOrder(page);
  // A fresh login has no trade account yet. Logging in to one ends at the watchlist, so the order
  // form is opened a second time below.
  await button('没有适用的交易账户，点击创建或登录').click();
  await button('登录已有交易账号').click();
  await field('请输入交易账户密码').fill(ACCOUNT.password);
  await button('登录').click();
  await page.getByRole('tab', { name: '自选' }).waitFor();

  await openOrder(page);
  await type(page, '数量', '2200');
  await button('下单').click();
  await text(page, '订单详情').waitFor();
  await picture(page, 'order-confirmation');
  await button('确认').click();
  await confirm(page);
  await text(page, '下单成功').waitFor();

  await page.getByRole('tab', { name: /当前委托/ }).click();
  await rowOf(page, '2,200').getByText('已报', { exact: true }).waitFor();
  await lead(page, '2,200', 'PartiallyFilled', '部成');
  await rowOf(page, '2,200').click();
  await button('撤单').click();
  // A part has traded, so the status is "partly cancelled", not "cancelled".
  await rowOf(page, '2,200').getByText('部撤', { exact: true }).waitFor();
  await picture(page, 'order-cancelled');

  await button('返回上一页').click();
  await button('返回上一页').click();
  await openTradeAccounts(page);
  await text(page, '交易记录').click();
  // The log writes quantities with decimals, and the match is exact, so "2,200" would find no row
  // here.
  await rowOf(page, '2,200.00').getByText('部撤', { exact: true }).waitFor();
});

test('a double tap sends one order, and a refused one says why and can be sent again', async () => {
  const page = await app.open({ tradeAccount: ACCOUNT.loginName });
  const { button } = visible(page);
  await openOrder(page);
  await type(page, '数量', '2300');
  await app.control('POST', 'rules', {
    path: `${GATEWAY}/placeOrder`,
    times: 1,
    status: 400,
    body: { message: '风控限制' },
  });
  await button('下单').dblclick();
  await button('确认').dblclick();
  await confirm(page);
  await text(page, '风控限制').waitFor();
  // The refused request counts as well: two taps on both buttons made one request.
  assert.equal((await sentOrders('2300')).length, 1);

  // The delay keeps the order under way during the second tap of the double click.
  await app.control('POST', 'rules', { path: `${GATEWAY}/placeOrder`, delayMs: 1000 });
  await button('下单').click();
  await button('确认').dblclick(); // the trade password is still valid
  await text(page, '下单成功').waitFor();
  // One refused order and one accepted, with none from the extra taps.
  assert.equal((await sentOrders('2300')).length, 2);
});

test('while an order that was left is still under way, its form sends no second one', async () => {
  const page = await app.open({ tradeAccount: ACCOUNT.loginName });
  const { button } = visible(page);
  await openOrder(page);
  await type(page, '数量', '2600');
  // This first order makes the trade password valid, so the next one goes on without asking for
  // it.
  await button('下单').click();
  await button('确认').click();
  await confirm(page);
  await text(page, '下单成功').waitFor();

  const path = '/api/qel-auth-service/qelauth/v1/payPassword/checkTfaValid';
  // Holds the next order at the password check for 4 seconds, before it is sent. That leaves time
  // to go back and open the form again.
  await app.control('POST', 'rules', { path, delayMs: 4000 });
  await button('下单').click();
  await button('确认').click();
  await button('返回上一页').click();
  await button('买入').click();
  const notice = button('上一笔提交中...');
  await notice.waitFor();
  assert.ok(await notice.isDisabled());
  await picture(page, 'order-under-way');
  await notice.waitFor({ state: 'detached' });
  assert.ok(await button('下单').isEnabled());
  // The first order and the one that was left. Leaving the form didn't stop that one, and the new
  // form added none.
  assert.equal((await sentOrders('2600')).length, 2);
});

test('an order whose account goes into settlement is not sent, and the form starts anew with another account', async () => {
  const page = await app.open({ tradeAccount: [ACCOUNT.loginName, 'trs800102'] });
  const { button } = visible(page);
  await openOrder(page);
  await type(page, '数量', '5000');
  await button('下单').click();
  await text(page, '订单详情').waitFor();
  // The account changes after the dialog has opened, so the check made for the form is outdated
  // when the customer confirms.
  await app.control('POST', 'accounts', { partyCode: ACCOUNT.partyCode, status: 'SETTLING' });
  // Gives the new status time to reach the page before the press.
  await page.waitForTimeout(500);
  await button('确认').click();
  await text(page, '交易账户暂不可用，本次操作未提交').waitFor();
  await text(page, /^原账户暂不可用，已切换为.*，价格和数量已重置$/).waitFor();
  assert.deepEqual(await sentOrders('5000'), []);
  assert.equal(await page.getByRole('textbox', { name: '数量', exact: true }).inputValue(), '100');
  await picture(page, 'order-account-replaced');
  // The cleanup after each test deletes rules only, so the account is put back here for the tests
  // that follow.
  await app.control('POST', 'accounts', { partyCode: ACCOUNT.partyCode, status: 'NORMAL' });
});

test('an order starts with the present price, not with one from an earlier visit', async () => {
  const page = await app.open({ tradeAccount: ACCOUNT.loginName });
  await page.getByRole('tab', { name: '我的' }).waitFor();
  // The prices are 10 apart and the tolerance is 3, so a form that still showed 100 on the second
  // visit would fail.
  for (const price of [100, 110]) {
    await app.control('POST', 'price', { instrumentId: '008003.SZ', price });
    await openRoute(page, 'BuyOrSellScreen', { record: { instrumentId: '008003.SZ' } });
    const field = page.getByRole('textbox', { name: '价格', exact: true }).locator('visible=true');
    const isNear = (text: string) => Math.abs(Number(text) - price) < 3;
    // The loop has no body: reading the field in its condition is the wait, for up to 15 seconds.
    // An empty field counts as 0 and isn't near either price.
    for (const end = Date.now() + 15_000; !isNear(await field.inputValue()) && Date.now() < end; );
    assert.ok(isNear(await field.inputValue()), `${price}: ${await field.inputValue()}`);
    await visible(page).button('返回上一页').click();
  }
});

test('after an order without a response, the customer is asked to check whether it was placed', async () => {
  const page = await app.open({ tradeAccount: ACCOUNT.loginName });
  const { button } = visible(page);
  await openOrder(page);
  await type(page, '数量', '2400');
  // There is no times limit, so a repeated try by the browser gets no answer either.
  await app.control('POST', 'rules', { path: `${GATEWAY}/placeOrder`, drop: true });
  await button('下单').click();
  await button('确认').click();
  await confirm(page);
  await text(page, '未收到下单结果，请先在当前委托中核对').waitFor();
  await picture(page, 'order-unknown');
  await button('我知道了').click();
  await button('下单').waitFor();
});

test('an order whose account is logged out before the trade password is given goes nowhere', async () => {
  const logOut = () => app.control('POST', 'tokens', { action: 'revoke', partyCode: ACCOUNT.partyCode });
  // The login is revoked once before the customer confirms and once while the password is being
  // asked for. Both ways must end with the same message and no request.
  for (const isAsked of [false, true]) {
    const page = await app.open({ tradeAccount: ACCOUNT.loginName });
    const { button } = visible(page);
    await openOrder(page);
    await type(page, '数量', '2500');
    await button('下单').click();
    await text(page, '订单详情').waitFor();
    if (!isAsked) await logOut();
    await button('确认').click();
    if (isAsked) {
      await text(page, '解锁交易').waitFor();
      await logOut();
      await enterTradePassword(page);
    }
    await text(page, '订单未提交：登录已过期，请重新登录').waitFor();
    await button('登录已有交易账号').waitFor();
    // The password dialog must not stay open over the request to log in.
    assert.equal(await text(page, '解锁交易').count(), 0);
    assert.deepEqual(await sentOrders('2500'), []);
  }
});
