/*
 * Follows an instrument through watchlist, search and market tab while prices move and requests
 * fail. The market is kept closed, so a price on screen changes only because a test has moved it,
 * and the test can wait for that exact number. Rows are recognised by their accessible name and
 * read in the order of the page, which is how sorting is checked. Failures come from rules on
 * single paths and must lead to a retry or a message, not to an empty list.
 */
import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest, picture } from './app';
import { visible } from './person';
import { until } from './until';

const BASE_INFO = '/api/qel-trs-manager/qelTrsManager/v1/baseInfo';
/**
 * A day without trading, which together with alwaysOpen: false keeps the prices still.
 */
const SATURDAY = '2025-03-15T12:00:00+08:00';

const app = appUnderTest();
beforeEach(async () => {
  await app.control('POST', 'reset', {});
  // prices only move when a test moves them
  await app.control('POST', 'settings', { alwaysOpen: false });
  await app.control('POST', 'clock', { now: SATURDAY });
});

const move = (instrumentId: string, price: number) => app.control('POST', 'price', { instrumentId, price });

/** A listed instrument, whose texts are name, market, code, price and change. */
const rows = (page: Page) =>
  page.getByRole('button', { name: /(SH|SZ|HK|US)\s*\w+.*[%牌市-]$/s }).locator('visible=true');
const row = (page: Page, name: string) => rows(page).filter({ hasText: name });
/**
 * The first line of a row's text is the name, so this gives the names from top to bottom.
 */
const names = async (page: Page) => (await rows(page).allInnerTexts()).map((text) => text.split('\n')[0]);

test('the watchlist shows the latest prices, even those that changed while it was hidden', async () => {
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  await row(page, '砚池文创').waitFor();
  // Kept for the end of the test, where the list has to be back in this order.
  const ownOrder = await names(page);

  await move('609001.SH', 25);
  await row(page, '砚池文创').getByText('25.00').waitFor();
  await button('价格，排序').click();
  await button('价格，升序').waitFor();
  await row(page, '砚池文创').getByText('25.00').waitFor(); // not the price from when the list was loaded
  const sorted = await names(page);
  // The fourth and fifth rows are close in price. The moves below set them to 112 and 108, which
  // must swap them in ascending order without another click.
  assert.deepEqual(sorted.slice(3, 5), ['砺芯微电', '朔岭转债']);
  await move('008003.SZ', 112);
  await move('123401.SH', 108);
  await row(page, '朔岭转债').getByText('108.000').waitFor();
  assert.deepEqual((await names(page)).slice(3, 5), ['朔岭转债', '砺芯微电']);
  await picture(page, 'watchlist-sorted');

  await page.getByRole('tab', { name: '我的' }).click();
  // The watchlist is hidden now, so it has to learn of this price when it is shown again.
  await move('609001.SH', 24);
  await page.getByRole('tab', { name: '自选' }).click();
  await row(page, '砚池文创').getByText('24.00').waitFor();
  // Leaving the tab has also dropped the sort by price.
  assert.deepEqual(await names(page), ownOrder);
  await page.getByRole('tab', { name: '港股' }).click();
  await row(page, '砚池文创').waitFor({ state: 'hidden' });
});

test('a watchlist that failed to load offers a retry instead of looking empty', async () => {
  // Only the first load fails, so one press of the retry button is enough.
  await app.control('POST', 'rules', { path: `${BASE_INFO}/getCustomerInstrumentSimpleInfo`, status: 500, times: 1 });
  const page = await app.open({ loggedIn: true });
  await visible(page).button('重新加载').click();
  await row(page, '砚池文创').waitFor();
});

test('an instrument is found by its name, starred, and there after the next search', async () => {
  const page = await app.open({ loggedIn: true });
  const { field, button } = visible(page);
  await button('添加自选').click();
  await field('搜索股票代码/名称').fill('鲸屿');
  const path = '/api/qel-trs-manager/qelTrsManager/v1/selected-instrument/save';
  // Each attempt to save fails until the rules are deleted. The button must still offer to add the
  // instrument after that, or the second click would find nothing.
  await app.control('POST', 'rules', { path, drop: true });
  await button('添加自选').click();
  await page.getByText('添加自选失败，请重试').waitFor();
  await app.control('DELETE', 'rules');
  await button('添加自选').click();
  await button('取消自选').waitFor();
  await page.getByText('008001').locator('visible=true').click();
  await page.getByText('买盘').waitFor();
  await page.goBack();
  await row(page, '鲸屿智能').waitFor();

  await button('搜索').click();
  await page.getByText('历史搜索记录').waitFor();
  await field('搜索股票代码/名称').fill('008');
  // Removing asks for confirmation, and the star goes only after 删除 is pressed in the dialog.
  await button('取消自选').first().click();
  await button('删除').click();
  // The second of the starred results disappears once fewer than two are left.
  await button('取消自选').nth(1).waitFor({ state: 'detached' });
  await button('删除').waitFor({ state: 'detached' }); // the dialog fades out
  await button('清空').click();
  // Typed without a click into the field, so clearing it must have kept or restored the focus.
  await page.keyboard.type('609');
  await page.getByText('霁澜软件').waitFor();
  await button('取消').click();
  await row(page, '鲸屿智能').waitFor({ state: 'detached' });
});

