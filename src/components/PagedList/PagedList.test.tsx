/*
 * Checks paging, reloading and failures of the list hook, then how the list and the table on
 * screen use it. Most tests run the hook against a mocked server that leaves its requests open; a
 * test picks one by index and answers it, and so decides the order of the responses. Rows, end
 * mark and state are compared as one short text, and the recorded request bodies show which pages
 * were asked for. The first request goes out on mount, so most tests can answer index 0 before
 * they call anything.
 */
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { useLayoutEffect } from 'react';
import { FlatList, Text } from 'react-native';
import { CustomTable } from '@/components/CustomTable';
import type { ApiResult } from '@/services/http/types';
import { PagedList } from '.';
import { readPage } from './readers';
import { rowKeys } from './rowKeys';
import { usePagedList } from './usePagedList';

/**
 * A null `page` is a page without rows unless the count says otherwise; a missing one counts as
 * cut off.
 */
interface Letters {
  page?: string[] | null;
  totalCount?: number | string;
}

interface Request {
  body: { page: number; pageSize: number };
  answer: (data: Letters | null) => Promise<void>;
}

/** The mocked server: each request waits for the test's response; null is a failure. */
function createServer() {
  const requests: Request[] = [];
  const call = (body: Request['body']) =>
    new Promise<ApiResult<Letters>>((resolve) => {
      // Resolving inside an async `act` flushes the updates that follow, so the list can be
      // checked as soon as the answer is awaited.
      const answer = (data: Letters | null) =>
        act(async () => resolve({ error: data === null, success: data !== null, data }));
      requests.push({ body, answer });
    });
  return { requests, call };
}

const letters = (text: string, totalCount?: Letters['totalCount']): Letters => ({ page: [...text], totalCount });
const basics = { read: readPage<string>, query: {}, pageSize: 5, idOf: (row: string) => row };

function openList(options: Partial<Parameters<typeof usePagedList<object, Letters, string>>[0]> = {}) {
  const { requests, call } = createServer();
  const { result, rerender } = renderHook((query: object) => usePagedList({ call, ...basics, query, ...options }), {
    initialProps: {},
  });
  // `void` keeps `act` synchronous: the promise of the action may settle only after the test has
  // answered the request.
  const ask = (what: 'reload' | 'loadMore' | 'retry') => act(() => void result.current[what]());
  const shown = () => `${result.current.rows.join('')}${result.current.hasMore ? '…' : ''} ${result.current.state}`;
  const isOutdated = () => result.current.isOutdated;
  return { requests, ask, shown, isOutdated, rerender };
}

// The end is found by the rows sent, not by those shown: 5 + 5 + 2 reaches the total of 12 with
// only 11 letters listed, since the repeated "e" counts as received.
it('loads page by page to the end, without duplicates', async () => {
  const { requests, ask, shown } = openList({ firstPage: 1 });
  await requests[0]?.answer(letters('abcde', 11));
  ask('loadMore');
  ask('loadMore'); // the end of the list is often reported twice
  await requests[1]?.answer(letters('efghi', 12)); // a new row has moved "e" to the second page
  expect(shown()).toBe('abcdefghi… idle');
  ask('loadMore');
  await requests[2]?.answer(letters('jk', 12)); // "k" is the last, though the new row was never loaded
  expect(shown()).toBe('abcdefghijk idle');
  expect(requests.map(({ body }) => body.page)).toEqual([1, 2, 3]);
});

// A growing list asks for page 0 at twice the size, and the response replaces the rows instead of
// being appended, so "b" now comes before "a".
it('requests the first page with a growing size', async () => {
  const { requests, ask, shown } = openList({ isGrowing: true });
  await requests[0]?.answer(letters('abcde', 7));
  ask('loadMore');
  await requests[1]?.answer(letters('bacdefg', 7));
  expect(shown()).toBe('bacdefg idle');
  expect(requests.map(({ body }) => body)).toEqual([
    { page: 0, pageSize: 5 },
    { page: 0, pageSize: 10 },
  ]);
});

