/*
 * Checks the watchlist store from outside: each test starts requests, answers them in a chosen
 * order and compares the state as one short string. The requests stay open until a test answers
 * them, which makes it possible to let a stored list, a user's change or the end of the session
 * come in between.
 */
import { readJson, writeJson } from '@/platform/storage';
import { endSession, startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { loadWatchlist, restoreWatchlist, setListed, useWatchlistStore } from './watchlist';

let requests: SentRequest[];
const login = () =>
  startCapitalLogin({ token: 'a token of more than 20 characters', refreshToken: 'r', expiredAt: 4e9 });
const content = (...ids: string[]) => ({ content: ids.map((instrumentId) => ({ instrumentId })) });
/**
 * Gives the ids of the rows, then the filled stars: "AB / AB" for two listed instruments, " / "
 * for an empty list, and "nothing / " while no list is known.
 */
const shown = () => {
  const { rows, listedIds, hasFailed } = useWatchlistStore.getState();
  const ids = rows ? rows.map(({ instrumentId }) => instrumentId).join('') : 'nothing';
  return `${ids} / ${[...listedIds].join('')}${hasFailed ? ' failed' : ''}`;
};

beforeEach(async () => {
  jest.useFakeTimers();
  requests = fakeTransport();
  await endSession([]);
  await login();
  // Emptied in place, since the transport adds to this same array; requests[0] is then the first
  // one of the test itself.
  requests.length = 0;
});
afterEach(() => jest.useRealTimers());

it('shows the stored list until the server has responded, and keeps it when the response is cut off', async () => {
  // The entry without an id must be dropped on reading, so only A and B appear.
  await writeJson('optional_list_cache_me', { data: [...content('A', 'B').content, {}], ts: 1 });
  void loadWatchlist();
  await restoreWatchlist('me');
  await settled();
  expect(shown()).toBe('AB / AB');
  await requests[0]?.answer(200, content('B', 'C'));
  expect(shown()).toBe('BC / BC');
  await restoreWatchlist('me');
  // Neither body has a list or a count. With B and C known, that counts as a failure and the rows
  // stay, whereas the explicit empty list below removes them.
  for (const body of ['', {}]) {
    void loadWatchlist();
    await settled();
    await requests.at(-1)?.answer(200, body);
    expect(shown()).toBe('BC / BC failed');
  }
  void loadWatchlist();
  await settled();
  await requests.at(-1)?.answer(200, content());
  expect(shown()).toBe(' / ');
});

it.each(['', 'null', {}, { content: null }, { totalCount: 0 }])(
  'a new user has no rows when the response is %j',
  async (body) => {
    // No rows are known yet, so even a response without a list is taken as an empty one.
    void loadWatchlist();
    await settled();
    await requests[0]?.answer(200, body);
    expect(shown()).toBe(' / ');
  },
);

it('known rows go with a count of 0', async () => {
  for (const body of [content('A'), { totalCount: 0, content: null }]) {
    void loadWatchlist();
    await settled();
    await requests.at(-1)?.answer(200, body);
  }
  expect(shown()).toBe(' / ');
});

it('stores a list that arrives before the name of the user', async () => {
  void loadWatchlist();
  await settled();
  await requests[0]?.answer(200, content('A'));
  // Rows are already loaded, so this call writes them under the name instead of reading.
  await restoreWatchlist('new');
  expect(await readJson('optional_list_cache_new', {})).toMatchObject({ data: content('A').content });
});

it('ignores a response requested before the user changed the list', async () => {
  void loadWatchlist();
  await settled();
  await requests[0]?.answer(200, content('A', 'B'));
  void loadWatchlist();
  // The requests are now 1 for the list, 2 for removing A and 3 for adding C.
  const removed = setListed('A', false);
  const added = setListed('C', true);
  await settled();
  await requests[2]?.answer(200);
  // This list was requested before A was removed, so it must not bring A back.
  await requests[1]?.answer(200, content('A', 'B'));
  expect(shown()).toBe('B / B');
  void loadWatchlist();
  await settled();
  // Adding C starts a load of its own, request 5, which replaces request 4; the answer to 4
  // without C is therefore ignored.
  await requests[3]?.answer(200);
  await Promise.all([removed, added]);
  await settled();
  await requests[4]?.answer(200, content('B'));
  await requests[5]?.answer(200, content('B', 'C'));
  expect(shown()).toBe('BC / BC');
});

it('is empty for the next user', async () => {
  void loadWatchlist();
  await settled();
  await endSession([]);
  await login();
  // The load compares only the count of changes, not the session, so this late answer has to be
  // stopped before it reaches the store.
  await requests[0]?.answer(200, content('A'));
  expect(shown()).toBe('nothing / ');
});
