const { copyFileSync } = require('node:fs');
const { join } = require('node:path');
const {
  withAndroidManifest,
  withAppBuildGradle,
  withDangerousMod,
  withMainApplication,
} = require('expo/config-plugins');

/** Allows http connections only in builds with an http server: Android blocks them by default. */
const withUnencryptedServers = (config) =>
  withAndroidManifest(config, (manifest) => {
    const [application] = manifest.modResults.manifest.application;
    application.$['android:usesCleartextTraffic'] = String(/"http:/i.test(JSON.stringify(config.extra)));
    return manifest;
  });

const APP_START = '    super.onCreate()\n';
const HTTP_CLIENT = '    network.setUpHttpClient(this)\n';

/** Gives the app the HTTP client of android/HttpClient.kt, which neither repeats orders nor keeps responses on disk. */
const withOwnHttpClient = (config) => {
  const withCode = withDangerousMod(config, [
    'android',
    (project) => {
      const sources = join(project.modRequest.platformProjectRoot, 'app/src/main/java');
      copyFileSync(join(__dirname, 'android/HttpClient.kt'), join(sources, 'HttpClient.kt'));
      return project;
    },
  ]);
  return withMainApplication(withCode, (application) => {
    const { contents } = application.modResults;
    if (!contents.includes(APP_START)) throw new Error('MainApplication.kt has no place for the HTTP client');
    const isDone = contents.includes(HTTP_CLIENT); // the project was generated before
    application.modResults.contents = isDone ? contents : contents.replace(APP_START, APP_START + HTTP_CLIENT);
    return application;
  });
};

/** Signs the release build with the key from the environment. The template's key is public. */
const withOwnSigningKey = (config) =>
  withAppBuildGradle(config, (gradle) => {
    gradle.modResults.contents = signWithOwnKey(gradle.modResults.contents);
    return gradle;
  });

const SIGNING_CONFIGS = /\n {4}signingConfigs \{\n/;
const SIGNING_OF_RELEASE = /(\n {8}release \{\n(?: {12}.*\n)*? {12}signingConfig signingConfigs\.)debug\n/;

// Read by Gradle at build time, so that no secret is written into the project.
const OWN_KEY = `
    signingConfigs {
        release {
            def keystore = System.getenv('ANDROID_KEYSTORE')
            storeFile = keystore ? file(keystore) : null
            storePassword = System.getenv('ANDROID_KEYSTORE_PASSWORD')
            keyAlias = System.getenv('ANDROID_KEY_ALIAS')
            keyPassword = System.getenv('ANDROID_KEY_PASSWORD')
        }
`;

// Otherwise Gradle would build an unsigned package.
const REFUSAL_WITHOUT_KEY = `
gradle.taskGraph.whenReady { graph ->
    def missing = ['ANDROID_KEYSTORE', 'ANDROID_KEYSTORE_PASSWORD', 'ANDROID_KEY_ALIAS', 'ANDROID_KEY_PASSWORD'].findAll { !System.getenv(it) }
    def makesRelease = ['packageRelease', 'signReleaseBundle'].any { graph.hasTask(project.path + ':' + it) }
    if (makesRelease && missing) {
        throw new GradleException('A release is signed with the key of its firm. Not set in the environment: ' + missing.join(', '))
    }
}
`;

function signWithOwnKey(gradle) {
  if (gradle.includes(OWN_KEY)) return gradle; // the project was generated before
  for (const part of [SIGNING_CONFIGS, SIGNING_OF_RELEASE]) {
    if (!part.test(gradle)) throw new Error(`android/app/build.gradle has no place for the signing key: ${part}`);
  }
  return gradle.replace(SIGNING_CONFIGS, OWN_KEY).replace(SIGNING_OF_RELEASE, '$1release\n') + REFUSAL_WITHOUT_KEY;
}

module.exports = { withUnencryptedServers, withOwnHttpClient, withOwnSigningKey };
