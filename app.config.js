const { readFileSync } = require('node:fs');
const { join } = require('node:path');
const { withOwnHttpClient, withOwnSigningKey, withUnencryptedServers } = require('./scripts/androidPlugins');

/** The settings file of one client firm: `CLIENT=demo` reads builds/demo.json. */
const client = process.env.CLIENT ?? 'demo';
if (!/^[\w-]+$/.test(client)) throw new Error(`CLIENT must be the name of a file in builds/, not "${client}"`);
const build = JSON.parse(readFileSync(join(__dirname, 'builds', `${client}.json`), 'utf8'));

/** API_BASE_URL and API_DOC_URL in the environment point a development build at another back end. */
const serverFromEnvironment = Object.fromEntries(
  ['API_BASE_URL', 'API_DOC_URL'].flatMap((key) => (process.env[key] ? [[key, process.env[key]]] : [])),
);

/** Where a release comes from, set by scripts/release.mjs. */
const buildInfo = process.env.VERSION_BUILD_INFO;

const logo = './src/assets/images/logo.png';

/** @type {import('expo/config').ExpoConfig} */
module.exports = {
  name: build.name,
  slug: `broker-${client}`,
  version: build.version,
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  platforms: ['android', 'ios', 'web'],
  icon: logo,
  android: {
    package: build.applicationId,
    versionCode: Number(build.extra.ANDROID_CODE),
    allowBackup: false, // account lists and logs stay on the phone
    adaptiveIcon: { foregroundImage: './src/assets/images/logoForeground.png', backgroundColor: '#2B69E4' },
    blockedPermissions: ['android.permission.SYSTEM_ALERT_WINDOW'], // added by the template, not needed
  },
  ios: { bundleIdentifier: build.applicationId, buildNumber: String(build.extra.IOS_CODE) },
  web: { bundler: 'metro', output: 'single', lang: 'zh-CN' },
  plugins: [
    'expo-secure-store',
    'expo-font',
    // Without an image the splash screen is an empty window until the first page is ready.
    [
      'expo-splash-screen',
      { image: logo, backgroundColor: '#FFFFFF', dark: { image: logo, backgroundColor: '#07141F' } },
    ],
    'expo-status-bar',
    ['expo-navigation-bar', { enforceContrast: false }], // transparent: the app's own background shows through
    'expo-location',
    [
      'expo-image-picker',
      {
        photosPermission: '用于选择需要上传的凭证和证件照片',
        cameraPermission: '用于拍摄需要上传的凭证、证件和身份验证视频',
        microphonePermission: '用于录制身份验证视频',
      },
    ],
    ['expo-camera', { barcodeScannerEnabled: false }],
    'expo-video',
    ['expo-audio', { enableBackgroundPlayback: false }],
    withUnencryptedServers,
    withOwnHttpClient,
    ...(client === 'demo' ? [] : [withOwnSigningKey]),
  ],
  experiments: { reactCompiler: true },
  extra: { ...build.extra, ...serverFromEnvironment, ...(buildInfo && { VERSION_BUILD_INFO: JSON.parse(buildInfo) }) },
};
