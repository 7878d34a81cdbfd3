/*
 * Tests the lists that show orders and positions after they have been placed: the panel of the
 * day, the order log with its filter, and the position list. Orders are mostly made and moved on
 * directly at the server with buy and lead, and the page is then expected to follow without a
 * reload. Rows are found by quantity, so most tests use numbers that tell their orders apart. The
 * panel writes "3,200" where the log writes "3,200.00".
 */
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest, picture } from './app';
import { openRoute, openTradeAccounts, visible } from './person';
import { until } from './until';

const INSTRUMENT = { instrumentId: '609001.SH', instrumentName: '砚池文创' };

const app = appUnderTest({ fills: 'manual', alwaysOpen: true });

/**
 * Skips the order form and the trade password. The returned id is what lead needs to change the
 * status.
 */
const buy = async (quantity: number) => {
  const order = { ...INSTRUMENT, partyCode: 'TRS800101', side: 'Buy', orderType: 'Limit', price: 23.5, quantity };
  return (await app.control<{ orderId: string }>('POST', 'placements', order)).orderId;
};
/**
 * Doesn't wait for the page, so a caller that needs the new status on screen follows it with
 * shows.
 */
const lead = (orderId: string, status: string) => app.control('POST', 'orders', { orderId, status });

/** The row of the order with this quantity. */
const rowOf = (page: Page, quantity: string) =>
  page.locator('[aria-expanded]:visible').filter({ has: page.getByText(quantity, { exact: true }) });
const shows = (page: Page, quantity: string, status: string) =>
  rowOf(page, quantity).getByText(status, { exact: true }).waitFor();
/**
 * The row has to be opened first, because the cancel button belongs to the opened row.
 */
const cancel = async (page: Page, quantity: string) => {
  await rowOf(page, quantity).click();
  await visible(page).button('撤单').click();
};

/** In the filter of the order log. */
const chooseStatus = async (page: Page, status: string) => {
  await page.getByRole('button', { name: /^订单状态/ }).click();
  await page.getByRole('radio', { name: status, exact: true }).click();
};

/** The order screen with today's orders. */
async function openOrders() {
  const page = await app.open({ tradeAccount: 'trs800101' });
  await page.getByRole('tab', { name: '我的' }).waitFor();
  await openRoute(page, 'BuyOrSellScreen', { record: INSTRUMENT });
  await page.getByRole('tab', { name: /当前委托/ }).click();
  return page;
}

test('orders are followed, cancelled after a part has traded, and found again', async () => {
  const page = await openOrders();
  const filled = await buy(3200);
  await shows(page, '3,200', '已报');
  await lead(filled, 'PartiallyFilled');
  await shows(page, '3,200', '部成');
  await lead(filled, 'Filled');
  await shows(page, '3,200', '已成');

  // Cancelling after a partial fill must end as "partly cancelled", which is a status of its own.
  await lead(await buy(2600), 'PartiallyFilled');
  await shows(page, '2,600', '部成');
  await cancel(page, '2,600');
  await shows(page, '2,600', '部撤');
  await page.getByRole('tab', { name: /已撤单/ }).click();
  await rowOf(page, '3,200').waitFor({ state: 'detached' });
  await picture(page, 'orders-today');

  await openRoute(page, 'TradeLogScreen');
  await shows(page, '3,200.00', '已成');
  await picture(page, 'order-log');
  const choose = (status: string) => chooseStatus(page, status);
  await choose('已撤'); // the filter also finds partially filled orders
  // Waiting for the other row to go first makes sure that the next check looks at the filtered
  // list and not at the one before.
  await rowOf(page, '3,200.00').waitFor({ state: 'detached' });
  await shows(page, '2,600.00', '部撤');
  await choose('已成');
  await rowOf(page, '2,600.00').waitFor({ state: 'detached' });
  await shows(page, '3,200.00', '已成');
  await choose('部撤');
  await rowOf(page, '3,200.00').waitFor({ state: 'detached' });
  await shows(page, '2,600.00', '部撤');
});

