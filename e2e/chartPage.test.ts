/*
 * Runs the chart page without the app around it: the tests play the app's part, send it messages
 * and read the ones it posts back. Every incoming message is kept in order in one list per page,
 * and the helpers count or search that list instead of looking at pixels. Generated bars have
 * predictable dates and prices, so the value under the crosshair tells which bar is drawn where.
 * The browser is started by the first test that needs it and closed after the last, while each
 * test opens a page of its own.
 */
import assert from 'node:assert/strict';
import { after, test } from 'node:test';
import { type Browser, chromium } from 'playwright-core';
import { bundlePage } from '../scripts/framePages.js';
import type { ChartDataMessage, MessageFromPage, MessageToPage, Selection } from '../src/chartPage/messages';
import type { ChartBar } from '../src/config/charts';
import { until } from './until';

const DAY = 86400_000;
const MINUTE = 60_000;
/**
 * The crosshair is moved at half this height, 100 pixels down, which is inside the plot.
 */
const PLOT_HEIGHT = 200;
const colors = {
  background: '#ffffff',
  textSecondary: '#333333',
  textTertiary: '#666666',
  border: '#eeeeee',
  primary: '#0000ff',
  stockRed: '#ff0000',
  stockGreen: '#00ff00',
};

let browser: Browser | undefined;
after(() => browser?.close());

/** Opens the chart page alone, with the library's development build, which checks its data. */
async function openPage() {
  browser ??= await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
  const page = await browser.newPage({ viewport: { width: 360, height: 260 }, hasTouch: true });
  const told: MessageFromPage[] = [];
  await page.exposeFunction('postToApp', (text: string) => told.push(JSON.parse(text)));
  // Init scripts run on navigation, so this must precede the visit to the blank page. The content
  // is then written into that page, where the settings and postToApp already exist.
  await page.addInitScript(`window.chartSettings = ${JSON.stringify({ colors, maVisible: true })}`);
  await page.goto('about:blank');
  await page.setContent(bundlePage('chartPage', { checked: true }));

  // Waits for an animation frame and 30 ms more, so that a redraw and the messages it causes can
  // come in before anything is checked.
  const settle = () => page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done, 30))));
  // The type guard narrows the result to one kind of message, so callers can read its own fields,
  // such as the width.
  const heard = <Type extends MessageFromPage['type']>(type: Type) =>
    told.filter((message): message is Extract<MessageFromPage, { type: Type }> => message.type === type);
  return {
    page,
    heard,
    settle,
    async send(message: MessageToPage) {
      // The message travels as JSON text in a window message event. After it, any error the page
      // has reported since it was opened fails the test.
      await page.evaluate(
        (data) => window.dispatchEvent(new MessageEvent('message', { data })),
        JSON.stringify(message),
      );
      await settle();
      assert.deepEqual(heard('error'), []);
    },
    /** Resizes the page, as when the phone is rotated. The page redraws some frames later. */
    async widen(width: number) {
      // The count is taken before resizing, so an earlier width message can't be mistaken for the
      // new one.
      const before = heard('updateChartMainWidth').length;
      await page.setViewportSize({ width, height: 260 });
      await until('new width', () => heard('updateChartMainWidth').length > before, settle);
      await settle();
    },
    /** Moves the crosshair over the plot, from 0 (left) to 1 (right), and returns the selected values. */
    async at(share: number): Promise<Selection | undefined> {
      // The pointer first goes below the plot. Without this, a second look at the same spot would
      // move nothing and bring no fresh selection.
      await page.mouse.move(1, 255);
      // The newest width counts, so shares stay right after a resize: with a width of 300, a share
      // of 0.5 is x = 150.
      await page.mouse.move((heard('updateChartMainWidth').at(-1)?.width ?? 0) * share, PLOT_HEIGHT / 2);
      await settle();
      // The later of the two kinds decides: if the selection was removed last, there is none,
      // whatever was selected before.
      const last = told.findLast(({ type }) => type === 'selectData' || type === 'removeSelectData');
      return last?.type === 'selectData' ? last.payload : undefined;
    },
  };
}

const fieldOf = (selection: Selection | undefined, label: string) =>
  selection?.fieldList.find((field) => field.label === label)?.value;
const tab = {
  type: 'chartData',
  instrumentId: '609001.SH',
  businessUnit: 'SH',
  isIndex: false,
  priceDecimals: 2,
} as const;
const barAt = (openTime: number, close = 10): ChartBar => ({
  openTime,
  open: 10,
  high: 11,
  low: 9,
  close,
  avgPrice: 10,
  volume: 100,
  value: 1000,
});

/** A minute for each of the given trading minutes; `opens` is a time in China. */
const line = (opens: string, minutes: number, lunch = { after: 120, lasts: 90 }) =>
  Array.from({ length: minutes }, (_, minute) =>
    barAt(Date.parse(`${opens}+08:00`) + (minute + (minute > lunch.after ? lunch.lasts : 0)) * MINUTE),
  );
