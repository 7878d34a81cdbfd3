/** The settings of a build with this manifest; they are read once, when the module loads. */
function buildWith(manifest: object): typeof import('./buildSettings') {
  // Without the reset, a later row would get the cached module with the settings of the first
  // manifest.
  jest.resetModules();
  // Unlike `jest.mock`, this call is not hoisted, so it can use the argument; it must run before
  // the require below.
  jest.doMock('expo-constants', () => ({ __esModule: true, default: { expoConfig: manifest } }));
  return require('./buildSettings');
}

it.each([
  [
    { APP_NAME: ' 财富 ', DEFAULT_APP_THEME: ' DARK' },
    { APP_NAME: '财富', DEFAULT_APP_THEME: 'dark' },
  ],
  [
    { APP_NAME: '  ', DEFAULT_APP_THEME: 'blue' },
    { APP_NAME: 'manifest name', DEFAULT_APP_THEME: 'light' },
  ],
  [{ CURRENT_ENV: 'development' }, { isDevOrTestApp: true }],
  [{ IOS_BUNDLE_IDENTIFIER: 'dev-kestrel-app' }, { isDevOrTestApp: true }],
  [{ CURRENT_ENV: 'production', IOS_BUNDLE_IDENTIFIER: 'kestrel-app' }, { isDevOrTestApp: false }],
  [
    { AVAILABLE_SERVERS: '[{"API_BASE_URL":"https://a"}]' },
    { DEFAULT_AVAILABLE_SERVERS: [{ API_BASE_URL: 'https://a', API_DOC_URL: 'https://a' }] },
  ],
])('a build with %j has %j', (extra, settings) => {
  // Matches only the listed members, so each row names just the settings it is about.
  expect(buildWith({ name: 'manifest name', version: '1.2.0', extra })).toMatchObject({
    APP_VERSION: '1.2.0',
    ...settings,
  });
});
