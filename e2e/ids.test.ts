/*
 * Checks that the app copes with ids that arrive as numbers from some services and as text from
 * others. A translation sits between page and server: it rewrites ids in requests and live
 * messages on their way out, rewrites them in answers on their way back, and records each request
 * as the app sent it. The same journey through login, order, cancellation and records then runs
 * once for each choice of services that send numbers, and the recorded bodies show which type the
 * app handed back.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest } from './app';
import { enterTradePassword, logIn, openRoute, openTradeAccounts, text, visible } from './person';

/*
 * A back end whose ids consist of digits, which some of its services send as numbers and the others as text. It is the
 * stand-in behind a translation: "TRS800101" becomes 660800101, "T1" 990000001, "P1" 880000001 and "CAP1" 770000001.
 */
const PREFIXES = { TRS: '66', T: '99', P: '88', CAP: '77' };
const INSTRUMENT = { instrumentId: '609001.SH', instrumentName: '砚池文创' };

const app = appUnderTest({ fills: 'manual', alwaysOpen: true });

const prefixOf = (start: string) => PREFIXES[start as keyof typeof PREFIXES];
/**
 * The reverse of prefixOf, which works because no two starts share their digits.
 */
const startOf = (prefix: string) => Object.entries(PREFIXES).find(([, digits]) => digits === prefix)?.[0];

/** The app's ids as the stand-in has them. */
const toStandIn = (sent: string) =>
  sent.replace(/"?\b(66|77|88|99)(\d{7})\b"?/g, (_, prefix, number) => `"${startOf(prefix)}${Number(number)}"`);

/** The stand-in's ids as the app gets them. */
function toApp(answer: string, asNumbers: boolean) {
  // Leaving out the quotes is all it takes to turn an id in JSON text from a string into a number.
  const quote = asNumbers ? '' : '"';
  // The number is filled up to seven digits, the length toStandIn looks for on the way back. The
  // quotes in the pattern keep it from changing part of a longer text.
  const digits = answer.replace(
    /"(TRS|T|P|CAP)(\d+)"/g,
    (_, start, number) => `${quote}${prefixOf(start)}${number.padStart(7, '0')}${quote}`,
  );
  // Order ids are plain digits already, so they only lose their quotes: "orderId":"12" becomes
  // "orderId":12.
  return asNumbers ? digits.replace(/("orderId":)"(\d+)"/g, '$1$2') : digits;
}

interface Sent {
  path: string;
  body: string;
  headers: Record<string, string>;
}

/** `numbers` are the services that send ids as numbers; "fund" is the live channel. */
async function translate(page: Page, numbers: RegExp) {
  // The returned function filters this list when it is called, so it also finds requests made long
  // after the translation was set up.
  const sent: Sent[] = [];
  // Only sockets opened from now on are routed through here.
  await page.routeWebSocket(/\/fund/, (socket) => {
    const server = socket.connectToServer();
    socket.onMessage((frame) => server.send(toStandIn(String(frame))));
    server.onMessage((frame) => socket.send(toApp(String(frame), numbers.test('fund'))));
  });
  await page.route(`${app.serverUrl}/api/**`, async (route) => {
    const request = route.request();
    // Preflight requests carry no ids in a body, so they pass on unchanged and unrecorded.
    if (request.method() === 'OPTIONS') return route.fallback();
    const { pathname: path, search } = new URL(request.url());
    const body = request.postData() ?? '';
    // Recorded before the translation, since the tests check the types that the app itself chose.
    sent.push({ path, body, headers: request.headers() });
    // toStandIn puts quotes around an id, which suits JSON but not a path, so they are taken out
    // again.
    const url = `${app.serverUrl}${toStandIn(path).replaceAll('"', '')}${search}`;
    // An empty body stays empty, and a failed request turns into undefined, which the next line
    // passes on to the page as a network error.
    const response = await route.fetch({ url, postData: body && toStandIn(body) }).catch(() => undefined);
    if (!response) return route.abort();
    return route.fulfill({ response, body: toApp(await response.text(), numbers.test(path)) });
  });
  return (end: string) => sent.filter(({ path }) => path.endsWith(end));
}

const rowOf = (page: Page, quantity: string) =>
  page.locator('[aria-expanded]:visible').filter({ has: page.getByText(quantity, { exact: true }) });

// An order takes its partyCode from the account, so it is a number where order-account sends
// numbers. A cancellation takes its ids from the list of orders, so its types follow order/list
// instead.
for (const { numbers, ordered, cancelled } of [
  { numbers: /order-account|capital-transfer/, ordered: 'number', cancelled: 'string' },
  { numbers: /^fund$/, ordered: 'string', cancelled: 'string' },
  { numbers: /order\/list$/, ordered: 'string', cancelled: 'number' },
]) {
  test(`with numbers as ids from ${numbers}, customers stay logged in, trade, cancel and find records`, async () => {
    await app.reset();
    await app.control('POST', 'settings', { fills: 'manual', alwaysOpen: true });
    const page = await app.open();
    const sentTo = await translate(page, numbers);
    const { field, button } = visible(page);
    await logIn(app, page);
    await openTradeAccounts(page);
    await button('登录已有交易账号').click();
    await field('请输入交易账户密码').fill('Trade1234');
    await button('登录').click();
    await button('切换交易账户').waitFor();
    await page.reload();

    await page.getByRole('tab', { name: '我的' }).waitFor();
    await openRoute(page, 'BuyOrSellScreen', { record: INSTRUMENT });
    await page.getByRole('textbox', { name: '数量', exact: true }).locator('visible=true').click();
    await page.keyboard.press('ControlOrMeta+A');
    await page.keyboard.type('2200');
    await button('下单').click();
    await button('确认').click();
    await enterTradePassword(page);
    await text(page, '下单成功').waitFor();
    const [order] = sentTo('/placeOrder');
    assert.ok(order?.headers['tfa-token']);
    assert.equal(typeof JSON.parse(order.body).partyCode, ordered);

    await page.getByRole('tab', { name: /当前委托/ }).click();
    await rowOf(page, '2,200').getByText('已报', { exact: true }).waitFor();
    // Waits for another answer of the list after the row has appeared. Its body is already
    // translated, so the id can be a number, and String evens that out.
    const list = await page.waitForResponse((response) => response.url().endsWith('/order/list'));
    const orderId = String((await list.json())[0].orderId);
    // Playwright asks the route added last first, so this one takes precedence over the
    // translation.
    await page.route('**/order/list', (route) => route.abort()); // from now on, only the live channel tells of changes
    await app.control('POST', 'orders', { orderId, status: 'PartiallyFilled' });
    await rowOf(page, '2,200').getByText('部成', { exact: true }).waitFor();
    // The live message must update the row that is there, not add a second one for the same order.
    assert.equal(await rowOf(page, '2,200').count(), 1);
    await rowOf(page, '2,200').click();
    await button('撤单').click();
    await rowOf(page, '2,200').getByText('部撤', { exact: true }).waitFor();
    const cancellation = JSON.parse(sentTo('/cancelOrder')[0]?.body ?? '{}');
    assert.deepEqual([typeof cancellation.orderId, typeof cancellation.partyCode], [cancelled, cancelled]);

    // Both ids are passed as text, also in the case where the records carry them as numbers.
    await openRoute(page, 'ExchangeLogScreen', { partyId: '880000001' });
    await text(page, '货币兑换').first().waitFor();
    await openRoute(page, 'DrawCapitalLogScreen', { partyId: '990000001' });
    await text(page, '到账账户').first().waitFor();
  });
}
