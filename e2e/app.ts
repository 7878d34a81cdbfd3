import { mkdirSync } from 'node:fs';
import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { serveFolder } from '../scripts/lib/staticServer.mjs';
import { createServer } from '../server/app';

const BUILD_ADDRESS = 'http://localhost:3000';
const PHONE: BrowserContextOptions = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  locale: 'zh-CN',
  timezoneId: 'Asia/Shanghai',
};

export interface RunningApp {
  /** Opens the app on a fresh phone: nothing stored, nothing cached. Page errors end up in `errors`. */
  open(options?: BrowserContextOptions): Promise<Page>;
  errors: string[];
  /** The stand-in's control interface: `control('POST', 'rules', { path, status })`. */
  control<Answer = unknown>(method: 'GET' | 'POST' | 'DELETE', name: string, body?: unknown): Promise<Answer>;
  serverUrl: string;
  stop(): Promise<void>;
}

/** The exported web build with a stand-in back end of its own, so that test files run side by side. */
export async function startApp(folder = 'dist/web'): Promise<RunningApp> {
  const server = await createServer({ log: () => {} });
  const serverUrl = await server.listen();
  const site = await serveFolder(folder, { replace: { from: BUILD_ADDRESS, to: serverUrl } });
  let browser: Browser | undefined;
  const errors: string[] = [];

  return {
    errors,
    serverUrl,
    async open(options) {
      browser ??= await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
      const context = await browser.newContext({ ...PHONE, ...options });
      context.setDefaultTimeout(15_000);
      const page = await context.newPage();
      page.on('pageerror', (error) => errors.push(String(error)));
      await page.goto(site.url);
      return page;
    },
    async control<Answer>(method: string, name: string, body?: unknown) {
      const answer = await fetch(`${serverUrl}/__dev/${name}`, {
        method,
        headers: body === undefined ? {} : { 'content-type': 'application/json' },
        body: body === undefined ? undefined : JSON.stringify(body),
      });
      if (!answer.ok) throw new Error(`${method} /__dev/${name}: ${answer.status} ${await answer.text()}`);
      return (await answer.json()) as Answer;
    },
    async stop() {
      await browser?.close();
      await site.stop();
      await server.close();
    },
  };
}

/** Keeps a picture of the page in test-results/, for people to look at. */
export async function picture(page: Page, name: string) {
  mkdirSync('test-results', { recursive: true });
  await page.screenshot({ path: `test-results/${name}.png` });
}
