import type { ApiResult } from '@/services/http/types';
import type { ListPage } from './readers';

/** How far a list has come: so many whole pages of one size. */
export interface Progress {
  pages: number;
  /** Of one page. */
  size: number;
  /** How many rows the server has sent, repeats included. */
  received: number;
  hasMore: boolean;
  /** The server sends no longer pages. */
  isLimited?: boolean;
}

interface Loaded<Row> extends Progress {
  /** What the server has sent this time. */
  rows: readonly Row[];
}

/** Requests one page, the first of which has the number 0. */
type PageCall<Row> = (page: number, size: number) => Promise<ApiResult<ListPage<Row>>>;

/** The page after those that are there. Without data when it failed or its answer broke off. */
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
 * The first pages as one. Where the server limits the length of a page, it sends fewer rows than there are: the others
 * come in pages of the length that it does send.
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

/** A missing list is an empty one only where the server counts no rows. */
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
