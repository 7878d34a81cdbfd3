/*
 * Checks how server lists are read, one rule per row: the title, the raw value and the list
 * expected from it.
 */
import { parseAvailableServers } from './availableServers';

/**
 * Already in its final form, so rows can expect it back unchanged.
 */
const server = { API_BASE_URL: 'https://a', API_DOC_URL: 'https://a' };

it.each([
  [
    'trims the URLs and takes the slashes off their ends',
    [{ API_BASE_URL: ' https://a/ ', API_DOC_URL: ' https://d// ' }],
    [{ ...server, API_DOC_URL: 'https://d' }],
  ],
  ['takes the base URL for a blank document URL', [{ API_BASE_URL: 'https://a ', API_DOC_URL: ' ' }], [server]],
  [
    'drops entries without a base URL',
    [null, 'x', [], {}, { API_BASE_URL: ' ' }, { API_BASE_URL: 5 }, server],
    [server],
  ],
  ['drops members of a wrong kind', [{ ...server, name: 5, login_names: '138', zone: 1 }], [{ ...server, zone: 1 }]],
  [
    'keeps names',
    [{ ...server, name: '上海', login_names: ['138'] }],
    [{ ...server, name: '上海', login_names: ['138'] }],
  ],
  ['reads JSON text', ` ${JSON.stringify([server])}`, [server]],
  ['takes a record for no list', JSON.stringify(server), []],
  ['takes a blank text for no list', ' ', []],
  ['takes nothing for no list', null, []],
])('%s', (_rule, value, servers) => {
  // Strict equality also tells a missing member from an undefined one, so a name of 5 must leave
  // no key behind.
  expect(parseAvailableServers(value)).toStrictEqual(servers);
});
