const { withAndroidManifest, withAppBuildGradle } = require('expo/config-plugins');

/** Android refuses every unencrypted connection unless the manifest allows them: only a build that names such a server does. */
const withUnencryptedServers = (config) =>
  withAndroidManifest(config, (manifest) => {
    const [application] = manifest.modResults.manifest.application;
    application.$['android:usesCleartextTraffic'] = String(/"http:/i.test(JSON.stringify(config.extra)));
    return manifest;
  });

/** The release build is signed with the key that the environment names, in place of the template's, which everybody has. */
const withOwnSigningKey = (config) =>
  withAppBuildGradle(config, (gradle) => {
    gradle.modResults.contents = signWithOwnKey(gradle.modResults.contents);
    return gradle;
  });

const SIGNING_CONFIGS = /\n {4}signingConfigs \{\n/;
const SIGNING_OF_RELEASE = /(\n {8}release \{\n(?: {12}.*\n)*? {12}signingConfig signingConfigs\.)debug\n/;

// Read while Gradle runs, so that no secret is written into the project.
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

// Gradle itself would go on and leave the package unsigned.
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
  if (gradle.includes(OWN_KEY)) return gradle; // a project that is generated over itself
  for (const part of [SIGNING_CONFIGS, SIGNING_OF_RELEASE]) {
    if (!part.test(gradle)) throw new Error(`android/app/build.gradle has no place for the signing key: ${part}`);
  }
  return gradle.replace(SIGNING_CONFIGS, OWN_KEY).replace(SIGNING_OF_RELEASE, '$1release\n') + REFUSAL_WITHOUT_KEY;
}

module.exports = { withUnencryptedServers, withOwnSigningKey };
