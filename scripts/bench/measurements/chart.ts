/*
 * Measures the chart in three ways: the first drawing of many bars, the processor time of live
 * quotes, and the memory that stays in use after visits to instruments. The drawing needs no app:
 * two pages made from strings draw the same bars in a slowed browser. The other two share one
 * running app and open pages whose clock is moved to a trading day. Each sets a limit on a ratio,
 * not on absolute figures, which would depend on the machine.
 */
import { createRequire } from 'node:module';
import { setTimeout as wait } from 'node:timers/promises';
import { buildSync } from 'esbuild';
import type { Frame, Page } from 'playwright-core';
import { type RunningApp, startApp } from '../../../e2e/app';
import type { ChartDataMessage } from '../../../src/chartPage/messages';
import type { ChartBar } from '../../../src/config/charts';
import { themeColors } from '../../../src/stores/theme/palettes';
import { projectRoot } from '../../lib/process.mjs';
import { exportBuild } from '../builds';
import { compare, type Finding } from '../compare';
import { launchSlowBrowser, type SlowBrowser } from '../slowBrowser';

const { bundlePage } = createRequire(import.meta.url)('../../framePages.js');

const DAY_MS = 24 * 3600_000;
const NOW = '2026-03-12T10:30:00+08:00'; // a Thursday: prices only move charts while the market is open
const MANY = 5000;
const FEW = 100;

/** Measures the stock chart, and whether many bars make it slower. */
export async function measure(): Promise<Finding[]> {
  // Comes before the start of the app, whose server would otherwise compete for the processor.
  const drawing = await measureDrawing();
  const app = await startApp(await exportBuild('app', 'web'));
  try {
    return [drawing, await measureQuotes(app), await measureMemory(app)];
  } finally {
    await app.stop();
  }
}

const dayBars = (count: number): ChartBar[] =>
  Array.from({ length: count }, (_, index) => {
    // A fixed formula, so that every round draws the same bars. Prices stay between 14 and 26, and
    // each bar opens where the one before closed. Neighbouring days differ by less than 1, which
    // keeps the close within the high and low, 2 away from the open.
    const priceOn = (day: number) => 20 + 5 * Math.sin(day / 40) + Math.sin(day * 7);
    const [open, close] = [priceOn(index), priceOn(index + 1)];
    // Times ascend, as the library demands. The last bar is one day before NOW, so today has none
    // yet.
    const openTime = Date.parse(NOW) - (count - index) * DAY_MS;
    return { openTime, open, close, high: open + 2, low: open - 2, avgPrice: open, volume: 1e6, value: 2e7 };
  });

/** Time from opening the chart page to the drawn candles, compared with the library alone drawing the same ones. */
async function measureDrawing(): Promise<Finding> {
  const message: ChartDataMessage = {
    type: 'chartData',
    activeKey: 'day',
    instrumentId: '609001.SH',
    businessUnit: 'SH',
    isIndex: false,
    priceDecimals: 2,
    bars: dayBars(MANY),
    from: 0,
    version: 1,
  };
  // Code from `stdin` has no folder of its own; `resolveDir` lets its import find the project's
  // packages.
  const { outputFiles } = buildSync({
    stdin: { contents: BARE_CHART, resolveDir: projectRoot },
    bundle: true,
    minify: true,
    write: false,
  });
  const settings = JSON.stringify({ colors: themeColors.light, maVisible: true });
  // A top-level `const` of a plain script is visible to the scripts after it, so both pages read
  // `message` without an import.
  const data = `const message = ${JSON.stringify(message)};`;
  // The order of the scripts matters: `message`, the settings and `postToApp` must exist before
  // the program that uses them runs.
  const pages = {
    own: `<script>${data} window.chartSettings = ${settings}; ${SMALLEST_APP}</script>${bundlePage('chartPage')}`,
    bare: `<div id="chart" style="height: 260px"></div><script>${data}</script><script>${outputFiles[0]?.text}</script>`,
  };
  const browser = await launchSlowBrowser();
  try {
    return await compare(`first drawing of ${MANY} bars, against a bare page of the library`, {
      subject: () => timeToDraw(browser, pages.own),
      baseline: () => timeToDraw(browser, pages.bare),
      limit: 1.5,
    });
  } finally {
    await browser.close();
  }
}

/**
 * An animation frame callback runs before its frame is painted, so the timeout inside it reports
 * only afterwards. `performance.now()` counts from the start of the navigation and thus includes
 * loading and compiling the scripts.
 */
const TELL = `requestAnimationFrame(() => setTimeout(() => console.log('drawn after ' + performance.now())))`;
/**
 * Plays the app's part: it answers `domReady` with the bars and takes `renderComplete` as the sign
 * that they are drawn.
 */
const SMALLEST_APP = `window.postToApp = (text) => {
  const { type } = JSON.parse(text);
  if (type === 'domReady') setTimeout(() => dispatchEvent(new MessageEvent('message', { data: JSON.stringify(message) })));
  if (type === 'renderComplete') ${TELL};
};`;
/**
 * The library takes times in seconds, while the bars have milliseconds.
 */
const BARE_CHART = `import { CandlestickSeries, createChart } from 'lightweight-charts';
const series = createChart('chart', { autoSize: true }).addSeries(CandlestickSeries);
series.setData(message.bars.map(({ openTime, ...bar }) => ({ ...bar, time: openTime / 1000 })));
${TELL};`;

