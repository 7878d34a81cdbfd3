/*
 * Moves money through the app's screens and compares what the customer sees with the request
 * bodies that the server received. Each test opens a function, sets up rules that delay, refuse or
 * drop certain requests, submits with the trade password and then reads the bodies back by path.
 * The tests share one app, which is reset before each of them. A rule has to be posted before the
 * step whose request it should meet, and a rule without a number of times stays in force until the
 * rules are deleted or the app is reset.
 */
import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import { appUnderTest, picture, type RunningApp } from './app';
import {
  enterTradePassword,
  leaveAndReturn,
  openAccounts,
  openTradeAccounts,
  pickPicture,
  read,
  sentTo,
  visible,
} from './person';

const DEPOSIT = '/api/qel-trs-manager/deposit-record/add';
const BALANCES = '/api/qel-trs-manager/qelTrsManager/v1/omsgateway/fund/list';
const EXCHANGE = '/api/qel-trs-manager/internal-capital-transfer/add';
const RATE = '/api/qel-trs-manager/market-data/fx-rate/system-config';
const ACCOUNT_DETAIL = '/api/qel-trs-manager/app/order-account/detail';
const TRANSFER = '/api/qel-trs-manager/internal-capital-transfer/request';

const app = appUnderTest();
beforeEach(async () => {
  await app.reset();
});

/**
 * Lays the expected members over the body and compares the result with the body itself, so further
 * members of the body do not matter. With { a: 1, b: 2 }, the members { a: 1 } pass, while { a: 2
 * }, { a: '1' } and { c: 3 } fail. An undefined body fails too.
 */
const assertHas = (body: object | undefined, members: object) => assert.deepEqual({ ...body, ...members }, body);

async function openFunction(name: string, phone: Parameters<RunningApp['open']>[0] = { loggedIn: true }) {
  const page = await app.open(phone);
  await openAccounts(page);
  await visible(page).button(name).click();
  return page;
}

test('a deposit reaches the broker with its proof, and its record says why it was refused', async () => {
  // With manual approval the deposit stays among the approvals, where the test can refuse it with
  // a reason of its own.
  await app.control('POST', 'settings', { approval: 'manual' });
  const page = await openFunction('存入资金');
  await app.control('POST', 'rules', { path: BALANCES, status: 503, body: {} }); // a deposit needs none
  const { button } = visible(page);
  await button('存入港币 (HKD)').click();
  await button('网银汇款').click();
  await button('我已转账，通知查看收款').click();
  await page.getByTestId('capital.deposit.input.amount').fill('8000.5');
  // This first submission lacks the proof and must stop at the message, before any trade password
  // is asked for.
  await page.getByTestId('capital.deposit.button.submit').click();
  await page.getByText('请添加存入凭证').waitFor();

  const proof = page.getByTestId('capital.deposit.button.proof');
  await pickPicture(page, () => proof.click(), ['上传图片', '从相册中选择']);
  await page.getByLabel('已上传的图片').waitFor();
  await picture(page, 'deposit');
  await page.getByTestId('capital.deposit.button.submit').click();
  await enterTradePassword(page);
  await page.getByText('入金申请已提交').waitFor();
  const [body] = await sentTo<{ attachments: { attachmentName: string }[] }>(app, DEPOSIT);
  assertHas(body, {
    paymentDirection: 'IN',
    paymentAmount: '8000.5',
    capitalAccountId: 'CAP1-HKD',
  });
  assert.equal(body?.attachments[0]?.attachmentName, '凭证.png');

  // The default only satisfies the destructuring of an empty list; the id is expected to be that
  // of the deposit just sent.
  const [{ id } = { id: '' }] = await app.control<{ id: string }[]>('GET', 'approvals');
  await app.control('POST', 'approvals', { id, action: 'reject', reason: '凭证金额与申请金额不一致' });
  await button('存入资金记录').click();
  await button('审批不通过，查看原因').first().click();
  await page.getByText('凭证金额与申请金额不一致').waitFor();
  await picture(page, 'deposit-refused');
});