test('a failure while partly cancelled orders are searched for is not shown as "none"', async () => {
  const page = await app.open({ tradeAccount: 'trs800101' });
  await page.getByRole('tab', { name: '我的' }).waitFor();
  await openRoute(page, 'TradeLogScreen');
  // Answers in place of the server: the first request gets 30 filled orders of 60, and later ones
  // fail. None of those loaded is partly cancelled, but the other 30 are unknown.
  await page.route('**/order/listPaged', (route) => {
    const isFirst = route.request().postDataJSON()?.pageSize === 1000; // the server only sends 30 at once
    const orders = Array.from({ length: 30 }, (_, orderId) => ({ ...INSTRUMENT, orderId, orderStatus: 'Filled' }));
    return route.fulfill({
      status: isFirst ? 200 : 503,
      headers: { 'access-control-allow-origin': '*' },
      json: isFirst ? { page: orders, totalCount: 60 } : {},
    });
  });
  await chooseStatus(page, '部撤');
  // The message speaks of the loaded records only, and the button to load more stays, so the
  // customer can try again.
  await page.getByText('已加载的记录中暂无符合条件的订单').waitFor();
  await page.getByText('加载更多').waitFor();
});

test("a cancellation without a response isn't shown as done", async () => {
  const page = await openOrders();
  await buy(4100);
  const path = '/api/qel-trs-manager/qelTrsManager/v1/omsgateway/order/cancelOrder';
  await app.control('POST', 'rules', { path, drop: true }); // for good, since a browser retries it
  await cancel(page, '4,100');
  await page.getByText('未收到撤单结果，请稍后核对').waitFor();
  // Without an answer the order keeps its status, and the row must not claim a cancellation.
  await shows(page, '4,100', '已报');
  await app.control('DELETE', 'rules');
  await visible(page).button('撤单').click(); // the row is still open
  // Nothing of this order has traded, so it ends as "cancelled", unlike the partly filled one in
  // the first test.
  await shows(page, '4,100', '已撤');
});

test('changes during a lost connection show after the reconnect', async () => {
  const page = await openOrders();
  const order = await buy(5300);
  await shows(page, '5,300', '已报');
  // The connection closes before the status changes, so the page has to catch up after the
  // reconnect to show it.
  await app.control('POST', 'sockets', { channel: 'fund', action: 'close' });
  await lead(order, 'Filled');
  await shows(page, '5,300', '已成');
});

test('every order of the day can be reached, and a refusal tells its reason', async () => {
  // The refused order is placed first and 40 newer ones follow, which puts it at the far end of a
  // list of 41.
  await lead(await buy(100), 'Rejected');
  for (let count = 0; count < 40; count++) await buy(100);
  const page = await openOrders();
  const reason = page.getByRole('button', { name: '已拒绝', exact: true }).locator('visible=true').first();
  // Scrolls to the last row loaded so far, again and again, until the refused order is in the
  // list. The last row is looked up anew each time, so it moves on as rows are added.
  await until(
    'refused order',
    () => reason.count(),
    () => rowOf(page, '100').last().scrollIntoViewIfNeeded(),
  );
  await reason.click();
  await page.getByText('风控拒绝').waitFor();
});

test('a position stays visible when the market above it is collapsed', async () => {
  // Ten filled orders, from 609001 to 609010, make the upper market long enough for its collapse
  // to shift what lies below.
  for (let code = 609001; code <= 609010; code++) {
    const order = {
      instrumentId: `${code}.SH`,
      partyCode: 'TRS800101',
      side: 'Buy',
      orderType: 'Market',
      quantity: 100,
    };
    const { orderId } = await app.control<{ orderId: string }>('POST', 'placements', order);
    await lead(orderId, 'Filled');
  }
  const page = await app.open({ tradeAccount: 'trs800101' });
  await openTradeAccounts(page);
  const held = page.getByText('9,000', { exact: true }).first();
  await page.getByText('沪深市值').click();
  // The collapse must have happened before the position is looked for, or the check would pass on
  // the old layout.
  await page.getByRole('button', { name: '沪深市值', expanded: false }).waitFor();
  await held.waitFor();
});