async function timeToDraw({ browser, slowly }: SlowBrowser, html: string): Promise<number> {
  const page = await browser.newPage({ viewport: { width: 390, height: 260 } });
  // Answers every request with the page itself, so no server is needed.
  await page.route('**/*', (route) => route.fulfill({ contentType: 'text/html; charset=utf-8', body: html }));
  // Listens before the navigation starts, or a quick page could log its time unheard.
  const told = page.waitForEvent('console', (message) => message.text().startsWith('drawn after'));
  const message = await slowly(async () => {
    await page.goto('http://localhost/', { waitUntil: 'commit' });
    return await told;
  });
  await page.close();
  // The text "drawn after 812.5" gives 812.5.
  return Number(message.text().split(' ').at(-1));
}

/** CPU time of the whole browser for live quotes, from the socket to the drawn candle. */
async function measureQuotes(app: RunningApp): Promise<Finding> {
  const costOfQuotes = async (bars: number) => {
    const page = await openOnTradingDay(app);
    // Replaces only the daily bars, so that their number is the difference between the two sides;
    // other intervals still come from the server.
    await page.route('**/candlestickChart/chart', async (route) => {
      const isDaily = route.request().postDataJSON().interval === 'D';
      await (isDaily
        ? route.fulfill({ json: { success: true, data: { lines: [{ bodies: dayBars(bars) }] } } })
        : route.continue());
    });
    await page.getByText('砚池文创').click();
    await page.getByRole('tab', { name: '日K' }).click();
    await page.getByLabel('加载中').locator('visible=true').waitFor({ state: 'detached' });
    // Lets the work of opening the chart die down, which would otherwise count as the cost of
    // quotes.
    await wait(2000);
    const before = await cpuTime(page);
    // Eight prices from 24.00 to 24.07, each new and far enough apart to get an update of its own.
    for (let quote = 0; quote < 8; quote += 1) {
      await app.control('POST', 'price', { instrumentId: '609001.SH', price: 24 + quote / 100 });
      await wait(550); // the chart updates twice a second
    }
    const cost = (await cpuTime(page)) - before;
    await page.context().close();
    return cost;
  };
  return compare(
    `live quotes on ${MANY} bars, against ${FEW}`,
    { subject: () => costOfQuotes(MANY), baseline: () => costOfQuotes(FEW), limit: 1.2 },
    6,
  );
}

/**
 * Sums the renderer processes, because the chart's frame has a separate one. The protocol gives
 * seconds since each process started, so callers subtract two readings; 1.25 becomes 1250 ms.
 */
async function cpuTime(page: Page) {
  const session = await page.context().browser()?.newBrowserCDPSession();
  const processes = (await session?.send('SystemInfo.getProcessInfo'))?.processInfo ?? [];
  await session?.detach();
  return processes.filter(({ type }) => type === 'renderer').reduce((sum, { cpuTime: time }) => sum + time * 1000, 0);
}

/**
 * Sets the clock of the server and that of the page to the same moment. An init script takes
 * effect only with the next navigation, hence the reload.
 */
async function openOnTradingDay(app: RunningApp) {
  await app.control('POST', 'clock', { now: NOW });
  const page = await app.open({ loggedIn: true });
  const ahead = Date.parse(NOW) - Date.now();
  // Shifts the present by a fixed amount, so time still passes. Dates built from arguments stay as
  // given.
  await page.addInitScript(`Date = class extends Date {
    constructor(...given) { super(...(given.length ? given : [Date.now()])); }
    static now() { return super.now() + ${ahead}; }
  }`);
  await page.reload();
  return page;
}

/** The memory that the page keeps after many instruments, compared with after the first few. */
async function measureMemory(app: RunningApp): Promise<Finding> {
  const names = ['砚池文创', '砺芯微电', '维屿地产', '朔岭转债', '上证指数'];
  const page = await openOnTradingDay(app);
  // Goes round the five names: 5 visits open each once, 25 open each five times.
  const visit = async (times: number) => {
    for (let time = 0; time < times; time += 1) {
      await page
        .getByText(names[time % names.length] ?? '')
        .locator('visible=true')
        .click();
      await page.getByRole('tab', { name: '日K' }).click();
      await page.getByLabel('加载中').locator('visible=true').waitFor({ state: 'detached' });
      await page.getByRole('button', { name: '返回上一页' }).click();
    }
    await wait(1000);
    // The chart page runs in a process of its own.
    return (await Promise.all([page, page.frames()[1]].map((part) => part && heapSize(page, part)))).reduce(sum, 0);
  };
  // The second call continues on the same page after the first has ended, which makes 30 visits in
  // total.
  const [few, many] = [await visit(5), await visit(25)];
  await page.context().close();
  const text = `memory after 30 instruments, against 5: ${many.toFixed(1)} MB against ${few.toFixed(1)} MB`;
  return { text, ratio: many / few, limit: MORE_CODE };
}

/** Allows for compiled code, which grows with use. Leaked bars of 25 instruments would take far more. */
const MORE_CODE = 1.2;

/**
 * The default counts a missing chart frame, which arrives as undefined, as 0 instead of making the
 * sum NaN.
 */
const sum = (total: number, size = 0) => total + size;

/**
 * Collects garbage first, so that only memory still in use counts. Bytes become MB: 52,428,800
 * gives 50.
 */
async function heapSize(page: Page, part: Page | Frame) {
  const session = await page.context().newCDPSession(part);
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  return usedSize / 2 ** 20;
}