/**
 * The bars are sent as one flat list, so dayLengths tells where a day ends. With a halted morning
 * and a running last day it is 241, 120, 241, 241, 30; a day without bars counts as 0.
 */
const fiveDays = (days: ChartBar[][], businessUnit: ChartDataMessage['businessUnit'] = 'SH'): ChartDataMessage => ({
  ...tab,
  activeKey: 'fiveDay',
  businessUnit,
  bars: days.flat(),
  from: 0,
  version: 1,
  dayLengths: days.map(({ length }) => length),
});

/**
 * Days are counted from 2020-01-01, which is day 0. Day 500 is 2021-05-15 and day 820 is
 * 2022-03-31.
 */
const dateOf = (day: number) => new Date(Date.UTC(2020, 0, 1) + day * DAY).toISOString().slice(0, 10);
/**
 * Closes run from 10.0 to 10.6 and repeat after seven days, so neighbouring bars differ. Day 820
 * leaves a remainder of 1 and closes at 10.1.
 */
const bar = (day: number, close = 10 + (day % 7) / 10) => barAt(Date.parse(`${dateOf(day)}T15:00:00+08:00`), close);
/**
 * Both ends are included: 500 to 820 makes 321 bars.
 */
const bars = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => bar(first + index));
/**
 * By default the message holds the whole series from index 0. A larger `from` makes it an update
 * that starts at that index.
 */
const candles = (points: ChartBar[], rest: Partial<ChartDataMessage> = {}): ChartDataMessage => ({
  ...tab,
  activeKey: 'day',
  bars: points,
  from: 0,
  version: 1,
  ...rest,
});

test('five days have the same width', async (t) => {
  const { send, at, widen } = await openPage();
  const days = ['2024-03-07', '2024-03-08', '2024-03-11', '2024-03-12', '2024-03-13'];
  const full = (day = '') => line(`${day}T09:30:00`, 241);
  // No minute comes after the 391st, so there is no break: the session runs from 21:30 to 04:00 on
  // the next date in China.
  const american = (day: string) => line(`${day}T21:30:00`, 391, { after: 391, lasts: 0 });
  // Minute 120 is 11:30 and minute 121 is 13:01, so this keeps the 120 bars of the afternoon.
  const halted = full(days[1]).slice(121); // trading resumed after the lunch break
  const cases: [
    name: string,
    message: ChartDataMessage,
    begins: (string | undefined)[],
    ends: (string | undefined)[],
  ][] = [
    [
      'one halted all morning, the last still running',
      fiveDays([full(days[0]), halted, full(days[2]), full(days[3]), full(days[4]).slice(0, 30)]),
      ['03/07 09', undefined, '03/11 09', '03/12 09', '03/13 09'],
      ['03/07 14', '03/08 14', '03/11 14', '03/12 14', undefined],
    ],
    [
      'a new share, before the fifth day has opened',
      fiveDays([[], [], full(days[2]), full(days[3]), []]),
      [undefined, undefined, '03/11 09', '03/12 09', undefined],
      [undefined, undefined, '03/11 14', '03/12 14', undefined],
    ],
    [
      'each past midnight',
      fiveDays(days.map(american), 'US'),
      ['03/07 21', '03/08 21', '03/11 21', '03/12 21', '03/13 21'],
      ['03/08 03', '03/09 03', '03/12 03', '03/13 03', '03/14 03'],
    ],
  ];
  for (const [name, message, begins, ends] of cases)
    await t.test(name, async () => {
      // The cases reuse the same tab and version, so the page is emptied before the next one.
      await send({ type: 'resetChart' });
      await send(message);
      const found: (string | undefined)[][] = [[], []];
      // Each day should fill a fifth of the width. The two points lie 3% inside its edges: in a
      // full day of 241 minutes they fall soon after 09:30 and shortly before 15:00. Where a day
      // has no bars, nothing may be selected.
      for (const day of [0, 1, 2, 3, 4])
        for (const [edge, inside] of [0.006, 0.194].entries())
          found[edge]?.push(fieldOf(await at(day / 5 + inside), '时间')?.slice(0, 8));
      assert.deepEqual(found, [begins, ends]);
    });

  await widen(800);
  // The American days are still shown. The points lie on either side of the border between the
  // first two, at 0.2.
  const turned = [await at(0.194), await at(0.206)].map((selection) => fieldOf(selection, '时间')?.slice(0, 8));
  assert.deepEqual(turned, ['03/08 03', '03/08 21'], 'after the phone was turned');
});

