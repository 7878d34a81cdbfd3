import { type Browser, chromium } from 'playwright-core';
import { createServer } from '../../../server/app';
import { findChromium } from '../../lib/install.mjs';
import { serveFolder } from '../../lib/staticServer.mjs';
import { exportBuild } from '../builds';
import { compare } from '../compare';

const SLOWER_THAN_HERE = 4; // about an ordinary phone; it also makes the length of a single frame matter less

/** From opening the web build on a fresh phone to the first page that can be used. */
export async function measure(): Promise<string[]> {
  const [app, emptyApp] = [await exportBuild('app', 'web'), await exportBuild('emptyApp', 'web')];
  const backEnd = await createServer({ log: () => {} });
  const replace = { from: 'http://localhost:3000', to: await backEnd.listen() };
  const sites = [await serveFolder(app, { replace }), await serveFolder(emptyApp, { replace })] as const;
  const browser = await chromium.launch({ executablePath: await findChromium() });
  try {
    const ratio = await compare({
      subject: () => timeToUse(browser, sites[0].url),
      baseline: () => timeToUse(browser, sites[1].url),
    });
    return [`opening to usable first page, against an empty app: ${ratio}`];
  } finally {
    await browser.close();
    await Promise.all(sites.map((site) => site.stop()));
    await backEnd.close();
  }
}

async function timeToUse(browser: Browser, url: string): Promise<number> {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'zh-CN' });
  const page = await context.newPage();
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWER_THAN_HERE });
  await page.addInitScript(logWhenUsable);
  // The page tells by itself: asking it would bring Playwright's own large script into the time measured.
  const told = page.waitForEvent('console', (message) => message.text().startsWith('usable after'));
  await page.goto(url, { waitUntil: 'commit' });
  const time = Number((await told).text().split(' ').at(-1));
  await context.close();
  return time;
}

/**
 * Runs in the page: usable is when something can be typed into or pressed, and the frame that shows it is drawn.
 * Functions in here stay without names: the TypeScript loader marks named ones with a helper that the page lacks.
 */
function logWhenUsable() {
  const observer = new MutationObserver(() => {
    const controls = document.querySelectorAll('input:enabled, button:enabled, [role="button"], [role="tab"]');
    const usable = [...controls].some(
      (control) =>
        control.getAttribute('aria-disabled') !== 'true' &&
        control.checkVisibility({ opacityProperty: true, visibilityProperty: true }),
    );
    if (!usable) return;
    observer.disconnect();
    requestAnimationFrame(() => setTimeout(() => console.log(`usable after ${performance.now()}`)));
  });
  observer.observe(document, { subtree: true, childList: true, attributes: true });
}