it.each([13, undefined, 0, -1])(
  'continues with the page size that the server really sends: total %p',
  async (total) => {
    const all = 'abcdefghijklm';
    const { requests, ask, shown } = openList({ isGrowing: true });
    let answered = 0;
    const answerAll = async () => {
      // The length is read again on each pass, because an answer may make the list send a further
      // request by itself.
      for (; answered < requests.length; answered += 1) {
        const { page, pageSize } = requests[answered]?.body ?? { page: 0, pageSize: 0 };
        const size = Math.min(pageSize, 6);
        await requests[answered]?.answer(letters(all.slice(page * size, (page + 1) * size), total));
      }
    };
    await answerAll();
    ask('loadMore');
    await answerAll();
    expect(shown()).toBe('abcdefghijkl… idle');
    ask('loadMore');
    await answerAll();
    ask('reload');
    await answerAll();
    expect(shown()).toBe('abcdefghijklm idle');
    const pages = requests.map(({ body: { page, pageSize } }) => `${page}/${pageSize}`).join(' ');
    // The 6 rows for 0/10 reveal the server's limit, so the size becomes 6, and 1/6 brings the sum
    // to 12, enough for the 10 wanted. The single "m" of 2/6 is the end. The reload tries all 3
    // pages at once as 0/18, gets 6 rows and fetches the rest in pages of 6.
    expect(pages).toBe('0/5 0/10 1/6 2/6 0/18 1/6 2/6');
  },
);

// 3 rows don't fill the page of 5, but the total promises more, so the second request is sent
// without `loadMore`. With 6 rows the page is filled, and loading stops before the seventh.
it.each([7, '7'])('goes on after less than a page if the server counts more rows: %p', async (total) => {
  const { requests, shown } = openList();
  await requests[0]?.answer(letters('abc', total));
  await requests[1]?.answer(letters('def', total));
  expect(shown()).toBe('abcdef… idle');
});

// Without a total, only a full page with new rows promises more. The 5 rows for 0/10 do, so 1/5
// follows, and its repeated, empty or null page is the end. Without that rule, a server that
// repeats its last page would keep the list loading.
it.each([
  ['of the same length', 'abcde'],
  ['without rows', ''],
  ['without a list', null],
])('ends at a page %s that brings nothing new, also in a reload, if the server counts no rows', async (_, next) => {
  const { requests, ask, shown } = openList({ isGrowing: true });
  const further = { page: next === null ? null : [...next] };
  await requests[0]?.answer(letters('abcde'));
  for (const what of ['loadMore', 'reload'] as const) {
    ask(what);
    await requests.at(-1)?.answer(letters('abcde'));
    await requests.at(-1)?.answer(further);
    expect(shown()).toBe('abcde idle');
  }
  expect(requests.map(({ body: { page, pageSize } }) => `${page}/${pageSize}`).join(' ')).toBe('0/5 0/10 1/5 0/10 1/5');
});

// With `fullFrom` at 2, the 3 rows for 0/8 are not the end, and they are enough to be kept when
// 1/3 fails. The reload asks for 9, three pages of 3. There "gh" is the end, because a follow-up
// page is full only with 3 rows.
it('loads a long page in parts if the server sends fewer rows at once and counts none', async () => {
  const { requests, ask, shown } = openList({ isGrowing: true, pageSize: 8, fullFrom: 2 });
  await requests[0]?.answer(letters('abc'));
  await requests[1]?.answer(null);
  expect(shown()).toBe('abc… idle');
  ask('reload');
  for (const part of ['abc', 'def', 'gh']) await requests.at(-1)?.answer(letters(part));
  expect(shown()).toBe('abcdefgh idle');
  expect(requests.map(({ body: { page, pageSize } }) => `${page}/${pageSize}`).join(' ')).toBe('0/8 1/3 0/9 1/3 2/3');
});

// `{}` has no list and counts as a failure. The first time, the larger request has already brought
// "f" and "g", so the list stays idle; the second time `loadMore` brings nothing, and the failure
// shows.
it('keeps what has come when the request for further rows, which may not exist, fails', async () => {
  const { requests, ask, shown } = openList({ isGrowing: true });
  await requests[0]?.answer(letters('abcde'));
  ask('loadMore');
  await requests[1]?.answer(letters('abcdefg'));
  await requests[2]?.answer({});
  expect(shown()).toBe('abcdefg… idle');
  ask('loadMore');
  await requests[3]?.answer({});
  expect(shown()).toBe('abcdefg… failed');
  ask('reload');
  await requests[4]?.answer(letters('abcdefg'));
  expect(shown()).toBe('abcdefg… idle');
});

// With a total of 5 and no rows received, a null list is a failure and the rows stay. Without a
// total it is an empty page and clears them.
it('takes no list for an empty one, unless the server counts more rows', async () => {
  const { requests, ask, shown } = openList();
  await requests[0]?.answer(letters('abcde'));
  ask('reload');
  await requests[1]?.answer({ page: null, totalCount: 5 });
  expect(shown()).toBe('abcde… idle');
  ask('reload');
  await requests[2]?.answer({ page: null });
  expect(shown()).toBe(' idle');
});