test('a withdrawal goes to the chosen card, also after a first try that was refused', async () => {
  const page = await openFunction('提取资金');
  const { button } = visible(page);
  await button(/^启屿银行/).click();
  await page.getByRole('radio', { name: /2233/ }).click();
  // More than the 200,000.12 that can be withdrawn, so the message appears; the link then replaces
  // the amount with exactly that maximum.
  await page.getByTestId('capital.withdraw.input.amount').fill('250000');
  await page.getByText('提取金额不能大于最大可提预估金额').waitFor();
  await page.getByTestId('capital.withdraw.link.all').click();
  await picture(page, 'withdrawal');

  // Refuses one request only. The second submission reaches the server, which is why two bodies
  // are expected and the second one is examined.
  await app.control('POST', 'rules', {
    path: DEPOSIT,
    times: 1,
    status: 400,
    body: { message: '当前时段暂不支持提取' },
  });
  await app.control('POST', 'rules', { path: BALANCES, status: 503, body: {} }); // the maximum is loaded by itself
  await leaveAndReturn(page);
  const submit = page.getByTestId('capital.withdraw.button.submit');
  await submit.click();
  await enterTradePassword(page);
  await page.getByText('当前时段暂不支持提取').waitFor();
  await submit.click();
  await enterTradePassword(page);
  await page.getByText('出金申请已提交').waitFor();
  const bodies = await sentTo(app, DEPOSIT);
  assert.equal(bodies.length, 2);
  // The amount is a number here but text in a deposit, and the strict comparison tells them apart.
  assertHas(bodies[1], {
    ...{ paymentDirection: 'OUT', bankAccountId: 'BA4', paymentAmount: 200000.12, maxWithdrawCurrency: 'HKD' },
  });
  await button('提取资金记录').click();
  await page.getByText('200,000.12 HKD').waitFor();
  await page.goBack(); // goes back to the accounts, not to the form
  await button('提取资金').waitFor();
});

test('a withdrawal without an answer appears in the open records and in the form, even if nothing is pushed', async () => {
  const page = await openFunction('提取资金');
  const { button } = visible(page);
  const amount = page.getByTestId('capital.withdraw.input.amount');
  const submit = async () => {
    await read(page);
    await page.getByTestId('capital.withdraw.button.submit').click();
    await enterTradePassword(page);
  };
  await button(/^启屿银行/).waitFor();
  await amount.fill('1000');
  // With the channel muted, the record and the new balance can reach the page only through its own
  // requests.
  await app.control('POST', 'sockets', { channel: 'fund', action: 'mute' });
  // The server must not know of the withdrawal while the records are checked for its absence, so
  // the request is held until then. Fetching passes it on, and aborting afterwards keeps the
  // answer from the page: the withdrawal exists, but the customer is not told.
  await page.route(`**${DEPOSIT}`, async (route) => {
    await page.getByText('50,000.00 CNY').waitFor();
    assert.equal(await page.getByText('1,000.00 HKD').count(), 0);
    await route.fetch();
    await route.abort();
  });
  await submit();
  await button('查看提取资金记录').click();
  await page.getByText('1,000.00 HKD').waitFor();
  await button('我知道了').click();
  await page.goBack();
  // 200,000.12 less the 1,000 of the unanswered withdrawal. The second match is awaited because
  // one place alone could be up to date.
  await page.getByText('199,000.12 HKD').nth(1).waitFor(); // both the maximum and the balance

  await page.unroute(`**${DEPOSIT}`);
  // The delay keeps the second withdrawal unanswered long enough to leave the form and come back
  // to it.
  await app.control('POST', 'rules', { path: DEPOSIT, delayMs: 2000 });
  await amount.fill('1000');
  const underWay = page.waitForRequest((request) => request.url().endsWith(DEPOSIT));
  await submit();
  // Leaving before the request has gone out would test an abandoned form instead of a submission
  // under way.
  await underWay;
  await page.goBack();
  await button('提取资金').click();
  await page.getByText('上一笔提交中...').waitFor();
  // A further 1,000 is gone from 199,000.12, so the form has caught up with the second withdrawal
  // as well.
  await page.getByText('198,000.12 HKD').nth(1).waitFor();
});

test('an exchange uses the rate on screen, even if an earlier request for a rate is answered late', async () => {
  const page = await openFunction('货币兑换');
  const rate = page.getByTestId('capital.exchange.rate');
  await rate.filter({ hasText: /^1港币=[\d.]+美元$/ }).waitFor();
  // Slows down only the next request for a rate, the one caused by the swap. The request for the
  // yuan rate that follows is answered at once and overtakes it.
  await app.control('POST', 'rules', { path: RATE, times: 1, delayMs: 1500 });
  const late = page.waitForRequest((request) => request.url().endsWith(RATE));
  await page.getByTestId('capital.exchange.button.swap').click();
  const overtaken = await late;
  await page.getByTestId('capital.exchange.selector.in.open').click(); // while the second rate is loading
  await page.getByRole('radio', { name: '人民币 CNY' }).click();
  await rate.filter({ hasText: /^1美元=[\d.]+人民币$/ }).waitFor();
  await page.getByTestId('capital.exchange.input.amount').fill('1000');
  // The rate is read only after the late answer has arrived, since a page that wrongly accepted it
  // would show the wrong rate from then on.
  await overtaken.response();
  // From "1美元=7.1人民币" this takes 7.1. Without a match it is NaN, which no JSON body can contain,
  // so the comparison below fails.
  const shown = Number(/=([\d.]+)人民币/.exec((await rate.textContent()) ?? '')?.[1]);
  await picture(page, 'exchange');
  await read(page);
  await page.getByTestId('capital.exchange.button.submit').click();
  await page.getByText('货币兑换申请已提交').waitFor();
  const [body] = await sentTo<{ transferInAmount: string }>(app, EXCHANGE);
  assertHas(body, {
    ...{ fxRate: shown, comment: shown, transferOutAmount: 1000 },
    ...{ transferOutCapitalAccountId: 'CAP1-USD', transferInCapitalAccountId: 'CAP1-CNY' },
  });
  // Six decimals are compared, because the product of binary fractions can differ in its last
  // digits from the amount sent.
  assert.equal(Number(body?.transferInAmount).toFixed(6), (1000 * shown).toFixed(6));
});

