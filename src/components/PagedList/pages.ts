import type { ApiResult } from '@/services/http/types';
import type { ListPage } from './readers';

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
}

interface Loaded<Row> extends Progress {
  /** The rows of this response. */
  rows: readonly Row[];
}

/** Requests one page; the first one is page 0. */
type PageCall<Row> = (page: number, size: number) => Promise<ApiResult<ListPage<Row>>>;

/** Loads the next page. `data` is null when the request failed or the response was cut off. */
export async function loadNextPage<Row>(
  call: PageCall<Row>,
  { pages, size, received, isLimited }: Omit<Progress, 'hasMore'>,
): Promise<ApiResult<Loaded<Row>>> {
  const result = await call(pages, size);
  const rows = result.data && rowsOf(result.data);
  if (!result.data || !rows) return { ...result, data: null };
  const progress = { pages: pages + 1, size, received: received + rows.length, isLimited };
  const isEnd = rows.length === 0 || isLastPage(result.data, { ...progress, isFull: rows.length >= size });
  return { ...result, data: { ...progress, rows, hasMore: !isEnd } };
}

/**
 * Loads the first pages with a single request. If the server has a maximum page size, it sends fewer rows, and the rest
 * is loaded in pages of that size.
 */
export async function loadFirstPages<Row>(
  call: PageCall<Row>,
  { pages, size }: Pick<Progress, 'pages' | 'size'>,
): Promise<ApiResult<Loaded<Row>>> {
  const wanted = pages * size;
  const first = await loadNextPage(call, { pages: 0, size: wanted, received: 0 });
  if (!first.data) return first;
  const limit = first.data.rows.length;
  if (!first.data.hasMore || limit >= wanted) return { ...first, data: { ...first.data, pages, size } };

  let loaded: Loaded<Row> = { ...first.data, size: limit, isLimited: true };
  while (loaded.hasMore && loaded.received < wanted) {
    const next = await loadNextPage(call, loaded);
    if (!next.data) return next;
    loaded = { ...next.data, rows: [...loaded.rows, ...next.data.rows] };
  }
  return { ...first, data: loaded };
}

/** A missing list only counts as empty if the server also reports a count of 0. */
function rowsOf<Row>({ rows, total, pageCount }: ListPage<Row>): readonly Row[] | null {
  if (Array.isArray(rows)) return rows as readonly Row[];
  return !rows && (total === 0 || pageCount === 0) ? [] : null;
}

function isLastPage(
  { total, pageCount }: ListPage<unknown>,
  { pages, received, isFull }: Pick<Progress, 'pages' | 'received'> & { isFull: boolean },
): boolean {
  if (typeof total === 'number') return received >= total;
  if (typeof pageCount === 'number') return pages >= pageCount;
  return !isFull;
}