// "c" and "d" are known from the first page and are dropped in both cases. Only with the flag are
// ids also compared within a page, which drops the second "a" and the second "f".
it.each([
  [undefined, 'aabcdffg… idle'],
  [true, 'abcdfg… idle'],
])(
  'drops what a later page repeats; only instruments are also listed once in a page: %p',
  async (isOfInstruments, all) => {
    const { requests, ask, shown } = openList({ isOfInstruments });
    await requests[0]?.answer(letters('aabcd'));
    ask('loadMore');
    await requests[1]?.answer(letters('cdffg'));
    expect(shown()).toBe(all);
  },
);

// The first "a" and "b" have their ids as keys, the repeats "a#1" and "b#1". A new "c" in front
// doesn't change their counts.
it('keeps the keys of rows when others come in front of them, also of those that share an id', () => {
  const keys = rowKeys([...'abab', ''], (id) => id);
  expect(new Set(keys).size).toBe(5);
  expect(rowKeys([...'cabab', ''], (id) => id).slice(1)).toEqual(keys);
});

it('keeps rows and page number when a request fails or its response is cut off', async () => {
  const { requests, ask, shown } = openList();
  await requests[0]?.answer(letters('abcde', 8));
  // Only a success advances the page number: retries ask for page 0 here, and for page 1 once
  // `loadMore` has failed there.
  for (const failure of [null, {}]) {
    ask('retry');
    await requests.at(-1)?.answer(failure);
    expect(shown()).toBe('abcde… failed');
  }
  ask('loadMore');
  await requests.at(-1)?.answer(null);
  ask('retry');
  expect(requests.map(({ body }) => body.page)).toEqual([0, 0, 0, 1, 1]);
});

// The first response has 5 rows, a full page, though `prepare` leaves 4. Counting those 4 would
// end the list too early.
it('finds the end by the number of rows that the server sent, not by those that are left after filtering', async () => {
  const prepare = (rows: readonly string[]) => rows.filter((row) => row !== 'b');
  const { requests, ask, shown } = openList({ prepare });
  await requests[0]?.answer(letters('abcde'));
  expect(shown()).toBe('acde… idle');
  ask('loadMore');
  await requests[1]?.answer(letters('fg'));
  expect(shown()).toBe('acdefg idle');
});

it('drops late responses, and at once the rows of another query; a reload brings a page that it overtakes', async () => {
  const { requests, ask, shown, rerender } = openList();
  await requests[0]?.answer(letters('bcdef', 9));
  ask('loadMore');
  ask('reload');
  // This answers the reload before the older request for the next page. Its 10 rows replace the
  // list, so the late "ghi" must not be added.
  await requests[2]?.answer(letters('abcdefghij', 12));
  await requests[1]?.answer(letters('ghi', 9));
  expect(shown()).toBe('abcdefghij… idle');
  rerender({ status: 'Filled' });
  expect(shown()).toBe(' loading');
  await requests[3]?.answer(null);
  expect(shown()).toBe(' failed');
});

// Unlike `retry`, a `reload` leaves the state idle while it runs and also when it fails.
it('shows nothing of a reload that nobody has asked for, until it succeeds', async () => {
  const { requests, ask, shown } = openList();
  await requests[0]?.answer(letters('ab', 2));
  ask('reload');
  expect(shown()).toBe('ab idle');
  await requests[1]?.answer(null);
  expect(shown()).toBe('ab idle');
  ask('reload');
  await requests[2]?.answer(letters('abc', 3));
  expect(shown()).toBe('abc idle');
});

// After two pages of 5, the reload asks for 10 rows at once, yet progress still counts as two
// pages of 5, so page 2 is next. Another query starts over with 0/5.
it('reloads as many rows as it has, so that the scroll position stays', async () => {
  const { requests, ask, shown, rerender } = openList();
  await requests[0]?.answer(letters('abcde', 12));
  ask('loadMore');
  await requests[1]?.answer(letters('fghij', 12));
  ask('reload');
  await requests[2]?.answer(letters('Abcdefghij', 12));
  expect(shown()).toBe('Abcdefghij… idle');
  ask('loadMore');
  await requests[3]?.answer(letters('kl', 12));
  expect(shown()).toBe('Abcdefghijkl idle');
  rerender({ status: 'Filled' });
  expect(requests.map(({ body: { page, pageSize } }) => `${page} ${pageSize}`)).toEqual([
    '0 5',
    '1 5',
    '0 10',
    '2 5',
    '0 5',
  ]);
});

// `read` gives no total, so the page count decides; the full second page alone would promise more.
it("ends when the server's page count is reached, even after a full page", async () => {
  const { requests, ask, shown } = openList({ read: ({ page }) => ({ rows: page, pageCount: 2 }) });
  await requests[0]?.answer(letters('abcde'));
  ask('loadMore');
  await requests[1]?.answer(letters('fghij'));
  expect(shown()).toBe('abcdefghij idle');
});

