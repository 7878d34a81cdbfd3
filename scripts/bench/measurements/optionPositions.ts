import type { Page } from 'playwright-core';
import { startApp } from '../../../e2e/app';
import { openRoute } from '../../../e2e/person';
import { exportBuild } from '../builds';
import type { Finding } from '../compare';
import { longestTask, SMOOTH_MS } from '../longestTask';

/** The number of positions in this account of the stand-in. */
const ROWS = 200;
const ACCOUNT = 'trs800105';
/** Long enough for one of the polls, which come every 10 seconds. */
const SCROLL_MS = 12_000;
/** The shortest result of several rounds counts, since other load on the machine makes single tasks longer. */
const ROUNDS = 3;

/** Scrolls through all positions of a large account while the list is polled. */
export async function measure(): Promise<Finding[]> {
  const app = await startApp(await exportBuild('app', 'web'));
  try {
    const page = await app.open({ tradeAccount: ACCOUNT });
    await page.getByRole('tab', { name: '我的' }).waitFor();
    await openRoute(page, 'OptionOutstandingListScreen');
    await page.getByText('加载更多').click();
    await page.getByText('加载更多').waitFor({ state: 'detached' });
    await page.waitForTimeout(1000); // lets the page finish opening
    await page.mouse.move(200, 500);
    const rounds: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      await app.control('DELETE', 'requests');
      rounds.push(await longestTask(page, () => scroll(page)));
      const requests = await app.control<{ path: string }[]>('GET', 'requests');
      if (!requests.some(({ path }) => path.endsWith('findTradePaged'))) throw new Error('Nothing was loaded anew');
    }
    const longest = Math.min(...rounds);
    return [
      {
        text: `longest task while scrolling through ${ROWS} option positions: ${Math.round(longest)} ms`,
        ratio: longest / SMOOTH_MS,
        limit: 1,
      },
    ];
  } finally {
    await app.stop();
  }
}

async function scroll(page: Page) {
  for (const end = Date.now() + SCROLL_MS; Date.now() < end; ) {
    for (let step = 0; step < 60; step++) await page.mouse.wheel(0, step < 30 ? 150 : -150);
  }
}
