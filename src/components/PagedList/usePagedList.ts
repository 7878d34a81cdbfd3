import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { REFRESH_FAILED_TEXT, tellLoadFailure } from '@/components/requests/tellFailure';
import { latestOnly } from '@/services/http/latestOnly';
import type { ApiCall, FetchOptions } from '@/services/http/types';
import { sessionNumber } from '@/services/session';
import type { Id } from '@/utils/id';
import { sleepMs } from '@/utils/sleep';
import { loadFirstPages, loadNextPage, type PageSource, type Progress } from './pages';
import type { ListPage } from './readers';

interface PageBody {
  page: number;
  pageSize: number;
}

export interface PagedListOptions<Query, Answer, Row> extends Pick<PageSource<Row>, 'isOfInstruments' | 'fullFrom'> {
  call: ApiCall<Query & PageBody, Answer>;
  /** One of `readers.ts`, or another function. */
  read: (answer: Answer) => ListPage<Row>;
  /** The list starts again when its content or the page size changes. Null while it isn't known yet what to request. */
  query: Query | null;
  pageSize: number;
  /** Used to remove what a later response repeats: new rows move others to the next page. */
  idOf: (row: Row) => Id | undefined;
  /** The number of the first page. */
  firstPage?: 0 | 1;
  /** Always requests the first page, each time with more rows. For rows whose order changes while the user scrolls. */
  isGrowing?: boolean;
  /** Filters or completes rows. The end of the list is determined before that. */
  prepare?: (rows: readonly Row[]) => readonly Row[];
  /** Keeps the rows of the previous query until the new ones are loaded, for example when only the order changes. */
  keepsRows?: boolean;
  /** Once there are rows, an answer without any counts as a failure, unless it is to `loadMore`. */
  isNeverEmpty?: boolean;
  /** How long an empty list is at least shown as loading, in ms. */
  minLoadingDuration?: number;
  /** For a search: no request and no rows while a text of the query is empty. */
  disableFetchOnEmptySearch?: boolean;
  /** False if the caller loads the list with `reload`. */
  startsItself?: boolean;
  /** Reloads whenever this changes. */
  reloadOn?: unknown;
}

export type PagedState = 'loading' | 'loadingMore' | 'idle' | 'failed';

/** The props for `PagedList` and `CustomTable`. */
export interface PagedRows<Row> {
  rows: readonly Row[];
  state: PagedState;
  hasMore: boolean;
  /** The rows are those of the previous query while the new ones are loading. */
  isOutdated?: boolean;
  idOf: (row: Row) => Id | undefined;
  loadMore: () => Promise<boolean>;
  /** Retries the failed request. */
  retry: () => Promise<boolean>;
}

/** The latest request: its query and state. */
interface Request {
  key: string;
  isMore: boolean;
  /** The app has sent it by itself: the state stays until it succeeds, and a failure shows no toast. */
  isQuiet: boolean;
  state: PagedState;
}

/** The loaded rows, and their query. */
interface Held<Row> extends Progress {
  key: string;
  rows: readonly Row[];
}

const NO_IDS: ReadonlySet<string> = new Set();

