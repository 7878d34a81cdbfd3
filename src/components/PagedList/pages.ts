import type { ApiResult } from '@/services/http/types';
import { type Id, idText } from '@/utils/id';
import type { ListPage } from './readers';

export interface PageSource<Row> {
  /** Requests one page; the first one is page 0. */
  call: (page: number, size: number) => Promise<ApiResult<ListPage<Row>>>;
  idOf: (row: Row) => Id | undefined;
  /** Each instrument is listed once. The server may only have longer lists of them, and no further pages. */
  isOfInstruments?: boolean;
  /**
   * For pages that are larger than what the server may send at once: if it doesn't count the rows, a response with fewer
   * than this is the last one. By default the page size.
   */
  fullFrom?: number;
}

/** How much of a list has been loaded, in pages of the same size. */
export interface Progress {
  pages: number;
  /** Rows per page. */
  size: number;
  /** The number of rows that the server has sent, including duplicates. */
  received: number;
  hasMore: boolean;
  /** The server has a maximum page size. */
  isLimited?: boolean;
  /** Those of the rows so far. */
  ids: ReadonlySet<string>;
}

interface Loaded<Row> extends Progress {
  /** The rows of this response without those that an earlier one has brought: new rows move others to the next page. */
  rows: readonly Row[];
}

interface NextPage extends Omit<Progress, 'hasMore'> {
  /** If the server doesn't count the rows, a response with fewer than this is the last one. */
  fullFrom?: number;
}

/** Loads the next page. `data` is null when the request failed or the response was cut off. */
export async function loadNextPage<Row>(
  { call, idOf, isOfInstruments }: PageSource<Row>,
  { pages, size, received, isLimited, ids: known, fullFrom = size }: NextPage,
): Promise<ApiResult<Loaded<Row>>> {
  const result = await call(pages, size);
  const sent = result.data && rowsOf(result.data, { pages, received });
  if (!result.data || !sent) return { ...result, data: null };
  const ids = new Set(known);
  const rows = sent.filter((row) => {
    const id = idText(idOf(row));
    const isRepeat = (isOfInstruments ? ids : known).has(id);
    if (id) ids.add(id);
    return !isRepeat;
  });
  const progress = { pages: pages + 1, size, received: received + sent.length, isLimited, ids };
  const isFull = sent.length >= fullFrom && rows.length > 0; // some servers send the same page for ever
  const isEnd = sent.length === 0 || isLastPage(result.data, { ...progress, isFull });
  return { ...result, data: { ...progress, rows, hasMore: !isEnd } };
}

interface FirstPages extends Pick<Progress, 'pages' | 'size'> {
  /** With this many rows, a further page that fails can be loaded later. */
  enough?: number;
}

/**
 * Loads the first pages with a single request. If the server has a maximum page size, it sends fewer rows, and the rest
 * is loaded in pages of that size.
 */
export async function loadFirstPages<Row>(
  source: PageSource<Row>,
  { pages, size, enough = source.fullFrom ?? Number.POSITIVE_INFINITY }: FirstPages,
): Promise<ApiResult<Loaded<Row>>> {
  const wanted = pages * size;
  const fullFrom = source.isOfInstruments ? wanted : (source.fullFrom ?? size);
  const first = await loadNextPage(source, { pages: 0, size: wanted, received: 0, ids: new Set(), fullFrom });
  if (!first.data) return first;
  const limit = first.data.received;
  if (!first.data.hasMore || limit >= wanted) return { ...first, data: { ...first.data, pages, size } };

  let loaded: Loaded<Row> = { ...first.data, size: limit, isLimited: true };
  while (loaded.hasMore && loaded.received < wanted) {
    const next = await loadNextPage(source, loaded);
    if (!next.data) return loaded.received >= enough ? { ...first, data: loaded } : next;
    loaded = { ...next.data, rows: [...loaded.rows, ...next.data.rows] };
  }
  return { ...first, data: loaded };
}

/** `null` is a page without rows, unless the server counts more than have come. A missing list has been cut off. */
function rowsOf<Row>(
  { rows, total, pageCount }: ListPage<Row>,
  { pages, received }: Pick<Progress, 'pages' | 'received'>,
): readonly Row[] | null {
  if (Array.isArray(rows)) return rows as readonly Row[];
  if (rows) return null;
  const isWithoutRows = total === 0 || pageCount === 0;
  const hasMore = (total ?? 0) > received || (pageCount ?? 0) > pages;
  return isWithoutRows || (rows === null && !hasMore) ? [] : null;
}

function isLastPage(
  { total, pageCount }: ListPage<unknown>,
  { pages, received, isFull }: Pick<Progress, 'pages' | 'received'> & { isFull: boolean },
): boolean {
  if (typeof total === 'number' && total >= received) return total === received; // a smaller one counts something else
  if (typeof pageCount === 'number') return pages >= pageCount;
  return !isFull;
}
