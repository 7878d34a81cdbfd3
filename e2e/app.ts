import assert from 'node:assert/strict';
import { mkdirSync } from 'node:fs';
import { after, before } from 'node:test';
import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { serveFolder } from '../scripts/lib/staticServer.mjs';
import { createServer, type Server } from '../server/app';

const BUILD_ADDRESS = 'http://localhost:3000';
/** Chromium's fake camera, with the permission granted. */
const CAMERA = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'];
const PHONE: BrowserContextOptions = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  locale: 'zh-CN',
  timezoneId: 'Asia/Shanghai',
};

interface Phone extends Omit<BrowserContextOptions, 'storageState'> {
  /** What the app finds in the key-value store. */
  stored?: Record<string, string>;
  /** Starts with the first customer logged in. */
  loggedIn?: boolean;
  /** Their trade accounts that are logged in as well, by login name; the app selects the first. */
  tradeAccount?: string | string[];
}

export interface RunningApp {
  /**
   * Opens the app in a browser context of its own, with an empty storage by default. Page errors are collected in
   * `errors`.
   */
  open(phone?: Phone): Promise<Page>;
  errors: string[];
  /** The stand-in's control interface: `control('POST', 'rules', { path, status })`. */
  control<Answer = unknown>(method: 'GET' | 'POST' | 'DELETE', name: string, body?: unknown): Promise<Answer>;
  /**
   * Closes all pages and resets the stand-in. A page left open would be logged out and load an image captcha, whose code
   * the next test would take for its own.
   */
  reset(): Promise<void>;
  serverUrl: string;
  stop(): Promise<void>;
}

/**
 * Starts the app before the first test of a file and stops it after the last. A page error fails the file. The
 * stand-in's settings last until a reset.
 */
export function appUnderTest(settings?: object): RunningApp {
  const app = {} as RunningApp;
  before(async () => {
    Object.assign(app, await startApp(process.env.WEB_BUILD));
    if (settings) await app.control('POST', 'settings', settings);
  });
  after(async () => {
    await app.stop();
    assert.deepEqual(app.errors, []);
  });
  return app;
}

/** Serves the exported web build with a back end of its own, so that test files can run in parallel. */
export async function startApp(folder = 'dist/web'): Promise<RunningApp> {
  const server = await createServer({ log: () => {} });
  const serverUrl = await server.listen();
  const site = await serveFolder(folder, { replace: { from: BUILD_ADDRESS, to: serverUrl } });
  let browser: Browser | undefined;
  const errors: string[] = [];

  const app: RunningApp = {
    errors,
    serverUrl,
    async open({ stored = {}, tradeAccount, loggedIn = tradeAccount !== undefined, ...options } = {}) {
      browser ??= await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium', args: CAMERA });
      const texts = { ...stored, ...(loggedIn && logIn(server, [tradeAccount ?? []].flat())) };
      const localStorage = Object.entries(texts).map(([name, value]) => ({ name, value }));
      const storageState = { cookies: [], origins: [{ origin: site.url, localStorage }] };
      const context = await browser.newContext({ ...PHONE, ...options, storageState });
      context.setDefaultTimeout(15_000);
      context.setDefaultNavigationTimeout(60_000); // to load the whole app, which a busy machine does slowly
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
    async reset() {
      for (const context of browser?.contexts() ?? []) await context.close();
      await app.control('POST', 'reset');
    },
    async stop() {
      await browser?.close();
      await site.stop();
      await server.close();
    },
  };
  return app;
}

/** The stored values of an app in which these accounts are logged in. */
function logIn({ context: { directory, sessions } }: Server, tradeAccounts: string[]): Record<string, string> {
  const [customer] = directory.users;
  if (!customer) throw new Error('The back end has no customers');
  const capitalTokenInfo = JSON.stringify(sessions.logIn(directory.capitalPartyOf(customer)));
  if (tradeAccounts.length === 0) return { capitalTokenInfo };
  const parties = tradeAccounts.map((name) => {
    const party = directory.tradePartiesOf(customer).find(({ partyName }) => partyName === name);
    if (!party) throw new Error(`The first customer has no trade account "${name}"`);
    return party;
  });
  const trsAccountList = parties.map(({ partyId, partyCode, partyName, accountName }) => ({
    ...{ partyId, partyCode, partyName, accountName },
    accountStatus: 'NORMAL',
  }));
  return {
    capitalTokenInfo,
    'account-storage': JSON.stringify({ state: { trsAccountList }, version: 0 }),
    trsTokenConfig: JSON.stringify(Object.fromEntries(parties.map(({ partyCode }) => [partyCode, true]))),
    ...Object.fromEntries(
      parties.map((party) => [`trsTokenConfig.${party.partyCode}`, JSON.stringify(sessions.logIn(party))]),
    ),
  };
}

/** Saves a screenshot in test-results/. */
export async function picture(page: Page, name: string) {
  mkdirSync('test-results', { recursive: true });
  await page.screenshot({ path: `test-results/${name}.png` });
}
