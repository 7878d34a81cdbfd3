import { projectRoot, run } from './process.mjs';

/** Exports a release build of the demo client into the folder, by default of the app itself, and resolves to the folder. */
export async function exportTo(folder, { platform, cwd = projectRoot, env = {} }) {
  console.log(`Exporting ${folder} …`);
  const { code, output } = await run('npx', ['expo', 'export', '--platform', platform, '--output-dir', folder], {
    cwd,
    env: { CI: '1', EXPO_NO_TELEMETRY: '1', CLIENT: 'demo', ...env },
  });
  if (code !== 0) throw new Error(`The export failed:\n${output}`);
  return folder;
}
