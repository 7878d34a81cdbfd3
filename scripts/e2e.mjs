// Runs the browser tests against the exported web build (dist/web). Arguments name single test files.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { findChromium } from './lib/install.mjs';
import { projectRoot, run } from './lib/process.mjs';

const named = process.argv.slice(2);
const files = named.length
  ? named
  : readdirSync(join(projectRoot, 'e2e'))
      .filter((name) => name.endsWith('.test.ts'))
      .map((name) => join('e2e', name));
const chromium = await findChromium();
if (!chromium) throw new Error('No Chromium found; npm test installs one.');

const { code } = await run('node', ['--import', 'tsx', '--test', '--test-concurrency=4', ...files], {
  stdio: 'inherit',
  env: { CHROMIUM: chromium },
});
process.exitCode = code;
