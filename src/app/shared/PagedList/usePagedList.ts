import { useEffect, useRef, useState } from 'react';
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

/** A list that the server hands out page by page. The newest request wins, and only an answer moves the page on. */
export function usePagedList<Query, Row>({ call, query, pageSize, idOf }: PagedListOptions<Query, Row>) {
  const [load] = useState(() => latestOnly(call));
  useEffect(() => load.abort, [load]);
  const isBusy = useRef(false); // the end of a list is reported more than once before the next drawing
  const [state, setState] = useState<PagedState>('loading');
  const [{ rows, page, total }, setList] = useState({ rows: [] as Row[], page: 0, total: 0 });
  const hasMore = rows.length < total;

  const loadPage = async (wanted: number): Promise<BackOfficePage<Row> | undefined> => {
    isBusy.current = true;
    setState(wanted === 0 ? 'loading' : 'loadingMore');
    const result = await load({ ...query, page: wanted, pageSize });
    if (!result) return undefined; // the newer request tells how it goes on
    isBusy.current = false;
    setState(result.success ? 'idle' : 'failed');
    return result.success ? { page: result.data?.page ?? [], totalCount: result.data?.totalCount ?? 0 } : undefined;
  };

  /** Starts from the first page; the present rows stay until it is there. Resolves to whether it came. */
  const reload = async (): Promise<boolean> => {
    const first = await loadPage(0);
    if (first) setList({ rows: first.page, page: 0, total: first.totalCount });
    return first !== undefined;
  };

  const loadMore = async (): Promise<void> => {
    if (!hasMore || isBusy.current) return;
    const next = await loadPage(page + 1);
    if (!next) return;
    const listed = new Set(rows.map(idOf));
    const added = next.page.filter((row) => !listed.has(idOf(row)));
    // an empty page ends the list, whatever the server counts
    const all = [...rows, ...added];
    setList({ rows: all, page: page + 1, total: next.page.length > 0 ? next.totalCount : all.length });
  };

  return { rows, state, hasMore, reload, loadMore };
}
