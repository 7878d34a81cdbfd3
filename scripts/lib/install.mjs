import { execFileSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { projectRoot, run } from './process.mjs';

/** Installs the packages when they are missing or older than the lock file. */
export async function installPackages() {
  const installed = join(projectRoot, 'node_modules', '.package-lock.json');
  const wanted = join(projectRoot, 'package-lock.json');
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync(wanted).mtimeMs) return;
  console.log('Installing packages …');
  const { code, output } = await run('npm', ['ci', '--no-audit', '--no-fund']);
  if (code !== 0) throw new Error(`npm ci failed:\n${output}`);
}

const BROWSER_COMMANDS = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

function onPath(command) {
  return (process.env.PATH ?? '')
    .split(delimiter)
    .map((folder) => join(folder, command))
    .find((file) => existsSync(file));
}

/** The browser for the tests: the one that CHROMIUM names, else one on the PATH, else Playwright's download. */
export async function findChromium() {
  const own = process.env.CHROMIUM ?? BROWSER_COMMANDS.map(onPath).find(Boolean);
  if (own) return own;
  const { chromium } = await import('playwright-core');
  return existsSync(chromium.executablePath()) ? chromium.executablePath() : undefined;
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
  const packages = [...((await findChromium()) ? [] : ['chromium']), ...(hasChineseFont() ? [] : ['fonts-noto-cjk'])];
  if (packages.length === 0) return;

  if (process.getuid?.() === 0 && onPath('apt-get')) {
    console.log(`Installing ${packages.join(', ')} …`);
    const env = { DEBIAN_FRONTEND: 'noninteractive' };
    await run('apt-get', ['update', '-qq'], { env });
    const { code, output } = await run('apt-get', ['install', '-y', '-qq', 'fontconfig', ...packages], { env });
    if (code !== 0) throw new Error(`apt-get install ${packages.join(' ')} failed:\n${output}`);
    return;
  }
  if (packages.includes('chromium')) {
    console.log('Downloading Chromium …');
    const { code, output } = await run('npx', ['playwright-core', 'install', 'chromium']);
    if (code !== 0) throw new Error(`No Chromium found, and its download failed:\n${output}`);
  }
  if (packages.includes('fonts-noto-cjk')) {
    console.warn('No Chinese font found: install one (fonts-noto-cjk), or screenshots show empty boxes.');
  }
}
