import { Worker } from 'node:worker_threads';
import { type Browser, chromium } from 'playwright-core';
import { findChromium } from '../lib/install.mjs';

const SLOWER_THAN_HERE = 4; // about an ordinary phone; it also makes the length of a single frame matter less
const RUN_MS = 5;

export interface SlowBrowser {
  browser: Browser;
  /** Runs the action while the browser is slowed down. */
  slowly<Result>(action: () => Promise<Result>): Promise<Result>;
  close(): Promise<void>;
}

/**
 * A browser that can be slowed to a phone's speed, with all its threads: the whole process group is suspended three
 * quarters of the time. Throttling only the main thread would let network and compiler threads work for free.
 */
export async function launchSlowBrowser(): Promise<SlowBrowser> {
  const server = await chromium.launchServer({ executablePath: await findChromium() });
  const browser = await chromium.connect(server.wsEndpoint());
  const isSlow = new Int32Array(new SharedArrayBuffer(4));
  const group = -Number(server.process().pid);
  const pause = RUN_MS * (SLOWER_THAN_HERE - 1);
  const brake = new Worker(BRAKE, { eval: true, workerData: { isSlow, group, run: RUN_MS, pause } });

  return {
    browser,
    async slowly(action) {
      Atomics.store(isSlow, 0, 1);
      Atomics.notify(isSlow, 0);
      try {
        return await action();
      } finally {
        Atomics.store(isSlow, 0, 0);
      }
    },
    async close() {
      await brake.terminate();
      process.kill(group, 'SIGCONT');
      await server.close();
    },
  };
}

/** A worker thread, since the main thread also serves the pages and would be late. */
const BRAKE = `
const { isSlow, group, run, pause } = require('node:worker_threads').workerData;
const clock = new Int32Array(new SharedArrayBuffer(4));
for (;;) {
  Atomics.wait(isSlow, 0, 0);
  process.kill(group, 'SIGSTOP');
  Atomics.wait(clock, 0, 0, pause);
  process.kill(group, 'SIGCONT');
  Atomics.wait(clock, 0, 0, run);
}`;