test('the search continues after a page that failed to load', async () => {
  const page = await app.open({ loggedIn: true });
  const { field, button } = visible(page);
  const path = `${BASE_INFO}/listInstrumentSimpleInfoPaged`;
  // The rules are used up one after the other: the first lets the first page through, practically
  // without delay, and the second then fails the next page.
  await app.control('POST', 'rules', { path, delayMs: 1, times: 1 });
  await app.control('POST', 'rules', { path, status: 500, times: 1 });
  await button('搜索').click();
  await field('搜索股票代码/名称').fill('0');
  await page.getByText('609010').waitFor();
  // The wheel acts on whatever lies under the mouse, so the mouse has to be over the list first.
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, 5000);
  await button('加载失败，点击重试').click();
  await button('加载失败，点击重试').waitFor({ state: 'detached' });
  await page.getByText('609013').locator('visible=true').waitFor({ state: 'attached' });
});

test('the market tab shows indexes and leaders of each market, and all instruments of a board', async () => {
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  await page.getByRole('tab', { name: '市场' }).click();
  await move('000001.SH', 3300);
  // The new value is part of the button's name, so the click itself waits until the index has
  // moved to 3300.
  await page.getByRole('button', { name: /上证指数\s*3300.00/ }).click();
  await page.getByText('分时').waitFor();
  await page.goBack();
  await page.getByRole('tab', { name: '港股' }).click();
  await page.getByRole('tab', { name: '创业板' }).click();
  await row(page, '极屿动漫').waitFor();
  await picture(page, 'market');

  await button('涨跌幅，降序').click();
  await button('涨跌幅，升序').waitFor();
  await page.getByRole('tab', { name: '沪深' }).click();
  await button('涨跌幅，降序').waitFor(); // the sort order is separate for each market
  await button('查看全部').click();
  await button('名称/代码，刷新').waitFor();
  await page.mouse.move(200, 500);
  // Scrolls on in steps, with a short pause after each for further rows, until the text at the end
  // of the list is visible.
  await until(
    'end of the list',
    () => page.getByText('没有更多内容了').isVisible(),
    async () => {
      await page.mouse.wheel(0, 2000);
      await page.waitForTimeout(100);
    },
  );
  // A delisted instrument shows 退市 in its row, and its page must still open.
  await row(page, '旧港纺织').getByText('退市').waitFor();
  await row(page, '旧港纺织').click();
  await page.getByText('买盘').waitFor();
  await page.goBack();
  await button('价格，排序').click();
  await button('价格，升序').waitFor();
  await move('309003.SZ', 4.9); // one of the cheapest, which are visible in this order
  await row(page, '霓川显示').getByText('4.90').waitFor();
  await page.goBack();
  await page.getByText('涨跌分布').first().waitFor();
  assert.deepEqual(app.errors, []);
});

test('a failed sort or refresh shows a toast, and the arrow shows the order of the rows', async () => {
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  await page.getByRole('tab', { name: '市场' }).click();
  await page.getByText('涨跌分布').first().waitFor();
  await rows(page).first().waitFor();
  const rule = { path: `${BASE_INFO}/listMarketQuotesByPaged`, drop: true };
  await app.control('POST', 'rules', rule);
  await button('价格，排序').click();
  await page.getByText('排序失败，请稍后重试').waitFor();
  // The sort by price never took place, so the arrow must be back at the order in which the rows
  // still stand.
  await button('涨跌幅，降序').waitFor();
  // The full list has to load normally first; the same rule is then put back so that only its
  // refresh fails.
  await app.control('DELETE', 'rules');
  await button('查看全部').click();
  await rows(page).first().waitFor();
  await app.control('POST', 'rules', rule);
  await button('名称/代码，刷新').click();
  await page.getByText('刷新失败，请稍后重试').waitFor();
  // The rows loaded before the failed refresh must remain on screen.
  await rows(page).first().waitFor();
});
