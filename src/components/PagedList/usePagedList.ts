import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { latestOnly } from '@/services/http/latestOnly';
import type { ApiCall, FetchOptions } from '@/services/http/types';
import type { ListPage } from './readers';

interface PageBody {
  page: number;
  pageSize: number;
}

interface PagedListOptions<Query, Answer, Row> {
  call: ApiCall<Query & PageBody, Answer>;
  /** One of `readers.ts`, or a reader of one's own. */
  read: (answer: Answer) => ListPage<Row>;
  /**
   * The list starts anew whenever its content or the page size changes. Null as long as the page doesn't know yet what to
   * request.
   */
  query: Query | null;
  pageSize: number;
  /** Rows that are listed already are dropped: new ones push the others on to the next page. */
  idOf: (row: Row) => string | undefined;
  /** The number of the first page. */
  firstPage?: 0 | 1;
  /** Always requests the first page, each time with more rows: for rows whose order changes while one scrolls. */
  isGrowing?: boolean;
  /** Drops or completes rows. The end of the list is judged by what the server sent. */
  prepare?: (rows: readonly Row[]) => readonly Row[];
  /** The rows of the former query stay until the new ones are there, as suits another order of the same rows. */
  keepsRows?: boolean;
  /** `useIsFocused()` for a page that loads anew at every return. */
  isInFront?: boolean;
  /** Loads anew whenever this changes. */
  reloadOn?: unknown;
}

export type PagedState = 'loading' | 'loadingMore' | 'idle' | 'failed';

/** What `PagedList` and `CustomTable` render. */
export interface PagedRows<Row> {
  rows: readonly Row[];
  state: PagedState;
  hasMore: boolean;
  idOf: (row: Row) => string | undefined;
  loadMore: () => Promise<boolean>;
  /** Repeats the request that failed. */
  retry: () => Promise<boolean>;
}

type RowChange<Row> = (rows: readonly Row[]) => readonly Row[];

/** The newest request: which query it is for, and how it goes. */
interface Request {
  key: string;
  isMore: boolean;
  state: PagedState;
}

/** What has come, and which query it answers. */
interface Held<Row> {
  key: string;
  rows: readonly Row[];
  pages: number;
  /** How many rows the server has sent, repeats included. */
  received: number;
  hasMore: boolean;
}

/** A list that the server hands out page by page. The newest request wins, and only an answer moves the page on. */
export function usePagedList<Query extends object, Answer, Row>({
  call,
  read,
  query,
  pageSize,
  idOf,
  firstPage = 0,
  isGrowing = false,
  prepare = (rows) => rows,
  keepsRows = false,
  isInFront = true,
  reloadOn,
}: PagedListOptions<Query, Answer, Row>) {
  const key = JSON.stringify([query, pageSize]); // pages of another size don't continue these
  const [load] = useState(() =>
    latestOnly((request: { call: typeof call; body: Query & PageBody }, options?: FetchOptions) =>
      request.call(request.body, options),
    ),
  );
  const [held, setHeld] = useState<Held<Row>>({ key, rows: [], pages: 0, received: 0, hasMore: false });
  const [newest, setNewest] = useState<Request>({ key, isMore: false, state: 'loading' });

  const state = newest.key === key ? newest.state : 'loading';
  const isOwn = held.key === key;
  const hasMore = isOwn && held.hasMore;

  // The end of a list is reported more than once before the next render, and until then `held` is the old one.
  const isBusy = useRef(false);
  useLayoutEffect(() => {
    isBusy.current = newest.state === 'loading' || newest.state === 'loadingMore';
  }, [newest]);

  /** Since the newest request was sent. */
  const latestChanges = useRef<RowChange<Row>[]>([]);

  const ask = async (isMore: boolean): Promise<boolean> => {
    if (query === null) return false;
    isBusy.current = true;
    const request: Request = { key, isMore, state: isMore ? 'loadingMore' : 'loading' };
    setNewest(request);
    const changes: RowChange<Row>[] = [];
    latestChanges.current = changes;
    const pages = isMore ? held.pages + 1 : Math.max(isOwn ? held.pages : 0, 1);
    const isWhole = isGrowing || !isMore; // one page as long as all together
    const size = isWhole ? pages * pageSize : pageSize;
    const pageNumber = isWhole ? 1 : pages;
    const result = await load({ call, body: { ...query, page: firstPage + pageNumber - 1, pageSize: size } });
    if (!result) return false; // the newer request tells how it goes on

    const answer = result.success && result.data !== null ? read(result.data) : null;
    const sent = answer && rowsOf(answer);
    setNewest({ ...request, state: sent ? 'idle' : 'failed' });
    if (!sent) return false;

    const received = sent.length + (isWhole ? 0 : held.received);
    const isFull = sent.length >= size;
    const isEnd = sent.length === 0 || isLastPage({ answer, pageNumber, received, isGrowing, isFull });
    setHeld((current) => {
      const isAdded = isMore && (!isWhole || sent.length === 0);
      const rows = withoutRepeats([...(isAdded ? current.rows : []), ...prepare(sent)], idOf);
      return {
        key,
        rows: changes.reduce<readonly Row[]>((all, change) => change(all), rows),
        pages,
        received,
        hasMore: !isEnd,
      };
    });
    return true;
  };

  /** Loads as many rows as there are, so that the user keeps their place. Resolves to whether they came. */
  const reload = () => ask(false);
  const loadMore = async () => hasMore && !isBusy.current && ask(true);
  const retry = () => ask(newest.isMore && isOwn);

  /** For news of single rows. An answer that is under way can't know them yet, so they are laid over it, too. */
  const change = (rowChange: RowChange<Row>) => {
    latestChanges.current.push(rowChange);
    setHeld((current) => (current.key === key ? { ...current, rows: rowChange(current.rows) } : current));
  };

  const start = useEffectEvent(reload);
  // biome-ignore lint/correctness/useExhaustiveDependencies: these are the reasons to load
  useEffect(() => {
    if (isInFront) void start();
  }, [key, reloadOn, isInFront]);
  useEffect(() => load.abort, [load]);

  const rows = isOwn || (keepsRows && state === 'loading') ? held.rows : [];
  return { rows, state, hasMore, idOf, reload, loadMore, retry, change };
}

/** A missing list is an empty one only where the server counts no rows. */
function rowsOf<Row>({ rows, total, pageCount }: ListPage<Row>): readonly Row[] | null {
  if (Array.isArray(rows)) return rows as readonly Row[];
  return !rows && (total === 0 || pageCount === 0) ? [] : null;
}

interface Progress {
  answer: ListPage<unknown>;
  /** Of the page that was requested, from 1. */
  pageNumber: number;
  received: number;
  isFull: boolean;
  isGrowing: boolean;
}

function isLastPage({ answer: { total, pageCount }, pageNumber, received, isFull, isGrowing }: Progress): boolean {
  if (isGrowing && !isFull) return true; // more of the same page wouldn't bring more rows
  if (typeof total === 'number') return received >= total;
  if (typeof pageCount === 'number') return pageNumber >= pageCount;
  return !isFull;
}

function withoutRepeats<Row>(rows: readonly Row[], idOf: (row: Row) => string | undefined): Row[] {
  const listed = new Set<string>();
  return rows.filter((row) => {
    const id = idOf(row);
    if (!id) return true;
    const isNew = !listed.has(id);
    listed.add(id);
    return isNew;
  });
}
