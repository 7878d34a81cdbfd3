// Runs the browser tests against the exported web build (dist/web). Arguments name single test files.
import { readdirSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { findChromium } from './lib/install.mjs';
import { projectRoot, run, stopAllOnExit } from './lib/process.mjs';

/** With more browsers than processors, pages answer so slowly that tests time out. */
const AT_ONCE = Math.min(4, availableParallelism());
/** For one file. The tests of Node can't stop one that waits for ever: the open browser keeps it running. */
const TIME_LIMIT_MS = 5 * 60_000;

const named = process.argv.slice(2);
const files = named.length
  ? named
  : readdirSync(join(projectRoot, 'e2e'))
      .filter((name) => name.endsWith('.test.ts'))
      .map((name) => join('e2e', name));
const chromium = await findChromium();
if (!chromium) throw new Error('No Chromium found; npm test installs one.');
stopAllOnExit();

/** Runs test files in parallel, up to the given number, and returns the failed ones with their output. */
async function test(waiting, atOnce) {
  const failed = [];
  const work = async () => {
    for (let file = waiting.shift(); file; file = waiting.shift()) {
      const started = Date.now();
      const { code, output } = await run('node', ['--import', 'tsx', '--test', file], {
        env: { CHROMIUM: chromium },
        timeLimitMs: TIME_LIMIT_MS,
      });
      console.log(`${code === 0 ? '✓' : '✗'} ${file} (${Math.round((Date.now() - started) / 1000)} s)`);
      if (code === 0) continue;
      console.log(output);
      failed.push(file);
    }
  };
  await Promise.all(Array.from({ length: atOnce }, work));
  return failed;
}

// A failed file gets one retry, alone, since a busy machine can make the browser too slow. The first failure is printed
// too: a test that often needs a retry has a fault of its own.
const failed = await test([...files], AT_ONCE);
if (failed.length > 0) console.log(`A second try, alone: ${failed.join(', ')}`);
process.exitCode = (await test(failed, 1)).length === 0 ? 0 : 1;
