import type { BackOfficePage } from '@/services/http/api/records';

/** What a list needs to know of an answer. The server has several shapes for it; each has a reader here. */
export interface ListPage<Row> {
  /** Anything but a list is an answer that broke off on its way. */
  rows: readonly Row[] | null | undefined;
  /** Of all pages together. Without it and without `pageCount`, a page that isn't full is the last one. */
  total?: number;
  pageCount?: number;
}

/** `{page, totalCount}`, as the back office and the order service answer. */
export const readPage = <Row>({ page, totalCount }: Partial<BackOfficePage<Row>>): ListPage<Row> => ({
  rows: page,
  total: totalCount,
});

interface Content<Row> {
  content?: Row[];
  totalCount?: number;
  totalPages?: number;
}

/** `{content, totalPages}`, as instruments and contract operations come. */
export const readContent = <Row>({ content, totalCount, totalPages }: Content<Row>): ListPage<Row> => ({
  rows: content,
  total: totalCount,
  pageCount: totalPages,
});