it('keeps the rows of another order until the new ones are loaded, and marks them as outdated', async () => {
  const { requests, rerender, shown, isOutdated } = openList({ keepsRows: true });
  await requests[0]?.answer(letters('abc'));
  rerender({ order: 'desc' });
  expect([shown(), isOutdated()]).toEqual(['abc loading', true]);
  await requests[1]?.answer(letters('cba'));
  expect([shown(), isOutdated()]).toEqual(['cba idle', false]);
});

// `left` is expected after a reload, whose failure is quiet; `other` after a change of order,
// where a failure shows and the old rows go in spite of `keepsRows`.
it.each([
  [true, 'abcde… idle', ' failed'],
  [false, ' idle', ' idle'],
])(
  'an answer without rows counts as a failure for a list that is never empty: %s',
  async (isNeverEmpty, left, other) => {
    const { requests, ask, rerender, shown } = openList({ isNeverEmpty, keepsRows: true });
    await requests[0]?.answer(letters('abcde', 7));
    ask('reload');
    await requests[1]?.answer(letters('', 0));
    expect(shown()).toBe(left);
    rerender({ order: 'desc' });
    await requests[2]?.answer(letters('', 0));
    expect(shown()).toBe(other);
  },
);

it('shows an empty list as loading for at least a moment, and one with rows at once', async () => {
  jest.useFakeTimers();
  const { requests, ask, shown } = openList({ minLoadingDuration: 1000 });
  const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
  await pass(200);
  await requests[0]?.answer(letters('', 0));
  await pass(700);
  expect(shown()).toBe(' loading');
  // 200 + 700 + 100 makes 1000 ms since loading began; the wait doesn't start with the response at
  // 200.
  await pass(100);
  expect(shown()).toBe(' idle');
  ask('reload');
  await requests[1]?.answer(letters('a', 1));
  expect(shown()).toBe('a idle');
  jest.useRealTimers();
});

it('neither sends nor shows anything for an empty search, if told so', async () => {
  const { requests, shown, rerender } = openList({ disableFetchOnEmptySearch: true });
  rerender({ keywordLike: 'a' });
  await requests.at(-1)?.answer(letters('a', 1));
  // Only the difference matters, so the test leaves open whether the initial query without a
  // keyword sends a request.
  const soFar = requests.length;
  rerender({ keywordLike: '' });
  expect([shown(), requests.length]).toEqual([' idle', soFar]);
});

type Kind = 'list' | 'table';

let reload: () => Promise<boolean>;
function Page({ call, kind }: { call: ReturnType<typeof createServer>['call']; kind: Kind }) {
  // The total isn't passed on, so in these tests 5 rows promise more and a shorter page is the
  // end.
  const read = ({ page }: Letters) => ({ rows: page?.map((name) => ({ name })) });
  const list = usePagedList({ ...basics, call, read, idOf: ({ name }) => name });
  useLayoutEffect(() => {
    reload = list.reload;
  });
  if (kind === 'table') {
    return <CustomTable list={list} noDataTitle="暂无记录" columns={[{ title: '名称', dataIndex: 'name' }]} />;
  }
  return <PagedList list={list} emptyText="暂无记录" renderItem={({ item }) => <Text>{item.name}</Text>} />;
}

it.each<Kind>(['list', 'table'])('a first page that fails makes no empty %s, and can be retried', async (kind) => {
  const { requests, call } = createServer();
  render(<Page call={call} kind={kind} />);
  await requests[0]?.answer(null);
  expect(screen.queryByText('暂无记录')).toBeNull();
  expect(screen.getByText('加载失败')).toBeTruthy();
  fireEvent.press(screen.getByText('重新加载'));
  await requests[1]?.answer(letters('a'));
  expect(screen.getByText('a')).toBeTruthy();
});

it('requests the next page again when a reload has replaced its request', async () => {
  const { requests, call } = createServer();
  render(<Page call={call} kind="list" />);
  await requests[0]?.answer(letters('abcde', 8));
  // Read after the first response, because `onContentSizeChange` reports the row count of its own
  // render; older props would report 0, and the list would count as unmeasured.
  const list = screen.UNSAFE_getByType(FlatList).props;
  act(() => {
    list.onLayout({ nativeEvent: { layout: { height: 500 } } });
    // 400 - 0 - 500 is below 30% of 500, so this requests page 1 at once, before the reload
    // overtakes it.
    list.onContentSizeChange(390, 400); // the rows don't fill the screen
    void reload();
  });
  // No scroll or layout event follows: the new rows alone must make the list look for its end
  // again.
  await requests[2]?.answer(letters('abcde', 8));
  expect(requests.map(({ body }) => body.page)).toEqual([0, 1, 0, 1]);
});
