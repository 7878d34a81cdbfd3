import assert from 'node:assert/strict';
import { after, test } from 'node:test';
import { type Browser, chromium } from 'playwright-core';
import { bundleChartPage } from '../scripts/chartPage.js';
import type {
  CandleDataMessage,
  CandlePoint,
  LineDataMessage,
  LinePoint,
  MessageFromPage,
  MessageToPage,
  Selection,
} from '../src/chartPage/messages';

const DAY = 86400_000;
const MINUTE = 60_000;
const PLOT_HEIGHT = 200;
const colors = {
  background: '#ffffff',
  text: '#000000',
  textSecondary: '#333333',
  textTertiary: '#666666',
  border: '#eeeeee',
  primary: '#0000ff',
  stockRed: '#ff0000',
  stockGreen: '#00ff00',
};

let browser: Browser | undefined;
after(() => browser?.close());

/** The page alone, with a library that refuses what it would otherwise draw as rubbish. */
async function openPage() {
  browser ??= await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
  const page = await browser.newPage({ viewport: { width: 360, height: 260 } });
  const told: MessageFromPage[] = [];
  await page.exposeFunction('postToApp', (text: string) => told.push(JSON.parse(text)));
  await page.addInitScript(`window.chartSettings = ${JSON.stringify({ colors, maVisible: true })}`);
  await page.goto('about:blank');
  await page.setContent(bundleChartPage({ checked: true }));

  const settle = () => page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done, 30))));
  const heard = <Type extends MessageFromPage['type']>(type: Type) =>
    told.filter((message): message is Extract<MessageFromPage, { type: Type }> => message.type === type);
  return {
    page,
    heard,
    async send(message: MessageToPage) {
      await page.evaluate(
        (data) => window.dispatchEvent(new MessageEvent('message', { data })),
        JSON.stringify(message),
      );
      await settle();
      assert.deepEqual(heard('error'), []);
    },
    /** What stands at a place of the plot, from 0 at its left to 1 at its right. */
    async at(share: number): Promise<Selection | undefined> {
      await page.mouse.move(1, 255);
      await page.mouse.move((heard('updateChartMainWidth').at(-1)?.width ?? 0) * share, PLOT_HEIGHT / 2);
      await settle();
      const last = told.findLast(({ type }) => type === 'selectData' || type === 'removeSelectData');
      return last?.type === 'selectData' ? last.payload : undefined;
    },
  };
}

const fieldOf = (selection: Selection | undefined, label: string) =>
  selection?.fieldList.find((field) => field.label === label)?.value;
const whole = <Element>(elements: Element[]) => ({ from: 0, elements });
const tab = { instrumentId: '609001.SH', lastUpdated: 1, yesterdayClosePrice: 10, priceDecimals: 2 };

const line = (opens: string, minutes: number): LinePoint[] =>
  Array.from({ length: minutes }, (_, minute) => ({
    time: Date.parse(`${opens}+08:00`) + minute * MINUTE,
    value: 10 + minute / 1000,
    avgPrice: 10,
    volume: 100,
  }));
const fiveDays = (points: LinePoint[], rest: Partial<LineDataMessage>): LineDataMessage => ({
  ...tab,
  type: 'lineData',
  activeKey: 'fiveDay',
  data: whole(points),
  rightOffset: 5 * 241 - points.length,
  isIndexInstrument: false,
  ...rest,
});

const bar = (day: number, close = 10 + (day % 7) / 10): CandlePoint => ({
  time: new Date(Date.UTC(2020, 0, 1) + day * DAY).toISOString().slice(0, 10),
  open: 10,
  high: 11,
  low: 9,
  close,
  volume: 100,
  value: 1000,
});
const bars = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => bar(first + index));
const candles = (points: CandlePoint[], rest: Partial<CandleDataMessage> = {}): CandleDataMessage => {
  const average = (length: number) => whole(points.slice(length - 1).map(({ time }) => ({ time, value: 10 })));
  const averages = { ma5: average(5), ma10: average(10), ma20: average(20), ma30: average(30) };
  return { ...tab, type: 'candleData', activeKey: 'day', data: whole(points), ...averages, ...rest };
};

