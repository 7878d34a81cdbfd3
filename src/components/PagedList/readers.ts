import { readDecimal, withoutSeparators } from '@/utils/number';

/**
 * One page of a list, independent of the format of the response. There is a reader for each of the server's formats.
 */
export interface ListPage<Row> {
  /** `null` is a page without rows; anything else but an array means that the response was cut off. */
  rows: readonly Row[] | null | undefined;
  /** The number of rows on all pages. Without it and without `pageCount`, a page that isn't full is the last one. */
  total?: number;
  pageCount?: number;
}

/** Some services send numbers as text. */
type Count = number | string | null;
export const readCount = (sent?: Count): number | undefined => readDecimal(sent)?.toNumber();

interface Page<Row> {
  page?: Row[] | null;
  totalCount?: Count;
}

/** `{page, totalCount}`: back office and order service. */
export const readPage = <Row>({ page, totalCount }: Page<Row>): ListPage<Row> => ({
  rows: withoutSeparators(page),
  total: readCount(totalCount),
});

interface Content<Row> {
  content?: Row[];
  totalCount?: Count;
  totalPages?: Count;
}

/** `{content, totalPages}`: instruments and contract operations. */
export const readContent = <Row>({ content, totalCount, totalPages }: Content<Row>): ListPage<Row> => ({
  rows: withoutSeparators(content),
  total: readCount(totalCount),
  pageCount: readCount(totalPages),
});
