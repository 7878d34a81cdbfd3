/*
 * Follows a customer from the watchlist to the page of an instrument, and checks its price, its
 * chart and the ways to the order page and to full screen. The chart sits in a frame, so the tests
 * judge it from outside: by the loading label, the selected tab, the quote block and the requests
 * sent.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest, picture } from './app';
import { openRoute, text, visible } from './person';

const app = appUnderTest();

const openTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).click();
/**
 * A chart counts as drawn once no loading label is visible; hidden labels don't hold the test up.
 */
const chartIsDrawn = (page: Page) => page.getByLabel('加载中').locator('visible=true').waitFor({ state: 'detached' });

test('a customer opens an instrument, follows price and chart, and takes it off the watchlist', async () => {
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  await openTab(page, '自选');
  await text(page, '砚池文创').click();
  await page.getByRole('heading', { name: '砚池文创' }).waitFor();
  await text(page, '卖盘').waitFor();
  await text(page, /^价格:\d+\.\d\d$/).waitFor();
  await chartIsDrawn(page);
  await picture(page, 'stock-time');

  await app.control('POST', 'price', { instrumentId: '609001.SH', price: 25.5 });
  // The page isn't reloaded, so the new price has to reach it while it is open. 25.5 is shown with
  // two decimals, as 25.50.
  await text(page, '25.50').first().waitFor();

  await openTab(page, '日K');
  await text(page, '不复权').waitFor();
  await chartIsDrawn(page);
  await button('K线设置').click();
  await page.getByText('前复权').click();
  await button('关闭弹窗').click();
  // The dialog holds the words 前复权 as well, so it must be gone before they can prove that the
  // chart took the setting over.
  await page.getByRole('radio').first().waitFor({ state: 'detached' });
  await text(page, '前复权').waitFor();
  await picture(page, 'stock-day');

  await button('取消自选').click();
  await button('添加自选').waitFor();
  await button('返回上一页').click();
  const row = (name: string) => page.getByRole('button').filter({ hasText: name });
  // Waiting for a row that stays shows that the list has loaded; an empty list would also lack the
  // removed row.
  await row('砺芯微电').waitFor();
  await row('砚池文创').waitFor({ state: 'detached' });
});

test('the chart keeps its tab while the order page is open, and opens another instrument afterwards', async () => {
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  await openTab(page, '自选');
  await text(page, '砺芯微电').click();
  await openTab(page, '周K');
  await text(page, '不复权').waitFor();
  await button('全屏图表').click();
  await button('退出全屏').click();
  await button('买入').click();
  await page.getByLabel('价格', { exact: true }).waitFor();
  await button('返回上一页').click();
  assert.equal(await page.getByRole('tab', { name: '周K' }).getAttribute('aria-selected'), 'true');

  await button('卖出').click();
  await openRoute(page, 'Main', { screen: 'Optional', params: {} });
  // Emptied just before the next instrument is opened, so that the log holds only what follows
  // from opening it.
  await app.control('DELETE', 'requests');
  await text(page, '维屿地产').click();
  await page.getByRole('heading', { name: '维屿地产' }).waitFor();
  // This instrument is quoted with three decimals, unlike the two expected in the first test.
  await text(page, /^价格:\d+\.\d{3}$/).waitFor();
  const requests = await app.control<{ path: string; body: { symbols?: string } }[]>('GET', 'requests');
  const charts = requests.filter(({ path }) => path.includes('/candlestickChart/'));
  // The set folds repeated requests into one entry. A request for the former instrument would add
  // a second entry, and no chart request at all would leave the list empty, so both cases fail.
  assert.deepEqual([...new Set(charts.map(({ body }) => body.symbols))], ['39002.HK']);
});

test('the quote block shows the candle under the crosshair, and the chart can be opened in full screen', async () => {
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  await openTab(page, '自选');
  await text(page, '维屿地产').click();
  await openTab(page, '日K');
  await chartIsDrawn(page);
  const chart = page.locator('iframe[title="走势图"]').locator('visible=true');
  const before = await chart.boundingBox();
  await chart.hover({ position: { x: 150, y: 80 } });
  // The label tells what the block shows: 开盘 belongs to the candle under the crosshair, 今开 to the
  // live price.
  await text(page, '开盘').waitFor();
  assert.deepEqual(await chart.boundingBox(), before, 'the chart moved away under the finger');
  await chart.hover({ position: { x: 150, y: 255 } }); // below the plot, as leaving the frame sends it no event
  await text(page, '今开').waitFor();

  await button('全屏图表').click();
  await text(page, '跌停').waitFor();
  await openTab(page, '周K');
  await chartIsDrawn(page);
  await picture(page, 'stock-full-screen');
  // Puts the crosshair on a candle again, so that leaving full screen has something to clear.
  await chart.hover({ position: { x: 150, y: 80 } });
  await button('退出全屏').click();
  await page.getByRole('heading', { name: '维屿地产' }).waitFor();
  await chartIsDrawn(page);
  await text(page, '今开').waitFor(); // the live price again, not the candle's
  const week = page.getByRole('tab', { name: '周K' }).locator('visible=true');
  assert.equal(await week.getAttribute('aria-selected'), 'true');
});
