import type { Page } from 'playwright-core';
import { type RunningApp, startApp } from '../../../e2e/app';
import { exportBuild } from '../builds';
import { compare, type Finding } from '../compare';
import { longestTask, SMOOTH_MS } from '../longestTask';

/** All of them are near enough to the view to be rendered. */
const ROWS = 30;
const QUOTES_PER_SECOND = 1000;
const ROUND_MS = 3000;
/**
 * The same build gives 1.1 to 1.6, depending on the load of the machine: the rest above 1 is React's own work and the
 * highlight of changed rows, which the plain page lacks. Rendering every frame instead of one per pause gives 4. A loss
 * of a fifth, such as whole rows that render for each price, is within the noise.
 */
const LIMIT = 1.8;
const MANAGER = '/api/qel-trs-manager/qelTrsManager/v1';
const QUOTES = '/api/ws-trs-manager/v2/quotes';

/** Compares a live watchlist in a busy market with a plain page that reads the same frames and sets the same texts. */
export async function measure(): Promise<Finding[]> {
  const app = await startApp(await exportBuild('app', 'web'));
  try {
    const page = await app.open({ loggedIn: true });
    const token = await page.evaluate(() => JSON.parse(localStorage.getItem('capitalTokenInfo') ?? '{}').token);
    const instrumentIds = await fillWatchlist(app, token);
    await page.reload();
    // Every row: until the list has loaded, the page shows the one stored before it was filled.
    for (const id of instrumentIds) {
      await page.getByText(id.split('.')[0] ?? '', { exact: true }).waitFor({ state: 'attached' });
    }
    const bare = await openBarePage(page, { url: app.serverUrl.replace('http', 'ws') + QUOTES, token, instrumentIds });
    await app.control('POST', 'settings', { quotesPerSecond: QUOTES_PER_SECOND });

    const finding = await compare(
      `processor time of ${ROWS} live rows at ${QUOTES_PER_SECOND} quotes a second, against setting their texts`,
      { subject: await processorTime(page), baseline: await processorTime(bare), limit: LIMIT },
      7,
    );
    await bare.close();
    const longest = await longestTask(page, () => page.waitForTimeout(ROUND_MS));
    await page.getByRole('tab', { name: '我的' }).click();
    await page.waitForTimeout(1000);
    const hidden = await (await processorTime(page))();
    return [
      finding,
      {
        text: `its longest task: ${Math.round(longest)} ms`,
        ratio: longest / SMOOTH_MS,
        limit: 1,
      },
      { text: `with another tab in front: ${Math.round(hidden)} ms in ${ROUND_MS / 1000} seconds` },
    ];
  } finally {
    await app.stop();
  }
}

/** The CPU time of the page's main thread within a round, independent of other load on the machine. */
async function processorTime(page: Page) {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const worked = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN);
  };
  return async () => {
    await page.bringToFront();
    const before = await worked();
    await new Promise((resolve) => setTimeout(resolve, ROUND_MS));
    return (await worked()) - before;
  };
}

/** Fills the customer's watchlist with this many instruments and returns their ids in its order. */
async function fillWatchlist({ serverUrl }: RunningApp, token: string): Promise<string[]> {
  const post = async (path: string, body = {}) => {
    const headers = { Authorization: `Bearer ${token}`, 'content-type': 'application/json' };
    const answer = await fetch(`${serverUrl}${MANAGER}/${path}`, {
      method: 'POST',
      headers,
      body: JSON.stringify(body),
    });
    return JSON.parse((await answer.text()) || 'null');
  };
  const listed = async (): Promise<string[]> =>
    (await post('selected-instrument/list')).map(({ instrumentId }: { instrumentId: string }) => instrumentId);
  const known = await listed();
  const others = Object.keys(await post('baseInfo/listInstrument')).filter((id) => !known.includes(id));
  for (const instrumentId of others.slice(0, ROWS - known.length)) {
    await post('selected-instrument/save', { instrumentId });
  }
  return listed();
}

interface Stream {
  url: string;
  token: string;
  instrumentIds: string[];
}

// The code below runs in a page. Its functions must be anonymous: the TypeScript loader adds a helper call to named
// ones, which the page lacks.

/** The same table without the app: its elements and styles, and a minimal script. */
async function openBarePage(page: Page, stream: Stream): Promise<Page> {
  const html = await page.evaluate(() => {
    const rules = [...document.styleSheets].flatMap((sheet) => [...sheet.cssRules].map((rule) => rule.cssText));
    for (const script of document.querySelectorAll('script')) script.remove();
    return `<!doctype html><style>${rules.join('')}</style>${document.body.outerHTML}`;
  });
  const bare = await page.context().newPage();
  await bare.setContent(html);
  await bare.evaluate(({ url, token, instrumentIds }) => {
    const quotes = new Map<string, { latestPrice: number; priceChangePercentage: number }>();
    const cells = instrumentIds.map((id) => {
      const [code = ''] = id.split('.');
      const row = [...document.querySelectorAll('[role=button]')].find((one) => one.textContent?.includes(code));
      const texts = [...(row?.querySelectorAll('div') ?? [])].filter((one) => /^[-+]?\d+\.\d+%?$/.test(one.innerHTML));
      return { id, price: texts.at(-2), change: texts.at(-1) };
    });
    if (cells.filter(({ price }) => price).length < 0.9 * cells.length) throw new Error('The copy lacks rows');
    const socket = new WebSocket(url);
    socket.onopen = () =>
      socket.send(JSON.stringify({ token, action: 'SUBSCRIBE', instrumentIds, subscribeDOM: true }));
    socket.onmessage = ({ data }) => {
      for (const { instrumentId, quote } of JSON.parse(data)) quotes.set(instrumentId, quote);
    };
    setInterval(() => {
      for (const { id, price, change } of cells) {
        const quote = quotes.get(id);
        if (!quote || !price || !change) continue;
        price.textContent = quote.latestPrice.toFixed(2);
        change.textContent = `${(quote.priceChangePercentage * 100).toFixed(2)}%`;
      }
    }, 400);
  }, stream);
  return bare;
}
