import { join } from 'node:path';
import { projectRoot, run } from './process.mjs';

/** The template of the installed version; Expo would use the newest one. */
const template = join(projectRoot, 'node_modules', 'expo', 'template.tgz');

/** Generates the native project of one client firm in android/, replacing any existing one. */
export async function generateAndroidProject(client, { cwd = projectRoot } = {}) {
  const { code, output } = await run(
    'npx',
    ['expo', 'prebuild', '--clean', '--platform', 'android', '--no-install', '--template', template],
    { cwd, env: { CLIENT: client } },
  );
  if (code !== 0) throw new Error(`The native project of "${client}" could not be made:\n${output}`);
}
