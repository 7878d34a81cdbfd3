// `npm test`: every check, in parallel but for the browser tests. `npm run check` runs the quick ones only.
import { installBrowser, installPackages } from './lib/install.mjs';
import { run, stopAll, stopAllOnExit } from './lib/process.mjs';

const quick = process.argv.includes('--quick');
if (!quick && process.platform === 'win32') {
  console.error('npm test needs Linux, a Mac or WSL. On Windows, npm run check runs the quick part.');
  process.exit(1);
}
/** A developer's .env files don't count either. */
const environment = { CI: '1', EXPO_NO_TELEMETRY: '1', EXPO_NO_DOTENV: '1' };

/** Each row: what is checked, and the commands for it, run one after the other. */
const quickChecks = [
  ['format, lint and import cycles', ['biome', 'ci', '--colors=off', '.']],
  ['types', ['tsc', '--noEmit']],
  ['unit and component tests', ['jest', '--ci', '--maxWorkers=4']],
];
/** The compiler of byte code has no version for ARM processors under Linux. */
const withoutCompiler = process.platform === 'linux' && process.arch !== 'x64' ? ['--no-bytecode'] : [];
const slowChecks = [
  ['web bundle', ['expo', 'export', '--platform', 'web', '--output-dir', 'dist/web']],
  [
    'Android bundle, releases, and a customer on the phone',
    ['expo', 'export', '--platform', 'android', ...withoutCompiler, '--output-dir', 'dist/android'],
    ['node', 'scripts/checkReleases.mjs'],
    ['npm', 'run', 'e2e:phone'],
  ],
];
/** Alone: on a busy machine the browser tests would fail by timeouts. */
const browserTests = ['browser tests', ['node', 'scripts/e2e.mjs']];

let passed = 0;
let failed = 0;

async function check([name, ...commands], options = {}) {
  const started = Date.now();
  let output = '';
  for (const [command, ...args] of commands) {
    const result = await run(command, args, { env: environment, ...options });
    output += result.output;
    if (result.code !== 0) {
      failed += 1;
      console.log(`\n✗ ${name}: ${[command, ...args].join(' ')}\n${output}`);
      return;
    }
  }
  passed += 1;
  console.log(`✓ ${name} (${Math.round((Date.now() - started) / 1000)} s)`);
}

try {
  stopAllOnExit();
  await installPackages();
  if (!quick) await installBrowser();
  await Promise.all([...quickChecks, ...(quick ? [] : slowChecks)].map((one) => check(one)));
  if (!quick) await check(browserTests, { stdio: 'inherit' }); // the output says which files needed a retry
} catch (error) {
  failed += 1;
  console.error(error.message);
}
stopAll();
console.log(`\n${passed} passed, ${failed} failed`);
process.exitCode = failed === 0 ? 0 : 1;
