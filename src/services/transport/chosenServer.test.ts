/*
 * Writes raw text under the storage keys and checks what the two readers make of it, so stored
 * choices, damaged records and the fallback to the build's settings run through the real parsing.
 * Only the build's constants are replaced.
 */
import { storage } from '@/platform/storage';
import { getApiUrl, getAvailableServers } from './chosenServer';

jest.mock('expo-constants', () => ({
  __esModule: true,
  default: {
    expoConfig: {
      extra: {
        API_BASE_URL: 'https://build/',
        API_DOC_URL: 'https://build-doc',
        AVAILABLE_SERVERS: [{ API_BASE_URL: 'https://spare' }],
      },
    },
  },
}));

/**
 * The configured address ends in a slash, which is gone here; the spare server below has no
 * document address and gets its base address instead.
 */
const buildServer = { baseUrl: 'https://build', docUrl: 'https://build-doc' };
const buildList = [{ API_BASE_URL: 'https://spare', API_DOC_URL: 'https://spare' }];
const server = { API_BASE_URL: 'https://a', API_DOC_URL: 'https://a' };

beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}));
afterEach(() => jest.restoreAllMocks());

it('follows a switch of the server at the next call', async () => {
  const chosen = { baseUrl: 'https://b', docUrl: 'https://d', source: 'manual' };
  await storage.setItem('customApiUrl', JSON.stringify(chosen));
  expect(await getApiUrl()).toEqual(chosen);
  await storage.setItem('customApiUrl', JSON.stringify({ ...chosen, baseUrl: 'https://b/' }));
  expect(await getApiUrl()).toEqual(chosen);
  // The first is valid JSON without a server, the second is cut off and can't be parsed; both must
  // lead to the build's server.
  for (const damaged of ['null', '{"baseUrl"']) {
    await storage.setItem('customApiUrl', damaged);
    expect(await getApiUrl()).toEqual(buildServer);
  }
  await storage.removeItem('customApiUrl');
  expect(await getApiUrl()).toEqual(buildServer);
});

it.each([
  ['{"systemVariable":{"AVAILABLE_SERVERS":[{"API_BASE_URL":"https://a"}]}}', [server]],
  ['{"systemVariable":{"AVAILABLE_SERVERS":[]}}', buildList],
  ['{"fetchTime":1}', buildList],
  ['{', buildList],
])('offers the servers of the stored configuration %s', async (config, servers) => {
  await storage.setItem('systemConfig', config);
  expect(await getAvailableServers()).toEqual(servers);
});

it('reports an unreadable store for the server in use, but not for the list to choose from', async () => {
  // Both readers meet the same rejection: getApiUrl passes it on, while getAvailableServers
  // catches it and falls back.
  jest.spyOn(storage, 'getItem').mockRejectedValue(new Error('disk'));
  await expect(getApiUrl()).rejects.toThrow('disk');
  expect(await getAvailableServers()).toEqual(buildList);
});
