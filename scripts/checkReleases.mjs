// Runs the release command for two client firms, one after the other, on the machine of a developer with servers of their
// own in .env.local. Each package must have its firm's name, servers, signing key and permissions. Only Gradle is missing:
// in place of its Java runs a script that writes the settings for the package, as Gradle does.
import assert from 'node:assert/strict';
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { askGit, projectRoot, run, stopAllOnExit } from './lib/process.mjs';

// Comes before the first child starts: outside Windows children get process groups of their own,
// so Ctrl-C in the terminal would not reach them.
stopAllOnExit();
delete process.env.EXPO_NO_DOTENV; // set by `npm test`; the release command has to do without
const scratch = mkdtempSync(join(tmpdir(), 'releases-'));
const read = (path) => readFileSync(join(scratch, path), 'utf8');

/** Permissions that customers are asked for, and those granted without a question. */
const PERMISSIONS = [
  ...['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION', 'CAMERA', 'INTERNET', 'MODIFY_AUDIO_SETTINGS'],
  ...['READ_EXTERNAL_STORAGE', 'RECORD_AUDIO', 'USE_BIOMETRIC', 'USE_FINGERPRINT', 'VIBRATE', 'WRITE_EXTERNAL_STORAGE'],
];

/** The working directory is android/. */
const JAVA = `#!/bin/sh
cd ..
made=android/app/build/outputs/apk/release
mkdir -p $made
node node_modules/expo-constants/scripts/getAppConfig.js "$PWD" $made
mv $made/app.config $made/app-release.apk
`;

const release = (client) =>
  run('node', ['scripts/release.mjs'], { cwd: scratch, env: { CLIENT: client, JAVA_HOME: join(scratch, 'jdk') } });

/**
 * Releases one client, then compares the files left in scratch with builds/<client>.json. All
 * clients share the one android/ folder, so calls must be awaited one after the other.
 */
async function check(client, { signedWith, unencrypted }) {
  const { code, output } = await release(client);
  assert.equal(code, 0, output);
  const build = JSON.parse(read(`builds/${client}.json`));
  const gradle = read('android/app/build.gradle');
  const manifest = read('android/app/src/main/AndroidManifest.xml');
  const { extra } = JSON.parse(read(`dist/release/${client}.apk`));
  const sources = 'android/app/src/main/java';
  // The Kotlin file lies in a folder named after the application id: org.example.second gives
  // org/example/second/MainApplication.kt.
  const application = read(`${sources}/${build.applicationId.replaceAll('.', '/')}/MainApplication.kt`);
  assert.match(read(`${sources}/HttpClient.kt`), /fun setUpHttpClient/);
  // Gives the first capture group, or undefined without a match, which then shows up as a
  // difference in the comparison below.
  const found = (text, pattern) => text.match(pattern)?.[1];

  // One strict comparison reports all wrong values together. Captured values are text, so
  // ANDROID_CODE must be text too: '17' matches, the number 17 would not. `services` is null when
  // the manifest has no service, since a global match without hits returns null. The permission
  // pattern skips entries with "remove" later on their line, and the sorted result has to equal
  // the alphabetical PERMISSIONS, duplicates included.
  assert.deepEqual(
    {
      name: found(read('android/app/src/main/res/values/strings.xml'), /name="app_name">(.*?)</),
      applicationId: found(gradle, /applicationId '(.*)'/),
      version: found(gradle, /versionName "(.*)"/),
      versionCode: found(gradle, /versionCode (.*)/),
      signedWith: found(gradle, /buildTypes \{[\s\S]*? release \{[^}]*?signingConfig signingConfigs\.(\w+)/),
      keyFromEnvironment: /signingConfigs \{\s+release \{[^}]*System\.getenv\('ANDROID_KEYSTORE'\)/.test(gradle),
      servers: [extra.API_BASE_URL, extra.API_DOC_URL],
      commit: extra.VERSION_BUILD_INFO.commitHash,
      unencrypted: found(manifest, /usesCleartextTraffic="(.*?)"/),
      backup: found(manifest, /allowBackup="(.*?)"/),
      services: manifest.match(/<service/g),
      hasOwnHttpClient: /onCreate\(\) \{\s+super\.onCreate\(\)\s+network\.setUpHttpClient\(this\)/.test(application),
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
      servers: [build.extra.API_BASE_URL, build.extra.API_DOC_URL],
      commit: await askGit(['rev-parse', 'HEAD'], scratch),
      unencrypted,
      backup: 'false',
      services: null,
      hasOwnHttpClient: true,
      permissions: PERMISSIONS,
    },
    `the package of "${client}"`,
  );
}

try {
  // The scripts are copied, not linked, because lib/process.mjs derives projectRoot from its own
  // location: the copy works on scratch and leaves the real project alone.
  for (const entry of ['package.json', 'app.config.js', 'index.ts', 'builds', 'src/assets', 'scripts']) {
    cpSync(join(projectRoot, entry), join(scratch, entry), { recursive: true });
  }
  // A link spares copying the packages. The removal at the end deletes the link, not the folder
  // behind it.
  symlinkSync(join(projectRoot, 'node_modules'), join(scratch, 'node_modules'));
  mkdirSync(join(scratch, 'jdk/bin'), { recursive: true });
  // Needs the executable bit, as it is started like a program.
  writeFileSync(join(scratch, 'jdk/bin/java'), JAVA, { mode: 0o755 });
  // These servers differ from those in the clients' settings, so the comparison of `servers` fails
  // if they get into a package.
  writeFileSync(join(scratch, '.env.local'), 'API_BASE_URL=http://10.0.0.7:3000\nAPI_DOC_URL=http://10.0.0.7:3000\n');
  await askGit(['init', '--quiet'], scratch);
  // Passed with the command, since a machine without a configured git identity would refuse to
  // commit. The empty commit gives HEAD a hash to compare with.
  const author = ['-c', 'user.name=check', '-c', 'user.email=check@example.org'];
  await askGit([...author, 'commit', '--quiet', '--allow-empty', '--message=Released'], scratch);
  const demo = JSON.parse(read('builds/demo.json'));
  const server = 'https://api.example.org';
  // Starts from the demo client's settings. `settings` is spread last and so wins, and a second
  // call overwrites the file of the first.
  const addSecondFirm = (settings) => {
    const extra = { ...demo.extra, API_BASE_URL: server, API_DOC_URL: server, ANDROID_CODE: '17', ...settings };
    const firm = { name: '第二证券', version: '2.3.4', applicationId: 'org.example.second', extra };
    writeFileSync(join(scratch, 'builds/second.json'), JSON.stringify(firm));
  };

  // Without an override the firm inherits CURRENT_ENV from the demo client, and its release must
  // end with code 1 and name that setting.
  addSecondFirm({});
  const refused = await release('second');
  assert.deepEqual([refused.code, /CURRENT_ENV/.test(refused.output)], [1, true], "a developer's build for customers");
  addSecondFirm({ CURRENT_ENV: 'production' });

  await check('demo', { signedWith: 'debug', unencrypted: 'true' });
  await check('second', { signedWith: 'release', unencrypted: 'false' });
  // The demo client again, now over the second firm's project: a key, name or permission left from
  // that one would show here.
  await check('demo', { signedWith: 'debug', unencrypted: 'true' });
} catch (error) {
  console.error(error.message);
  // Sets the code without exiting at once, so that the cleanup below still runs.
  process.exitCode = 1;
} finally {
  rmSync(scratch, { recursive: true, force: true });
}
