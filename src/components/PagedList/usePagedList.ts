import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import { latestOnly } from '@/services/http/latestOnly';
import type { ApiCall, FetchOptions } from '@/services/http/types';
import { sessionNumber } from '@/services/session';
import { loadFirstPages, loadNextPage, type Progress } from './pages';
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
  /** The rows are those of the former query, and the new ones are on their way. */
  isOutdated?: boolean;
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
interface Held<Row> extends Progress {
  key: string;
  rows: readonly Row[];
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
    latestOnly((request: (options?: FetchOptions) => ReturnType<typeof loadNextPage<Row>>, options) =>
      request(options),
    ),
  );
  const none: Held<Row> = { key, rows: [], pages: 0, size: pageSize, received: 0, hasMore: false };
  const [held, setHeld] = useState(none);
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

  const ask = async (isMore: boolean, failureText?: string): Promise<boolean> => {
    if (query === null) return false;
    isBusy.current = true;
    const request: Request = { key, isMore, state: isMore ? 'loadingMore' : 'loading' };
    setNewest(request);
    const changes: RowChange<Row>[] = [];
    latestChanges.current = changes;
    const known = isOwn ? held : none;
    const isWhole = !isMore || (isGrowing && !known.isLimited);
    const session = sessionNumber(); // a further page is never requested under the next login
    const result = await load((options) => {
      const requestPage = async (page: number, size: number) => {
        const answer = await call({ ...query, page: firstPage + page, pageSize: size }, { ...options, session });
        return { ...answer, data: answer.data && read(answer.data) };
      };
      const pages = isMore ? known.pages + 1 : Math.max(known.pages, 1);
      return isWhole ? loadFirstPages(requestPage, { ...known, pages }) : loadNextPage(requestPage, known);
    });
    if (!result) return false; // the newer request tells how it goes on

    setNewest({ ...request, state: result.data ? 'idle' : 'failed' });
    if (!result.data) {
      if (failureText) tellLoadFailure(result, failureText);
      return false;
    }
    const { rows: sent, ...progress } = result.data;
    setHeld((current) => {
      const isAdded = isMore && (!isWhole || sent.length === 0);
      const rows = withoutRepeats([...(isAdded ? current.rows : []), ...prepare(sent)], idOf);
      return { ...progress, key, rows: changes.reduce<readonly Row[]>((all, change) => change(all), rows) };
    });
    return true;
  };

  /** Loads as many rows as there are, so that the user keeps their place. Resolves to whether they came. */
  const reload = () => ask(false);
  /** The same for a press, which mustn't fail in silence. */
  const refresh = () => ask(false, '刷新失败，请稍后重试');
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

  const isOutdated = keepsRows && !isOwn && state === 'loading' && held.rows.length > 0;
  const rows = isOwn || isOutdated ? held.rows : [];
  return { rows, state, hasMore, isOutdated, idOf, reload, refresh, loadMore, retry, change };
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
