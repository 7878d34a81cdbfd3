// `CLIENT=name npm run release` builds the Android package of one client firm.
import { cpSync, readdirSync, readFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import { askGit, projectRoot, run, stopAllOnExit } from './lib/process.mjs';

if (process.platform === 'win32') {
  console.error('A release needs Linux, a Mac or WSL.');
  process.exit(1);
}

const client = process.env.CLIENT;
const android = join(projectRoot, 'android');
/** The template of the installed version; Expo would use the newest one. */
const template = join(projectRoot, 'node_modules', 'expo', 'template.tgz');
/** Phones have ARM processors; x86 is for emulators. */
const PROCESSORS = 'armeabi-v7a,arm64-v8a';
const clients = readdirSync(join(projectRoot, 'builds')).map((file) => parse(file).name);

try {
  if (!clients.includes(client)) {
    throw new Error(`Whose package? CLIENT=name npm run release, where name is one of: ${clients.join(', ')}`);
  }
  const { version, extra } = JSON.parse(readFileSync(join(projectRoot, 'builds', `${client}.json`), 'utf8'));
  if (client !== 'demo' && extra.CURRENT_ENV === 'development') {
    throw new Error(`This would be a developer's build: set CURRENT_ENV in builds/${client}.json to "production".`);
  }
  // These override the firm's servers in any build; left over from development they must not reach customers.
  for (const name of ['API_BASE_URL', 'API_DOC_URL']) delete process.env[name];
  process.env.EXPO_NO_DOTENV = '1'; // Expo would read them again from .env files
  stopAllOnExit();

  // Names the commit in error reports.
  process.env.VERSION_BUILD_INFO = JSON.stringify({
    version,
    commitHash: await askGit(['describe', '--always', '--abbrev=40', '--exclude=*', '--dirty']),
    branch: await askGit(['branch', '--show-current']),
    buildTime: new Date().toISOString(),
    buildNumber: extra.ANDROID_CODE,
  });

  const generation = ['prebuild', '--clean', '--platform', 'android', '--no-install', '--template', template];
  const generated = await run('expo', generation);
  if (generated.code !== 0) throw new Error(`The native project could not be made:\n${generated.output}`);
  const packaging = ['assembleRelease', `-PreactNativeArchitectures=${PROCESSORS}`];
  const packaged = await run('./gradlew', packaging, { cwd: android, stdio: 'inherit' });
  if (packaged.code !== 0) throw new Error('Gradle has made no package.');

  const made = join(android, 'app/build/outputs/apk/release/app-release.apk');
  const kept = join(projectRoot, 'dist/release', `${client}.apk`); // copied, since the next release empties android/
  cpSync(made, kept);
  console.log(`\nPackage of "${client}": ${kept}\n`);
} catch (error) {
  console.error(`\n${error.message}\n`);
  process.exitCode = 1;
}
