import { join } from 'node:path';
import { projectRoot, run } from './process.mjs';

/** Of the installed version; without it the newest one is fetched. */
const template = join(projectRoot, 'node_modules', 'expo', 'template.tgz');

/** Makes the native project of one client firm in android/, in place of whatever is there. */
export async function generateAndroidProject(client, { cwd = projectRoot } = {}) {
  const { code, output } = await run(
    'npx',
    ['expo', 'prebuild', '--clean', '--platform', 'android', '--no-install', '--template', template],
    { cwd, env: { CLIENT: client } },
  );
  if (code !== 0) throw new Error(`The native project of "${client}" could not be made:\n${output}`);
}
