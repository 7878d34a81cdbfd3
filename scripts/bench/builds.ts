/*
 * Exports a project with Expo into a folder of its own under `dist/bench` and remembers the export
 * by that folder.
 */
import { join } from 'node:path';
import { projectRoot, run } from '../lib/process.mjs';

const PROJECTS = { app: projectRoot, emptyApp: join(__dirname, 'emptyApp') };
/**
 * Holds promises, not finished paths, so a second caller joins an export that is still running. A
 * failed one stays here too, and later calls get the same error.
 */
const made = new Map<string, Promise<string>>();

/** Exports the app or the empty app, once per run, and resolves to the folder. */
export function exportBuild(project: keyof typeof PROJECTS, platform: 'web' | 'android'): Promise<string> {
  const folder = join(projectRoot, 'dist', 'bench', `${project}-${platform}`);
  const build = made.get(folder) ?? exportTo(folder, { platform, cwd: PROJECTS[project] });
  made.set(folder, build);
  return build;
}

async function exportTo(folder: string, { platform, cwd }: { platform: string; cwd: string }) {
  console.log(`Exporting ${folder} …`);
  const { code, output } = await run('expo', ['export', '--platform', platform, '--output-dir', folder], {
    cwd,
    env: { CI: '1', EXPO_NO_TELEMETRY: '1', CLIENT: 'demo' },
  });
  if (code !== 0) throw new Error(`The export failed:\n${output}`);
  return folder;
}
