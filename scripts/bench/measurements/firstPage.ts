import { createServer } from '../../../server/app';
import { serveFolder } from '../../lib/staticServer.mjs';
import { exportBuild } from '../builds';
import { compare, type Finding } from '../compare';
import { launchSlowBrowser, type SlowBrowser } from '../slowBrowser';

/**
 * Limits how much slower new features may make the first page: the ratio was 1.55 when this was set, plus ten percent.
 */
const LIMIT = 1.7;

/** Time from opening the web build on a new phone to the first usable page. */
export async function measure(): Promise<Finding[]> {
  const [app, emptyApp] = [await exportBuild('app', 'web'), await exportBuild('emptyApp', 'web')];
  const backEnd = await createServer({ log: () => {} });
  const replace = { from: 'http://localhost:3000', to: await backEnd.listen() };
  const sites = [await serveFolder(app, { replace }), await serveFolder(emptyApp, { replace })] as const;
  const browser = await launchSlowBrowser();
  try {
    const opening = await compare('opening to usable first page, against an empty app', {
      subject: () => timeToUse(browser, sites[0].url),
      baseline: () => timeToUse(browser, sites[1].url),
      limit: LIMIT,
    });
    return [opening];
  } finally {
    await browser.close();
    await Promise.all(sites.map((site) => site.stop()));
    await backEnd.close();
  }
}

async function timeToUse({ browser, slowly }: SlowBrowser, url: string): Promise<number> {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'zh-CN' });
  const page = await context.newPage();
  await page.addInitScript(logWhenUsable);
  // The page logs the result itself, since `page.evaluate` would add the time of Playwright's own script.
  const told = page.waitForEvent('console', (message) => message.text().startsWith('usable after'));
  const message = await slowly(async () => {
    await page.goto(url, { waitUntil: 'commit' });
    return await told;
  });
  await context.close();
  return Number(message.text().split(' ').at(-1));
}

/**
 * Runs in the page. It is usable when an enabled field or button exists and its frame has been rendered. Functions in
 * here must be anonymous: the TypeScript loader adds a helper call to named ones, which the page lacks.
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
