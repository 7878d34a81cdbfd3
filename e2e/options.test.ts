/*
 * Tests the option pages that come before an order: asking for quotes, the lists of the day on a
 * small screen, and the filter of the position list. Every test opens a page of its own with a
 * trade account. Where timing matters, a rule delays one response, so that the test can look at
 * the page before it arrives or make another choice first.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest, picture } from './app';
import { openRoute, openTradeAccounts, visible } from './person';

const app = appUnderTest({ alwaysOpen: true });

async function openOptions() {
  const page = await app.open({ tradeAccount: 'trs800101' });
  await openTradeAccounts(page);
  await page.getByText('期权', { exact: true }).click();
  return page;
}

/**
 * Picks the underlying by its exact code and returns once the enquiry button is back, so that the
 * next search starts from the form.
 */
async function search(page: Page, code: string) {
  await visible(page).button('点击选择标的名称/代码').click();
  await page.getByPlaceholder('搜索股票代码/名称').fill(code);
  await page.getByText(code, { exact: true }).locator('visible=true').first().click();
  await visible(page).button('发起询价').waitFor();
}

test('quotes for several underlyings arrive without a refresh, and each opens its order form', async () => {
  const page = await openOptions();
  const tag = (name: string) => page.getByRole('checkbox', { name, exact: true });
  await app.control('POST', 'rules', {
    path: '/api/qel-option-config/protect/v2/strategies/strategy-details',
    delayMs: 1000,
  });
  await page.getByText('快捷询价', { exact: true }).click();
  // The position is taken while the strategies are still delayed. The count of zero below confirms
  // that, as otherwise the two boxes would both come from the finished layout.
  const place = await tag('1M').boundingBox();
  assert.equal(await tag('100C').count(), 0);
  await tag('100C').waitFor();
  assert.deepEqual(await tag('1M').boundingBox(), place); // a tap must not land on what has just loaded

  for (const code of ['609001', '609002']) await search(page, code);
  for (const choice of ['100C', '105C', '1M']) await tag(choice).click();
  await page.getByRole('radio', { name: '200万' }).click();
  await picture(page, 'option-enquiry');

  const path = '/api/qel-trading-service/v2/enquiry-order/createEnquiryOrder';
  // The refusal applies to one request, so the second press with the same choices goes through.
  await app.control('POST', 'rules', { path, times: 1, body: { error: '当前不在询价时间' } });
  await visible(page).button('发起询价').click();
  await page.getByText('当前不在询价时间').waitFor();
  await visible(page).button('发起询价').click();

  const unanswered = page.getByText('未报价', { exact: true }).locator('visible=true');
  await unanswered.first().waitFor();
  // The locator is looked up anew each time, so this ends only when no visible row is unanswered,
  // not when the first one gets its quote.
  await unanswered.first().waitFor({ state: 'detached' });
  await page.getByText('询价规模: 200万 CNY').first().waitFor();
  await picture(page, 'option-quotes');
  await visible(page).button('下单').first().click();
  await page.getByText(/^(期权下单|询价下单)$/).waitFor();
});

test('on a narrow phone, the enquiries and orders of the day show all their columns', async () => {
  const page = await app.open({ tradeAccount: 'trs800101', viewport: { width: 360, height: 800 } });
  await openTradeAccounts(page);
  await page.getByText('期权', { exact: true }).click();
  for (const [tab, chip, lastHeading] of [
    ['当日询价', '已报价', '操作'],
    ['当日下单', undefined, '状态'],
  ] as const) {
    await page.getByText(tab, { exact: true }).click();
    if (chip) await page.getByText(chip, { exact: true }).click();
    // A heading at x = 300 with a width of 48 ends at 348 and fits, while one at 330 would end at
    // 378 and fail. A hidden heading has no box and fails, too.
    const box = await page.getByText(lastHeading, { exact: true }).locator('visible=true').boundingBox();
    assert.ok(box && box.x + box.width <= 360, `"${lastHeading}" lies beside the page`);
  }
});

test('a list of positions shows the latest choice, even if an earlier response comes later', async () => {
  const page = await app.open({ tradeAccount: 'trs800101' });
  await page.getByRole('tab', { name: '我的' }).waitFor();
  await openRoute(page, 'OptionOutstandingListScreen');
  const closed = page.getByText('栖禾食品').locator('visible=true');
  const live = page.getByText('砚池文创').locator('visible=true');
  // The first list has to be there before the filter is changed.
  await live.waitFor();
  const choose = async (state: string) => {
    await page.getByRole('button', { name: /^持仓状态/ }).click();
    await page.getByRole('radio', { name: state, exact: true }).click();
  };
  const path = '/api/qel-zun-gateway/gateway/zun-proxy/reference-data-service/calendar/list-all-calendars-details';
  // The choice of positions that expire soon needs the calendar. Its delay of 1.5 seconds lets the
  // next choice be made and answered before it.
  await app.control('POST', 'rules', { path, times: 1, delayMs: 1500 });
  const late = page.waitForResponse((response) => response.url().endsWith('list-all-calendars-details'));
  await choose('近期到期');
  await choose('了结');
  await closed.waitFor();
  // Only after the late response can the check tell whether it replaced the newer list.
  await late;
  await page.getByText('砺芯微电').locator('visible=true').waitFor({ state: 'detached' }); // due today
  assert.ok(await closed.isVisible());

  // Without the delay the same choice does show its position, so its absence above came from the
  // order of responses and not from a filter that finds nothing.
  await choose('近期到期');
  await page.getByText('砺芯微电').locator('visible=true').waitFor();
  await closed.waitFor({ state: 'detached' });
  assert.equal(await live.count(), 0);
});
