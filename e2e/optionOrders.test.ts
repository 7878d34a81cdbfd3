import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { picture, type RunningApp, startApp } from './app';
import { openRoute, visible } from './person';

const ORDERS = '/api/qel-trs-manager/option-order';
const CLOSABLE = '/api/qel-common-service/qelcommondata/v1/trade/unwindTrade-notional';

let app: RunningApp;
before(async () => {
  app = await startApp(process.env.WEB_BUILD);
  await app.control('POST', 'settings', { alwaysOpen: true, approval: 'manual' });
});
after(async () => {
  await app.stop();
  assert.deepEqual(app.errors, []);
});

/** The back office agrees to everything that waits for it. */
async function approveAll() {
  for (const { id } of await app.control<{ id: string }[]>('GET', 'approvals')) {
    await app.control('POST', 'approvals', { id, action: 'approve' });
  }
}

async function openList(name: string) {
  const page = await app.open({ tradeAccount: 'trs800101' });
  await page.getByRole('tab', { name: '我的' }).waitFor();
  await openRoute(page, name);
  return page;
}

const shown = (page: Page, text: string) => page.getByText(text, { exact: true }).locator('visible=true').first();
const enterPassword = (page: Page) => page.getByTestId('trade.password.input.hidden').fill('123456');

test('an order on a quote is placed at the premium shown, changed and cancelled', async () => {
  const page = await openList('OptionEnquiryListScreen');
  const { button, field } = visible(page);
  await button('下单').first().click();
  await shown(page, '最大可买').waitFor();
  await page.getByTestId('option.open.field.notional').fill('60');
  await page.getByRole('radio', { name: '限价' }).click();
  await field('请输入限制价格').fill('68.5');
  await picture(page, 'option-order');

  await app.control('POST', 'quotes', { quoteId: 'QT000001', premium: 6.5 });
  await button('下单').click();
  await enterPassword(page);
  await shown(page, '报价已更新，请重新确认').waitFor();
  await shown(page, '6.5%').waitFor();
  await shown(page, '39,000.00元 CNY').waitFor();
  await button('下单').click(); // the password still counts
  await shown(page, '订单提交成功').waitFor();
  await shown(page, '全部询价').waitFor();
  const sent = await app.control<{ path: string; body: { premium: number } }[]>('GET', 'requests');
  assert.equal(sent.findLast(({ path }) => path === ORDERS)?.body.premium, 6.5);

  await openRoute(page, 'OptionPlaceOrderListScreen');
  await button('详情').first().click();
  await button('修改').click();
  await shown(page, '260.00万 CNY').waitFor(); // what was quoted and what the order itself takes
  await page.getByTestId('option.open.modify.field.notional').fill('80');
  await button('确认修改').click();
  await shown(page, '修改成功，请等待审核').waitFor();
  await shown(page, '下单规模: 60万 CNY').waitFor();
  await approveAll();
  await shown(page, '下单规模: 80万 CNY').waitFor();

  await button('详情').first().click();
  await button('撤单').click();
  await button('确认撤单').click();
  await shown(page, '已撤单').waitFor();
});

test('a change that the broker wants is seen before it is approved', async () => {
  const page = await openList('OptionPlaceOrderListScreen');
  const { button } = visible(page);
  const path = '/api/qel-order-service/v2/broker-orders/getModifyInfos/BO0002';
  await app.control('POST', 'rules', { path, times: 1, status: 500, body: {} });
  await button('审核').click();
  await button('重新加载').waitFor();
  assert.ok(await button('通过').isDisabled());
  await button('重新加载').click();
  await shown(page, '68.5').waitFor();
  await picture(page, 'option-audit');
  await button('通过').click();
  await shown(page, '操作成功').waitFor();
  await shown(page, '下单规模: 120万 CNY').waitFor();
});

test('a position of an odd size is closed in two steps, and an order without an answer is not taken for refused', async () => {
  const page = await openList('OptionOutstandingListScreen');
  const { button } = visible(page);
  const position = shown(page, '曜棠光电');
  const open = async (closable: string) => {
    await button('平仓').click();
    await shown(page, closable).waitFor();
    await page.getByRole('radio', { name: '市价' }).click();
  };
  const close = async (size: string) => {
    await page.getByTestId('option.close.field.notional').fill(size);
    await button('平仓').click();
  };
  await position.click();
  await open('123.4567万元');
  await close('100');
  await shown(page, '平仓后剩余名义本金不足50万，无法下单').waitFor();
  await app.control('POST', 'rules', { path: CLOSABLE, body: { data: 1_200_000 } });
  await app.control('POST', 'rules', { path: ORDERS, drop: true }); // a browser repeats a request by itself
  await close('60');
  await enterPassword(page);
  await shown(page, '未收到下单结果，请先在当日下单中核对').waitFor();
  await shown(page, '120.00万元').waitFor(); // it may have been taken: the form asks anew what is left
  await button('我知道了').click();
  await app.control('DELETE', 'rules');
  await close('60');
  await shown(page, '平仓订单提交成功').waitFor();

  await shown(page, '持仓列表').waitFor();
  await open('63.4567万元');
  await close('63.4567');
  await shown(page, '平仓订单提交成功').waitFor();
  await approveAll();
  await page.getByRole('button', { name: /^持仓状态/ }).click();
  await page.getByRole('radio', { name: '存续', exact: true }).click();
  await position.waitFor({ state: 'detached' });
  await shown(page, '砚池文创').waitFor();
});
