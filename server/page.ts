interface PageQuery {
  /** Page number, from 0. */
  page?: number;
  pageSize?: number;
}

const slice = <Row>(rows: Row[], { page = 0, pageSize = rows.length }: PageQuery) =>
  rows.slice(page * pageSize, (page + 1) * pageSize);

/** The format of the order service and the back office: `{page, totalCount}`. */
export const page = <Row>(rows: Row[], query: PageQuery) => ({ page: slice(rows, query), totalCount: rows.length });

/** The format of instruments and contract operations: `{content, totalCount, totalPages}`. */
export const contentPage = <Row>(rows: Row[], query: PageQuery) => ({
  content: slice(rows, query),
  totalCount: rows.length,
  totalPages: Math.ceil(rows.length / Math.max(1, query.pageSize ?? rows.length)),
});
