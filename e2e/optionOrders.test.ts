/*
 * Follows option orders through the customer's screens: placing, changing, cancelling, closing a
 * position and leaving a form while its order is being sent. The app under test leaves approvals
 * to the tests, so a change or a closing order stays pending until approveAll, or the audit screen
 * in the second test, lets it through. Rules on the server delay, fail or drop chosen responses,
 * and sentTo tells what really arrived there. A rule without a times limit stays until it is
 * deleted, so the tests delete such rules before they go on normally.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { appUnderTest, picture } from './app';
import { enterTradePassword, leaveAndReturn, openRoute, read, sentTo, text, visible } from './person';

const ORDERS = '/api/qel-trs-manager/option-order';
const FUNDS = '/api/qel-trs-manager/option-capital/query';
const CLOSABLE = '/api/qel-common-service/qelcommondata/v1/trade/unwindTrade-notional';

const app = appUnderTest({ alwaysOpen: true, approval: 'manual' });

/** Approves all pending records. */
async function approveAll() {
  // The list is read once, so a record that turns up during the loop stays pending.
  for (const { id } of await app.control<{ id: string }[]>('GET', 'approvals')) {
    await app.control('POST', 'approvals', { id, action: 'approve' });
  }
}

/**
 * The tab bar shows that the app has started, and only then is the route opened.
 */
async function openList(name: string) {
  const page = await app.open({ tradeAccount: 'trs800101' });
  await page.getByRole('tab', { name: '我的' }).waitFor();
  await openRoute(page, name);
  return page;
}

test('an order on a quote is placed at the premium shown, changed and cancelled', async () => {
  const page = await openList('OptionEnquiryListScreen');
  const { button, field } = visible(page);
  // Only the first query gets no amount, so the retry below gets the server's real one.
  await app.control('POST', 'rules', { path: FUNDS, times: 1, body: { availablePurchasePower: null } });
  await button('下单').first().click();
  await button('加载失败，点击重试').dispatchEvent('click'); // at once: the page soon loads again by itself
  await text(page, '最大可买').first().waitFor();
  await page.getByTestId('option.open.field.notional').fill('60');
  await page.getByRole('radio', { name: '限价' }).click();
  await field('请输入限制价格').fill('68.5');
  await picture(page, 'option-order');
  await read(page);

  // after the return to the app, the buying power may be outdated: the press waits for it
  await app.control('POST', 'rules', { path: FUNDS, delayMs: 3000, body: { availablePurchasePower: 1 } });
  await leaveAndReturn(page);
  // Pressed while the delayed answer is still on its way. The refusal shows that the press waited
  // for the new amount of 1 and didn't use the earlier one.
  await button('下单').click();
  await text(page, '可用资金不足，无法下单').first().waitFor();
  await app.control('DELETE', 'rules');
  await app.control('POST', 'rules', { path: FUNDS, status: 503, body: {} });
  await leaveAndReturn(page);
  await button('下单').click();
  await text(page, '可用购买力获取失败，请稍后重试').first().waitFor();
  // The failed query leaves the last known amount on show, though the order is refused.
  await text(page, '1.00元 CNY').waitFor();
  await app.control('DELETE', 'rules');
  await button('下单').click();
  await page.getByTestId('trade.password.input.hidden').waitFor({ state: 'attached' });

  // The premium changes while the password is being asked for, so the customer must see the new
  // price before anything is sent.
  await app.control('POST', 'quotes', { quoteId: 'QT000001', premium: 6.5 });
  await enterTradePassword(page);
  await text(page, '报价已更新，请重新确认').first().waitFor();
  await text(page, '6.5%').first().waitFor();
  // The size of 60 is in units of 10,000: 600,000 at 6.5% makes 39,000.
  await text(page, '39,000.00元 CNY').first().waitFor();
  await read(page);
  await button('下单').click(); // the trade password is still valid
  await text(page, '订单提交成功').first().waitFor();
  await text(page, '全部询价').first().waitFor();
  // The last order received must carry the premium that the customer confirmed, not the one the
  // form opened with.
  assert.equal((await sentTo(app, ORDERS)).at(-1)?.premium, 6.5);

  await openRoute(page, 'OptionPlaceOrderListScreen');
  await button('详情').first().click();
  await button('修改').click();
  await text(page, '260.00万CNY').first().waitFor(); // the quoted size that is left, plus that of the order itself
  await page.getByTestId('option.open.modify.field.notional').fill('80');
  await button('确认修改').click();
  await text(page, '修改成功，请等待审核').first().waitFor();
  await text(page, '订单详情').waitFor();
  // Until the change is approved, the details keep the old size, and the button for a further
  // change is gone.
  await text(page, '60万').waitFor();
  await button('修改').waitFor({ state: 'detached' });
  await approveAll();
  await text(page, '80万').waitFor(); // the details are kept up to date, too

  await button('撤单').click();
  await button('确认撤单').click();
  await text(page, '已撤单').first().waitFor();
});

