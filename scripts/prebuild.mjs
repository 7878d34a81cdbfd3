// Makes the native Android project in a scratch folder: proves that manifest and plugins fit together.
import { cpSync, mkdtempSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { projectRoot, run } from './lib/process.mjs';

const scratch = mkdtempSync(join(tmpdir(), 'prebuild-'));
try {
  for (const entry of ['package.json', 'app.config.js', 'index.ts', 'builds', 'src/assets']) {
    cpSync(join(projectRoot, entry), join(scratch, entry), { recursive: true });
  }
  symlinkSync(join(projectRoot, 'node_modules'), join(scratch, 'node_modules'));
  // The template that belongs to the installed version; without this the newest one is fetched.
  const template = join(projectRoot, 'node_modules', 'expo', 'template.tgz');
  const { code, output } = await run(
    'npx',
    ['expo', 'prebuild', '--platform', 'android', '--no-install', '--template', template],
    { cwd: scratch },
  );
  console.log(output);
  process.exitCode = code;
} finally {
  rmSync(scratch, { recursive: true, force: true });
}