test('five days share the plot equally', async (t) => {
  const { send, at } = await openPage();
  const days = ['2024-03-07', '2024-03-08', '2024-03-11', '2024-03-12', '2024-03-13'];
  const opens = (day: string) => Date.parse(`${day}T09:30:00+08:00`);
  const full = (day = '') => line(`${day}T09:30:00`, 241);
  const american = (day: string) => line(`${day}T21:30:00`, 391);
  const cases: [name: string, message: LineDataMessage, labels: (string | undefined)[]][] = [
    [
      'the last one still running, and one that ended early',
      fiveDays(
        [
          ...full(days[0]),
          ...full(days[1]).slice(0, 100),
          ...full(days[2]),
          ...full(days[3]),
          ...line(`${days[4]}T09:30:00`, 30),
        ],
        {
          rightOffset: 5 * 241 - (3 * 241 + 130),
        },
      ),
      ['03/07', '03/08', '03/11', '03/12', '03/13'],
    ],
    [
      'only three, of a new share',
      fiveDays(days.slice(2).flatMap(full), {}),
      [undefined, undefined, '03/11', '03/12', '03/13'],
    ],
    [
      'before the fifth has opened',
      fiveDays(days.slice(0, 4).flatMap(full), {
        dayStarts: days.map((day, index) => opens(day) - (index === 4 ? 3600_000 : 0)),
      }),
      ['03/07', '03/08', '03/11', '03/12', undefined],
    ],
    [
      'each past midnight',
      fiveDays(days.flatMap(american), { rightOffset: 0 }),
      ['03/07', '03/08', '03/11', '03/12', '03/13'],
    ],
  ];
  for (const [name, message, labels] of cases)
    await t.test(name, async () => {
      await send({ type: 'resetChart' });
      await send(message);
      const found = [];
      for (const day of [0, 1, 2, 3, 4]) found.push(fieldOf(await at(day / 5 + 0.006), '时间')?.slice(0, 5));
      assert.deepEqual(found, labels);
      const beforeTheSecond = fieldOf(await at(0.194), '时间');
      if (name.startsWith('the last')) assert.match(beforeTheSecond ?? '', /^03\/07 1[23]/);
    });
});

test('new data leaves the bars where the user has them', async () => {
  const { page, send, at } = await openPage();
  await send(candles(bars(500, 820)));
  await page.mouse.move(150, 100);
  await page.mouse.wheel(0, -200); // closer
  await page.mouse.wheel(-400, 0); // and back in time
  const seen = fieldOf(await at(0.5), '时间');
  assert.ok(seen && seen < '2022-03', `not scrolled: ${seen}`);

  const steps: [string, CandleDataMessage][] = [
    [
      'the running bar moves',
      candles(bars(500, 820), { lastUpdated: 2, continues: 1, data: { from: 320, elements: [bar(820, 9)] } }),
    ],
    ['the next bar begins', candles(bars(500, 821), { lastUpdated: 3 })],
    ['the running week gets another date', candles([...bars(500, 820), bar(823)], { lastUpdated: 4 })],
    ['older bars arrive', candles([...bars(180, 820), bar(823)], { lastUpdated: 5 })],
    [
      'other prices after a change of adjustment',
      candles(
        [...bars(180, 820), bar(823)].map((one) => ({ ...one, high: 20 })),
        { lastUpdated: 6 },
      ),
    ],
  ];
  for (const [name, message] of steps) {
    await send(message);
    assert.equal(fieldOf(await at(0.5), '时间'), seen, name);
  }

  await send(candles(bars(500, 820), { activeKey: 'week' }));
  assert.equal(fieldOf(await at(0.995), '时间'), bar(820).time, 'another tab starts at its newest bar');
});

test('older bars are asked for once at each visit of the left end', async () => {
  const { page, send, heard } = await openPage();
  const asked = () => heard('getPreChartData').length;
  const scroll = async (distance: number) => {
    for (let step = 0; step < 8; step++) await page.mouse.wheel(distance / 8, 0);
    await page.waitForTimeout(100);
  };
  await send(candles(bars(500, 620)));
  await page.mouse.move(150, 100);
  assert.equal(asked(), 0);
  await scroll(-2000);
  assert.equal(asked(), 1);
  await send(candles(bars(500, 621), { lastUpdated: 2 })); // a quote, and still no answer
  assert.equal(asked(), 1);
  await send(candles(bars(400, 621), { lastUpdated: 3 }));
  assert.equal(asked(), 1);
  await scroll(-2000);
  assert.equal(asked(), 2);
});

test('a page that was left keeps nothing, and only continues what it shows', async () => {
  const { send, heard, at } = await openPage();
  const tail = { data: { from: 100, elements: [bar(600)] }, lastUpdated: 2, continues: 1 };
  await send(candles(bars(500, 600)));
  assert.deepEqual(
    heard('renderComplete').map(({ type: _type, ...rest }) => rest),
    [{ activeKey: 'day', lastUpdated: 1, hasSetDataCount: 101 }],
  );
  const selected = await at(0.9);
  const picked = bars(500, 600).find(({ time }) => time === fieldOf(selected, '时间'));
  assert.equal(fieldOf(selected, '收盘'), picked?.close.toFixed(2));
  assert.deepEqual(selected?.data.ma5, { time: picked?.time, value: 10 });

  await send({ type: 'resetChart' });
  assert.equal(heard('removeSelectData').length, 1);
  await send(candles([], tail));
  assert.deepEqual(heard('requestData'), [{ type: 'requestData', activeKey: 'day' }]);
  assert.equal(heard('renderComplete').length, 1);
  await send({ type: 'ping' });
  assert.equal(heard('pong').length, 1);
});