/** Loads a list page by page. Only the latest request counts, and the page number increases only after a response. */
export function usePagedList<Query extends object, Answer, Row>({
  call,
  read,
  query,
  pageSize,
  idOf,
  isOfInstruments,
  fullFrom,
  firstPage = 0,
  isGrowing = false,
  prepare = (rows) => rows,
  keepsRows = false,
  isNeverEmpty = false,
  minLoadingDuration = 0,
  disableFetchOnEmptySearch = false,
  startsItself = true,
  reloadOn,
}: PagedListOptions<Query, Answer, Row>) {
  const key = JSON.stringify([query, pageSize]); // with the page size, since pages of another size can't be continued
  const [load] = useState(() =>
    latestOnly((request: (options?: FetchOptions) => ReturnType<typeof loadNextPage<Row>>, options) =>
      request(options),
    ),
  );
  const none: Held<Row> = { key, rows: [], pages: 0, size: pageSize, received: 0, hasMore: false, ids: NO_IDS };
  const [held, setHeld] = useState(none);
  const [newest, setNewest] = useState<Request>({ key, isMore: false, isQuiet: false, state: 'loading' });

  const isEmptySearch = disableFetchOnEmptySearch && Object.values(query ?? {}).includes('');
  const answerState = newest.key === key ? newest.state : 'loading';
  const state = isEmptySearch ? 'idle' : answerState;
  const isOwn = held.key === key;
  const hasMore = isOwn && held.hasMore;

  // A ref, because the end of a list may be reported again before the next render, when `held` is still the old one.
  const isBusy = useRef(false);
  useLayoutEffect(() => {
    isBusy.current = newest.state === 'loading' || newest.state === 'loadingMore';
  }, [newest]);

  const ask = async ({ isMore = false, isAnew = false, isQuiet = false, failureText = '' } = {}): Promise<boolean> => {
    if (query === null || isEmptySearch) return false;
    isBusy.current = true;
    const loadingState = isMore ? 'loadingMore' : 'loading';
    const request: Request = { key, isMore, isQuiet, state: isQuiet ? state : loadingState };
    setNewest(request);
    const known = isOwn ? held : none;
    const isNextPageOnly = isMore && !isAnew && (!isGrowing || known.isLimited);
    const session = sessionNumber(); // so that no further page is requested under the next login
    const askedAt = Date.now();
    const result = await load(async (options) => {
      const requestPage = async (page: number, size: number) => {
        const answer = await call(
          { ...query, page: firstPage + page, pageSize: size },
          { ...options, session, isQuiet },
        );
        return { ...answer, data: answer.data && read(answer.data) };
      };
      const source = { call: requestPage, idOf, isOfInstruments, fullFrom };
      if (isNextPageOnly) return loadNextPage(source, known);
      const firstPages = Math.ceil(pageSize / known.size); // several if the server limits their size
      const pages = isMore ? known.pages + 1 : Math.max(known.pages, firstPages);
      const enough = known.received > 0 ? known.received + Number(isMore) : undefined; // no row is lost, or one is new
      const loaded = await loadFirstPages(source, { pages, size: known.size, enough });
      if (loaded.data?.rows.length !== 0) return loaded;
      if (held.rows.length > 0) return isNeverEmpty && !isMore ? { ...loaded, data: null } : loaded;
      if (minLoadingDuration > 0) await sleepMs(askedAt + minLoadingDuration - Date.now());
      return loaded;
    });
    if (!result) return false; // the newer request sets the state

    if (result.data || !isQuiet) setNewest({ ...request, state: result.data ? 'idle' : 'failed' });
    if (!result.data) {
      if (failureText) tellLoadFailure(result, failureText);
      return false;
    }
    const { rows: sent, ...progress } = result.data;
    setHeld((current) => {
      // A growing list that comes back empty keeps its rows, too.
      const keepsCurrent = isNextPageOnly || (isMore && sent.length === 0);
      const rows = [...(keepsCurrent ? current.rows : []), ...prepare(sent)];
      return { ...progress, key, rows };
    });
    return true;
  };

  /** Whether the user waits for the first rows, or for a request that they pressed for. */
  const isAwaited = newest.key !== key || (!newest.isQuiet && (state === 'loading' || state === 'loadingMore'));
  /**
   * Reloads as many rows as there are, so that the scroll position stays, and the next page if that is being loaded. Shows
   * no toast on failure, unless it replaces a request that the user waits for. Resolves to whether it succeeded.
   */
  const reload = () => ask({ isMore: state === 'loadingMore', isAnew: true, isQuiet: !isAwaited });
  /** The same for a user's press, with a toast on failure. */
  const refresh = () => ask({ failureText: REFRESH_FAILED_TEXT });
  const loadMore = async () => hasMore && !isBusy.current && ask({ isMore: true });
  const retry = () => ask({ isMore: newest.isMore && isOwn });

  const start = useEffectEvent(reload);
  // biome-ignore lint/correctness/useExhaustiveDependencies: these are the reasons to load
  useEffect(() => {
    if (startsItself) void start();
  }, [key, reloadOn]);
  useEffect(() => load.abort, [load]);

  const isOutdated = keepsRows && !isOwn && state === 'loading' && held.rows.length > 0;
  const rows = isOwn || isOutdated ? held.rows : [];
  return { key, rows, state, hasMore, isOutdated, idOf, reload, refresh, loadMore, retry };
}