test('a change that the broker wants is seen before it is approved', async () => {
  const page = await openList('OptionPlaceOrderListScreen');
  const { button } = visible(page);
  const choose = async (state: string) => {
    await page.getByRole('button', { name: /^订单状态/ }).click();
    await page.getByRole('radio', { name: state, exact: true }).click();
  };
  const other = text(page, '取消待确认').first();
  // The row must be there first, or the wait for it to vanish would succeed on a list that hasn't
  // loaded.
  await other.waitFor();
  await choose('修改待确认'); // three of the server's states have this label
  await other.waitFor({ state: 'detached' });
  await button('审核').waitFor();
  await choose('所有状态');
  const path = '/api/qel-order-service/v2/broker-orders/getModifyInfos/BO0002';
  // The first request for the change fails, so the broker's terms can't be shown yet. Approval has
  // to stay disabled until the reload brings them.
  await app.control('POST', 'rules', { path, times: 1, status: 500, body: {} });
  await button('审核').click();
  await button('重新加载').waitFor();
  assert.ok(await button('通过').isDisabled());
  await button('重新加载').click();
  await text(page, '68.5').first().waitFor();
  await picture(page, 'option-audit');
  await read(page);
  await button('通过').click();
  await text(page, '操作成功').first().waitFor();
  await text(page, '下单规模: 120万 CNY').first().waitFor();
});

test("a position of an odd size is closed in two steps, and an unanswered order isn't shown as refused", async () => {
  const page = await openList('OptionOutstandingListScreen');
  const { button } = visible(page);
  const position = text(page, '曜棠光电').first();
  // Waits for the closable size, so that the form has its limit before a size is entered.
  const open = async (closable: string) => {
    await button('平仓').click();
    await text(page, closable).first().waitFor();
    await page.getByRole('radio', { name: '市价' }).click();
  };
  const close = async (size: string) => {
    await page.getByTestId('option.close.field.notional').fill(size);
    await button('平仓').click();
  };
  await position.click();
  await button('详情').click();
  await open('123.4567万元');
  // 123.4567 - 100 leaves 23.4567, which is under the minimum of 50. Closing 60 leaves 63.4567 and
  // is allowed.
  await close('100');
  await text(page, '平仓后剩余名义本金不足50万，无法下单').first().waitFor();
  await app.control('POST', 'rules', { path: ORDERS, delayMs: 1000, drop: true }); // for good, since a browser retries it
  // Listening starts before the password is entered, because the request may go out right after
  // it.
  const underWay = page.waitForRequest((sent) => sent.url().endsWith(ORDERS));
  await close('60');
  await enterTradePassword(page);
  await underWay; // had the size changed before, the app would ask the customer to look again
  // A size that differs from the earlier 123.4567 proves that the form asked again: 1,200,000 is
  // shown as 120.00.
  await app.control('POST', 'rules', { path: CLOSABLE, body: { data: 1_200_000 } });
  await text(page, '未收到下单结果，请先在当日下单中核对').first().waitFor();
  await text(page, '120.00万元').first().waitFor(); // reloaded, since the order may have been accepted
  await button('我知道了').click();
  // This also removes the rule for the closable size, so the form works with the real position
  // again.
  await app.control('DELETE', 'rules');
  // The unanswered order took nothing from the position: after this one, 123.4567 - 60 = 63.4567
  // is left.
  await close('60');
  await text(page, '平仓订单提交成功').first().waitFor();

  await text(page, '持仓详情').first().waitFor();
  await approveAll();
  // the broker completes the order after 3 seconds, and the page polls every 10
  await text(page, '63.4567万 / 123.4567万').first().waitFor({ timeout: 30_000 });
  await open('63.4567万元');
  // Closing all of the rest is allowed, since the minimum applies to what remains and nothing
  // does.
  await close('63.4567');
  await text(page, '平仓订单提交成功').first().waitFor();
  await approveAll();
  await text(page, '持仓详情').first().waitFor();
  await page.goBack();
  await page.getByRole('button', { name: /^持仓状态/ }).click();
  await page.getByRole('radio', { name: '存续', exact: true }).click();
  await position.waitFor({ state: 'detached' });
  // Another position in the list shows that the closed one was filtered out and that the list
  // isn't just empty.
  await text(page, '砚池文创').first().waitFor();
});

test("an order that was left while it was being sent doesn't go out again from a new form", async () => {
  const page = await openList('OptionOutstandingListScreen');
  const { button } = visible(page);
  const size = page.getByTestId('option.close.field.notional');
  // The submit button bears this label while an earlier order is under way.
  const notice = button('上一笔提交中...');
  // Earlier orders may be in the log already, so the test compares with this count.
  const before = (await sentTo(app, ORDERS)).length;
  await text(page, '砚池文创').first().click();
  await button('平仓').click();
  await size.fill('50');
  await page.getByRole('radio', { name: '市价' }).click();
  // The delay leaves time to go back and open a new form before the answer comes.
  await app.control('POST', 'rules', { path: ORDERS, times: 1, delayMs: 4000 });
  const underWay = page.waitForRequest((sent) => sent.url().endsWith(ORDERS));
  await button('平仓').click();
  await enterTradePassword(page);
  await underWay;

  await page.goBack();
  await button('平仓').click();
  await notice.waitFor();
  await size.fill('100');
  assert.ok(await notice.isDisabled());
  await notice.waitFor({ state: 'detached' });
  await text(page, '50.00万元').first().waitFor();
  // The form has updated its amount by now, and that must not overwrite what was typed in the
  // meantime.
  assert.equal(await size.inputValue(), '100');
  // Exactly one more order arrived, although the second form was filled in while the first was
  // pending.
  assert.equal((await sentTo(app, ORDERS)).length, before + 1);
});
