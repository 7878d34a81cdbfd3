import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { BackOfficePage } from '@/services/http/api/records';
import { latestOnly } from '@/services/http/latestOnly';
import type { ApiCall } from '@/services/http/types';

interface PagedListOptions<Query, Row> {
  /** Its answers count from page 0. */
  call: ApiCall<Query & { page: number; pageSize: number }, BackOfficePage<Row>>;
  query: Query;
  pageSize: number;
  /** Rows that are listed already are dropped: new ones push the others on to the next page. */
  idOf: (row: Row) => string;
}

export type PagedState = 'loading' | 'loadingMore' | 'idle' | 'failed';

interface Pages<Row> {
  rows: Row[];
  /** The last one that came. */
  page: number;
  total: number;
  state: PagedState;
}

/** A list that the server hands out page by page. The newest request wins, and only an answer moves the page on. */
export function usePagedList<Query, Row>({ call, query, pageSize, idOf }: PagedListOptions<Query, Row>) {
  const [load] = useState(() => latestOnly(call));
  useEffect(() => load.abort, [load]);
  const [pages, setPages] = useState<Pages<Row>>({ rows: [], page: 0, total: 0, state: 'loading' });
  const { rows, page, total, state } = pages;
  const hasMore = rows.length < total;

  // The end of a list is reported more than once before the next drawing, and until then `page` is the old one.
  const isBusy = useRef(false);
  useLayoutEffect(() => {
    isBusy.current = state === 'loading' || state === 'loadingMore';
  }, [state]);

  /** Starts from the first page; the present rows stay until it is there. Resolves to whether it came. */
  const reload = async (): Promise<boolean> => {
    isBusy.current = true;
    setPages((current) => ({ ...current, state: 'loading' }));
    const result = await load({ ...query, page: 0, pageSize });
    if (!result) return false; // the newer request tells how it goes on
    const { page: first = [], totalCount = 0 } = result.data ?? {};
    setPages((current) =>
      result.success ? { rows: first, page: 0, total: totalCount, state: 'idle' } : { ...current, state: 'failed' },
    );
    return result.success;
  };

  const loadMore = async (): Promise<void> => {
    if (!hasMore || isBusy.current) return;
    isBusy.current = true;
    setPages({ ...pages, state: 'loadingMore' });
    const result = await load({ ...query, page: page + 1, pageSize });
    if (!result) return;
    const { page: next = [], totalCount = 0 } = result.data ?? {};
    if (!result.success) {
      setPages({ ...pages, state: 'failed' });
      return;
    }
    const listed = new Set(rows.map(idOf));
    const all = [...rows, ...next.filter((row) => !listed.has(idOf(row)))];
    // an empty page ends the list, whatever the server counts
    setPages({ rows: all, page: page + 1, total: next.length > 0 ? totalCount : all.length, state: 'idle' });
  };

  return { rows, state, hasMore, reload, loadMore };
}
