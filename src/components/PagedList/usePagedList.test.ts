/*
 * Tests the hook with its default options on pages of letters in the back office format. `call`
 * records each request and leaves its promise open, so a test settles requests by index, also out
 * of order. Rows, end mark and state are compared as one text.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { BackOfficePage } from '@/services/http/api/records';
import type { ApiResult } from '@/services/http/types';
import { usePagedList } from './usePagedList';

type Answer = ApiResult<BackOfficePage<string>>;

/** A list of letters, whose requests the test answers in the order it likes. */
function openList() {
  const requests: { page: number; answer: (rows: string | null, totalCount?: number) => Promise<void> }[] = [];
  const call = ({ page }: { page: number }) =>
    new Promise<Answer>((resolve) => {
      // By default each page reports 12 rows in total, so a short page alone is not the end.
      const answer = (rows: string | null, totalCount = 12) =>
        act(async () =>
          resolve(
            rows === null
              ? { error: true, success: false, data: null }
              : { error: false, success: true, data: { page: [...rows], totalCount } },
          ),
        );
      requests.push({ page, answer });
    });
  const { result } = renderHook(() => usePagedList({ call, query: {}, pageSize: 5, idOf: (row: string) => row }));
  const ask = (what: 'reload' | 'loadMore') => act(() => void result.current[what]());
  const shown = () => `${result.current.rows.join('')}${result.current.hasMore ? '…' : ''} ${result.current.state}`;
  return { requests, ask, shown };
}

it('goes on page by page to the end, each row once', async () => {
  const { requests, ask, shown } = openList();
  // The first request is still open, and this adds no second one: page 0 occurs once in the pages
  // compared below.
  ask('reload');
  await requests[0]?.answer('abcde');
  ask('loadMore');
  ask('loadMore'); // the end of the list is often reported twice
  await requests[1]?.answer('efghi'); // a new message has moved "e" on to the second page
  expect(shown()).toBe('abcdefghi… idle');
  ask('loadMore');
  // An empty page is the end, though only 10 of the 12 counted rows have come.
  await requests[2]?.answer('');
  expect(shown()).toBe('abcdefghi idle');
  ask('loadMore');
  expect(requests.map(({ page }) => page)).toEqual([0, 1, 2]);
});

it('asks for the same page again after a failure', async () => {
  const { requests, ask, shown } = openList();
  ask('reload');
  await requests[0]?.answer('ab');
  ask('loadMore');
  await requests[1]?.answer(null);
  expect(shown()).toBe('ab… failed');
  ask('loadMore');
  // A failed page isn't counted as loaded, so page 1 is expected again, not 2.
  expect(requests[2]?.page).toBe(1);
});

it('lets a reload overtake the next page', async () => {
  const { requests, ask, shown } = openList();
  ask('reload');
  await requests[0]?.answer('bc');
  ask('loadMore');
  ask('reload');
  await requests[2]?.answer('ab');
  // The older request is answered last, and its "d" and "e" must not appear.
  await requests[1]?.answer('de');
  expect(shown()).toBe('ab… idle');
});
