/*
 * These tests run the app with its sockets refused, so changes have to reach the page by polling.
 * The first two change data through control requests instead of the page, then wait for the new
 * text with no navigation in between. The third one waits for an enquiry to receive its quote.
 */
import { test } from 'node:test';
import { appUnderTest, picture } from './app';
import { openAccounts, openRoute, openTradeAccounts, text, visible } from './person';

/** A network that blocks WebSockets. */
const app = appUnderTest({ alwaysOpen: true, fills: 'manual', refusesSockets: true });

const INSTRUMENT = { instrumentId: '609001.SH', instrumentName: '砚池文创' };

test('orders are updated by polling', async () => {
  // Places an order without touching the page and returns its id, which later control requests
  // need to change the status.
  const buy = async (quantity: number) => {
    const order = { ...INSTRUMENT, partyCode: 'TRS800101', side: 'Buy', orderType: 'Limit', price: 23.5, quantity };
    return (await app.control<{ orderId: string }>('POST', 'placements', order)).orderId;
  };
  const filled = await buy(3200);
  await buy(2600);
  const page = await app.open({ tradeAccount: 'trs800101' });
  await page.getByRole('tab', { name: '我的' }).waitFor();
  // Finds the visible row by its quantity, then waits for the exact status inside it. The orders
  // differ in quantity so that each can be told apart.
  const shows = (quantity: string, status: string) =>
    page
      .locator('[aria-expanded]:visible')
      .filter({ has: text(page, quantity) })
      .getByText(status, { exact: true })
      .waitFor();

  await openRoute(page, 'BuyOrSellScreen', { record: INSTRUMENT });
  await page.getByRole('tab', { name: /当前委托/ }).click();
  // Seeing the old status first proves that the page had it, so the next wait can pass only
  // through an update.
  await shows('3,200', '已报');
  await app.control('POST', 'orders', { orderId: filled, status: 'PartiallyFilled' });
  await shows('3,200', '部成');
  await text(page, '2,600').click();
  await visible(page).button('撤单').click();
  await shows('2,600', '已撤');
  await picture(page, 'no-channel-orders');

  // This screen writes quantities with two decimals, so the same order is now looked up as
  // 3,200.00.
  await openRoute(page, 'TradeLogScreen');
  await shows('3,200.00', '部成');
  await buy(4700);
  await shows('4,700.00', '已报');
  await text(page, '3,200.00').click();
  await visible(page).button('详情').click();
  await text(page, '部分成交').waitFor();
  // The details are already open when the status changes, so they have to update in place.
  await app.control('POST', 'orders', { orderId: filled, status: 'Filled' });
  await text(page, '已成交').waitFor();
});

test('the total assets are updated by polling', async () => {
  const page = await app.open({ loggedIn: true });
  await openAccounts(page);
  await visible(page).button('显示金额').click();
  await page.getByLabel('输入交易密码', { exact: true }).fill('123456');
  const total = page.getByTestId('assets.total');
  await total.filter({ hasText: /^[\d,]+\.\d\d$/ }).waitFor();
  await app.control('POST', 'balances', { partyCode: 'CAP1', currency: 'CNY', balance: 987_654_321 });
  await page.getByTestId('capital.CNY').getByText('987,654,321.00').first().waitFor();
  // Only the first group of digits is checked, and 980 to 999 will do. The new balance alone would
  // give 987, which leaves room for a somewhat different total.
  await total.filter({ hasText: /^98\d,|^99\d,/ }).waitFor();
  await picture(page, 'no-channel-assets');
});

test('a quote for an enquiry arrives by polling', async () => {
  const page = await app.open({ tradeAccount: 'trs800101' });
  await openTradeAccounts(page);
  await text(page, '期权').click();
  await text(page, '快捷询价').click();
  await visible(page).button('点击选择标的名称/代码').click();
  await page.getByPlaceholder('搜索股票代码/名称').fill('609001');
  await text(page, '609001').first().click();
  await page.getByRole('radio', { name: '200万' }).click();
  for (const choice of ['100C', '1M']) await page.getByRole('checkbox', { name: choice, exact: true }).click();
  await visible(page).button('发起询价').click();
  await text(page, '未报价').first().waitFor();
  // `detached` is also met by text that was never there, so the wait before this one is needed to
  // prove that the enquiry began without a quote.
  await text(page, '未报价').first().waitFor({ state: 'detached' });
  await picture(page, 'no-channel-quotes');
});
