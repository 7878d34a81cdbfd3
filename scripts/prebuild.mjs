// Generates the native Android projects of two client firms, the second over the first, as for releases. Each must have
// its own name, signing key and permissions.
import assert from 'node:assert/strict';
import { cpSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { generateAndroidProject } from './lib/androidProject.mjs';
import { projectRoot, stopAllOnExit } from './lib/process.mjs';

stopAllOnExit();
/**
 * A new folder for each run, so that runs at the same time don't disturb each other and the
 * project's own android/ stays untouched.
 */
const scratch = mkdtempSync(join(tmpdir(), 'prebuild-'));
const read = (path) => readFileSync(join(scratch, path), 'utf8');

/** Permissions that customers are asked for, and those granted without a question. */
const PERMISSIONS = [
  ...['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION', 'CAMERA', 'INTERNET', 'MODIFY_AUDIO_SETTINGS'],
  ...['READ_EXTERNAL_STORAGE', 'RECORD_AUDIO', 'USE_BIOMETRIC', 'USE_FINGERPRINT', 'VIBRATE', 'WRITE_EXTERNAL_STORAGE'],
];

/**
 * Generates the project of one client in scratch and compares it with builds/<client>.json. The
 * generation comes first, since it replaces the android/ folder that everything below reads.
 */
async function check(client, { signedWith, unencrypted }) {
  await generateAndroidProject(client, { cwd: scratch });
  const build = JSON.parse(read(`builds/${client}.json`));
  const gradle = read('android/app/build.gradle');
  const manifest = read('android/app/src/main/AndroidManifest.xml');
  const sources = 'android/app/src/main/java';
  const application = read(`${sources}/${build.applicationId.replaceAll('.', '/')}/MainApplication.kt`);
  assert.match(read(`${sources}/SendOnce.kt`), /fun sendBodiesOnce/);
  // A missing entry becomes undefined instead of an exception, so the comparison names the
  // property that lacks its value.
  const found = (text, pattern) => text.match(pattern)?.[1];

  // Strict, so types count: the version code is captured as text and has to be text in the
  // client's settings. For signedWith the pattern first goes to buildTypes, because signingConfigs
  // can have a block called release as well. Permissions marked "remove" on their line are left
  // out, and sorting makes the order in the manifest irrelevant.
  assert.deepEqual(
    {
      name: found(read('android/app/src/main/res/values/strings.xml'), /name="app_name">(.*?)</),
      applicationId: found(gradle, /applicationId '(.*)'/),
      version: found(gradle, /versionName "(.*)"/),
      versionCode: found(gradle, /versionCode (.*)/),
      signedWith: found(gradle, /buildTypes \{[\s\S]*? release \{[^}]*?signingConfig signingConfigs\.(\w+)/),
      keyFromEnvironment: /signingConfigs \{\s+release \{[^}]*System\.getenv\('ANDROID_KEYSTORE'\)/.test(gradle),
      unencrypted: found(manifest, /usesCleartextTraffic="(.*?)"/),
      backup: found(manifest, /allowBackup="(.*?)"/),
      services: manifest.match(/<service/g),
      sendsOnce: /onCreate\(\) \{\s+super\.onCreate\(\)\s+network\.sendBodiesOnce\(this\)/.test(application),
      permissions: [...manifest.matchAll(/<uses-permission android:name="android\.permission\.(\w+)"(?!.*"remove")/g)]
        .map(([, permission]) => permission)
        .sort(),
    },
    {
      name: build.name,
      applicationId: build.applicationId,
      version: build.version,
      versionCode: build.extra.ANDROID_CODE,
      signedWith,
      keyFromEnvironment: signedWith === 'release',
      unencrypted,
      backup: 'false',
      services: null,
      sendsOnce: true,
      permissions: PERMISSIONS,
    },
    `the native project of "${client}"`,
  );
}

try {
  // Each entry keeps its relative path, so Expo, started with scratch as its working directory,
  // finds the same layout as in the project.
  for (const entry of ['package.json', 'app.config.js', 'index.ts', 'builds', 'src/assets', 'scripts']) {
    cpSync(join(projectRoot, entry), join(scratch, entry), { recursive: true });
  }
  symlinkSync(join(projectRoot, 'node_modules'), join(scratch, 'node_modules'));
  const demo = JSON.parse(read('builds/demo.json'));
  const server = 'https://api.example.org';
  // The overrides follow the spread of the demo client's `extra`, or its servers and version code
  // would win.
  const secondFirm = {
    ...{ name: '第二证券', version: '2.3.4', applicationId: 'org.example.second' },
    extra: { ...demo.extra, API_BASE_URL: server, API_DOC_URL: server, ANDROID_CODE: '17' },
  };
  // The file name is the client's name: 'second' below makes `check` read builds/second.json.
  writeFileSync(join(scratch, 'builds/second.json'), JSON.stringify(secondFirm));

  // The order matters: the second firm is generated over the demo client and the demo client over
  // the second firm, so leftovers show in both directions.
  await check('demo', { signedWith: 'debug', unencrypted: 'true' });
  await check('second', { signedWith: 'release', unencrypted: 'false' });
  await check('demo', { signedWith: 'debug', unencrypted: 'true' });
} catch (error) {
  console.error(error.message);
  process.exitCode = 1;
} finally {
  // Runs after success and failure alike, and removes node_modules only as a link.
  rmSync(scratch, { recursive: true, force: true });
}
