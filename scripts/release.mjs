// `CLIENT=name npm run release` builds the Android package of one client firm.
import { cpSync, readdirSync } from 'node:fs';
import { join, parse } from 'node:path';
import { generateAndroidProject } from './lib/androidProject.mjs';
import { projectRoot, run, stopAllOnExit } from './lib/process.mjs';

const client = process.env.CLIENT;
const clients = readdirSync(join(projectRoot, 'builds')).map((file) => parse(file).name);

try {
  if (!clients.includes(client)) {
    throw new Error(`Whose package? CLIENT=name npm run release, where name is one of: ${clients.join(', ')}`);
  }
  // These override the firm's servers in any build; left over from development they must not reach customers.
  for (const name of ['API_BASE_URL', 'API_DOC_URL']) delete process.env[name];
  stopAllOnExit();
  await generateAndroidProject(client);
  const android = join(projectRoot, 'android');
  const { code } = await run('./gradlew', ['assembleRelease'], { cwd: android, stdio: 'inherit' });
  if (code !== 0) throw new Error('Gradle has made no package.');

  const made = join(android, 'app/build/outputs/apk/release/app-release.apk');
  const kept = join(projectRoot, 'dist/release', `${client}.apk`); // copied, since the next release empties android/
  cpSync(made, kept);
  console.log(`\nPackage of "${client}": ${kept}\n`);
} catch (error) {
  console.error(`\n${error.message}\n`);
  process.exitCode = 1;
}