test('an exchange is not sent at a rate that has changed while the customer was away', async () => {
  const page = await openFunction('货币兑换');
  await page.getByTestId('capital.exchange.rate').filter({ hasText: '美元' }).waitFor();
  await page.getByTestId('capital.exchange.input.amount').fill('1000');
  await read(page);
  // The new rate takes 1.5 seconds to arrive, which leaves time to press submit while the old one
  // is still on screen. At 0.2, the 1000 HKD become the 200.00 USD awaited below.
  await app.control('POST', 'rules', { path: RATE, status: 200, body: 0.2, delayMs: 1500 });
  await leaveAndReturn(page);
  await page.getByTestId('capital.exchange.button.submit').click();
  await page.getByText('参考汇率已更新，请确认后重新提交').waitFor();
  await page.getByText('200.00 USD').first().waitFor();
  assert.deepEqual(await sentTo(app, EXCHANGE), []);
});

test('a transfer goes out once, and one without an answer asks the customer to check', async () => {
  const page = await openFunction('货币划转');
  const { button } = visible(page);
  await button('请选择').click();
  // One answer without a summary brings up the retry button; the retry then gets the real account.
  await app.control('POST', 'rules', { path: ACCOUNT_DETAIL, times: 1, body: { summary: null } });
  await page.getByRole('radio', { name: '800101-01' }).click();
  await button('加载失败，点击重试').click();
  await page.getByTestId('capital.transfer.input.amount').fill('1000');
  await page.getByRole('checkbox', { name: '转入保证金' }).click();
  const submit = page.getByTestId('capital.transfer.button.submit');

  await app.control('POST', 'rules', { path: TRANSFER, drop: true }); // for good, since a browser retries it
  // Both clicks of the double click must lead to a single question for the password.
  await submit.dblclick();
  await enterTradePassword(page);
  await page.getByText('未收到申请结果，请先在“货币划转记录”中核对，以免重复提交').waitFor();
  await picture(page, 'transfer-unanswered');
  await button('我知道了').click();
  assert.equal(await page.getByTestId('capital.transfer.input.amount').inputValue(), '1,000');

  // The rule would drop the next try too, and the recorded requests of the first try would spoil
  // the count of one below.
  await app.control('DELETE', 'rules');
  await app.control('DELETE', 'requests');
  await app.control('POST', 'rules', { path: TRANSFER, delayMs: 1000 });
  await submit.click();
  await enterTradePassword(page);
  // Force skips the checks that wait for a button to be enabled and uncovered, so the clicks are
  // made even while the first submission is running. The delay of one second keeps it running.
  await submit.click({ force: true, clickCount: 2 });
  await page.getByText('货币划转申请已提交').waitFor();
  const bodies = await sentTo(app, TRANSFER);
  assert.equal(bodies.length, 1);
  assertHas(bodies[0], {
    ...{ amount: '1000', currency: 'CNY', businessType: 'SWAP', transferOutPartyId: 'P1', transferInPartyId: 'T1' },
    ...{ transferInCapitalNature: 'MARGIN_ACCOUNT', syncFinancingQuota: false },
  });
});

test('a trade account pays back what it can spare', async () => {
  const page = await app.open({ tradeAccount: 'trs800101' });
  const { button } = visible(page);
  await openTradeAccounts(page);
  await button('提取资金').click();
  await button('保证金').click();
  // Choosing 盈亏 instead of 保证金 is what makes the money leave the SETTLEMENT_ACCOUNT in the body
  // below.
  await page.getByRole('radio', { name: '盈亏' }).click();
  await page.getByTestId('trade.drawcapital.link.all').click();
  await app.control('POST', 'rules', { path: BALANCES, status: 503, body: {} }); // only the account's id is needed
  await leaveAndReturn(page);
  await page.getByTestId('trade.drawcapital.button.submit').click();
  await enterTradePassword(page);
  await page.getByText('交易账户提现申请已提交').waitFor();
  const [body] = await sentTo(app, TRANSFER);
  // The parties are the reverse of those in the transfer above: here T1 pays P1.
  assertHas(body, {
    ...{ transferOutPartyId: 'T1', transferInPartyId: 'P1', businessType: 'SWAP', triggerByUser: false },
    transferOutCapitalNature: 'SETTLEMENT_ACCOUNT',
  });
});