test('new data keeps the scroll position', async () => {
  const { page, send, at } = await openPage();
  await send(candles(bars(500, 820)));
  await page.mouse.move(150, 100);
  await page.mouse.wheel(0, -200); // zoom in
  await page.mouse.wheel(-400, 0); // scroll back in time
  const seen = fieldOf(await at(0.5), '时间');
  // The newest bar is of 2022-03-31, so a date before March proves that the chart has moved. ISO
  // dates sort correctly as text.
  assert.ok(seen && seen < '2022-03', `not scrolled: ${seen}`);

  // The order matters, as one step builds on the data of the last. The first two replace the end
  // of the series from index 320, which is day 820; the others send everything under a new
  // version. Older bars add 320 candles in front, yet the same date must stay in the middle.
  const steps: [string, ChartDataMessage][] = [
    ['the running bar moves', candles([bar(820, 9)], { from: 320 })],
    ['the next bar begins', candles([bar(820), bar(821)], { from: 320 })],
    ['the running week gets another date', candles([...bars(500, 820), bar(823)], { version: 4 })],
    ['older bars arrive', candles([...bars(180, 820), bar(823)], { version: 5 })],
    [
      'other prices after a change of adjustment',
      candles(
        [...bars(180, 820), bar(823)].map((one) => ({ ...one, high: 20 })),
        { version: 6 },
      ),
    ],
  ];
  for (const [name, message] of steps) {
    await send(message);
    assert.equal(fieldOf(await at(0.5), '时间'), seen, name);
  }

  await send(candles(bars(500, 820), { activeKey: 'week' }));
  assert.equal(fieldOf(await at(0.995), '时间'), dateOf(820), 'another tab starts at its newest bar');
});

test('a few candles are labelled with the first and the newest date', async () => {
  const { page, send } = await openPage();
  const labels = async () => (await page.locator('.times span').allInnerTexts()).filter(Boolean);
  await send(candles(bars(0, 2)));
  assert.deepEqual(await labels(), [dateOf(0), dateOf(2)]);
  await send(candles(bars(0, 29), { version: 2 }));
  assert.deepEqual(await labels(), [dateOf(0), dateOf(15), dateOf(29)]);
});

test('older bars are requested once each time the user scrolls to the left end', async () => {
  const { page, send, heard, settle } = await openPage();
  const asked = () => heard('getPreChartData').length;
  // Scrolls in eight parts with a pause after each, so the page can react on the way as it would
  // to a finger.
  const scroll = async (distance: number) => {
    for (let step = 0; step < 8; step++) {
      await page.mouse.wheel(distance / 8, 0);
      await settle();
    }
  };
  await send(candles(bars(500, 620)));
  await page.mouse.move(150, 100);
  assert.equal(asked(), 0);
  await scroll(-2000);
  assert.equal(asked(), 1);
  // The view is still at the left end here, so a new version alone must not cause a second
  // request.
  await send(candles(bars(500, 621), { version: 2 })); // a live quote, before the response
  assert.equal(asked(), 1);
  await send(candles(bars(400, 621), { version: 3 }));
  assert.equal(asked(), 1);
  await scroll(-2000);
  assert.equal(asked(), 2);
});

test('a reset page keeps no data, and only accepts updates of what it shows', async () => {
  const { send, heard, at } = await openPage();
  await send(candles(bars(500, 600)));
  assert.deepEqual(heard('renderComplete'), [{ type: 'renderComplete', instrumentId: '609001.SH', activeKey: 'day' }]);
  const selected = await at(0.9);
  // Which bar lies under the crosshair depends on the layout, so its day is looked up by the date
  // shown.
  const day = [...Array(101).keys()]
    .map((index) => 500 + index)
    .find((one) => dateOf(one) === fieldOf(selected, '时间'));
  assert.ok(day, 'nothing under the crosshair');
  assert.equal(fieldOf(selected, '收盘'), bar(day).close.toFixed(2));
  // The five-day average covers the selected day and the four before it.
  const closes = [0, 1, 2, 3, 4].map((back) => bar(day - back).close);
  assert.equal(selected?.averages[5]?.toFixed(4), (closes.reduce((sum, close) => sum + close) / 5).toFixed(4));

  await send(candles(bars(500, 600), { priceDecimals: 3 })); // the decimals of a fund, known once its type is loaded
  assert.match(fieldOf(await at(0.9), '收盘') ?? '', /\.\d{3}$/);

  const { length } = heard('removeSelectData');
  await send({ type: 'resetChart' });
  assert.equal(heard('removeSelectData').length, length + 1);
  // An update from index 100 can't be drawn after the reset, because the bars before it are gone.
  // The page must ask for the data, and the count of completed renderings stays at the two full
  // messages.
  await send(candles([bar(600)], { from: 100 }));
  assert.equal(heard('requestData').length, 1);
  assert.equal(heard('renderComplete').length, 2);
  await send({ type: 'ping' });
  assert.equal(heard('pong').length, 1);
});

test('the crosshair disappears when the phone cancels the touch', async () => {
  const { page, send, heard, settle } = await openPage();
  // Playwright's touchscreen can only tap, so the touch is started and cancelled through the
  // DevTools protocol.
  const devtools = await page.context().newCDPSession(page);
  await send(candles(bars(500, 600)));
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 150, y: 100 }] });
  assert.equal(await until('selected bar', () => heard('selectData').length, settle), 1);
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchCancel', touchPoints: [] });
  await settle();
  assert.equal(heard('removeSelectData').length, 1);
});
