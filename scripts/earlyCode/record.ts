// `npm run record-early-code`: writes modules.json anew, after larger changes to the start of the app. An old list costs
// speed only: a module that it lacks is compiled when it is called.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { exportTo } from '../lib/exportTo.mjs';
import { findChromium } from '../lib/install.mjs';
import { projectRoot, stopAllOnExit } from '../lib/process.mjs';
import { serveFolder } from '../lib/staticServer.mjs';

/** Compiling the rest of the module for nothing must not cost more than it gives. */
const SMALLEST_SHARE = 0.5;

interface ScriptCoverage {
  source?: string;
  functions: { ranges: { startOffset: number; endOffset: number; count: number }[] }[];
}

async function main() {
  stopAllOnExit();
  const folder = await exportTo(join(projectRoot, 'dist', 'early-code'), {
    platform: 'web',
    env: { EXPO_USE_METRO_REQUIRE: '1' }, // names the modules in the scripts by their paths
  });
  const modules = (await scriptsOfFirstPage(folder)).flatMap(mostlyUsedModules);
  writeFileSync(join(__dirname, 'modules.json'), `${JSON.stringify(modules.sort(), null, 2)}\n`);
  console.log(`${modules.length} modules`);
}

async function scriptsOfFirstPage(folder: string): Promise<ScriptCoverage[]> {
  const site = await serveFolder(folder);
  const browser = await chromium.launch({ executablePath: await findChromium() });
  try {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
    await page.coverage.startJSCoverage();
    await page.goto(site.url);
    await page.locator('input').first().waitFor();
    return await page.coverage.stopJSCoverage();
  } finally {
    await browser.close();
    await site.stop();
  }
}

/** The paths of the modules that were mostly needed, judged by the length of their functions. */
function mostlyUsedModules({ source = '', functions }: ScriptCoverage): string[] {
  const isUsed = new Uint8Array(source.length);
  const ranges = functions.flatMap((each) => each.ranges.slice(0, 1)); // the whole function comes first, then its branches
  ranges.sort((a, b) => a.startOffset - b.startOffset || b.endOffset - a.endOffset); // inner ones after outer ones
  for (const { startOffset, endOffset, count } of ranges) isUsed.fill(count > 0 ? 1 : 0, startOffset, endOffset);

  return [...source.matchAll(/^__d\([\s\S]*?\},"([^"]+)",[[{].*$/gm)].flatMap(({ 0: text, 1: path = '', index }) => {
    const used = isUsed.subarray(index, index + text.length).reduce((sum, each) => sum + each, 0);
    return used >= SMALLEST_SHARE * text.length ? [path] : [];
  });
}

main().catch((error: Error) => {
  console.error(error.message);
  process.exitCode = 1;
});
