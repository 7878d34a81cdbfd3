import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { projectRoot, run } from './process.mjs';

/** Installs the packages when they are missing or older than the lock file. */
export async function installPackages() {
  const installed = join(projectRoot, 'node_modules', '.package-lock.json');
  const wanted = join(projectRoot, 'package-lock.json');
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync(wanted).mtimeMs) return;
  console.log('Installing packages …');
  // Through a shell and as one text, since npm is a batch file on Windows.
  const { code, output } = await run('npm ci --no-audit --no-fund', [], { shell: true });
  if (code !== 0) throw new Error(`npm ci failed:\n${output}`);
}

const BROWSER_COMMANDS = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
/** Where a Mac has them: not on the PATH. */
const MAC_BROWSERS = ['Google Chrome', 'Chromium'].map((name) => `/Applications/${name}.app/Contents/MacOS/${name}`);

function onPath(command) {
  return (process.env.PATH ?? '')
    .split(delimiter)
    .map((folder) => join(folder, command))
    .find((file) => existsSync(file));
}

/** Ubuntu's `chromium` may be a mere hint to install another package, and a download may lack its libraries. */
const canRun = (browser) => spawnSync(browser, ['--version']).status === 0;

/** The browser for the tests: the one that CHROMIUM names, else an installed one, else Playwright's download. */
export async function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const { chromium } = await import('playwright-core');
  const known = [...BROWSER_COMMANDS.map(onPath), ...MAC_BROWSERS, chromium.executablePath()];
  return known.find((browser) => browser && canRun(browser));
}

function hasChineseFont() {
  try {
    return execFileSync('fc-list', [':lang=zh'], { encoding: 'utf8' }).trim() !== '';
  } catch {
    return process.platform !== 'linux'; // other systems ship one
  }
}

/** Installs Chromium and a Chinese font if they are missing. */
export async function installBrowser() {
  if (!hasChineseFont()) await installFont();
  if (!(await findChromium())) await installChromium();
}

const canUseApt = process.getuid?.() === 0 && onPath('apt-get') !== undefined;

async function installWithApt(...packages) {
  console.log(`Installing ${packages.join(', ')} …`);
  const env = { DEBIAN_FRONTEND: 'noninteractive' };
  await run('apt-get', ['update', '-qq'], { env });
  return await run('apt-get', ['install', '-y', '-qq', ...packages], { env });
}

async function installFont() {
  if (!canUseApt) {
    console.warn('No Chinese font found: install one (fonts-noto-cjk), or screenshots show empty boxes.');
    return;
  }
  const { code, output } = await installWithApt('fontconfig', 'fonts-noto-cjk');
  if (code !== 0) throw new Error(`apt-get install fonts-noto-cjk failed:\n${output}`);
}

async function installChromium() {
  if (canUseApt) {
    await installWithApt('chromium');
    if (await findChromium()) return; // Ubuntu has none for apt
  }
  console.log('Downloading Chromium …');
  const withLibraries = canUseApt ? ['--with-deps'] : [];
  const { code, output } = await run('playwright-core', ['install', ...withLibraries, 'chromium']);
  if (code !== 0) throw new Error(`No Chromium found, and its download failed:\n${output}`);
  if (!(await findChromium())) {
    throw new Error(
      'The downloaded Chromium lacks libraries. This installs them: npx playwright-core install-deps chromium',
    );
  }
}
