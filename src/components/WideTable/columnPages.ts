/** Columns may shrink to this share of their width to fit one more on a page; long numbers then get a smaller font. */
const NARROWEST = 0.88;

/**
 * Distributes columns over pages as wide as the visible area, so that none is cut off: a number that is could be
 * misread.
 */
export function columnPages<Column extends { width: number }>(
  columns: readonly Column[],
  visibleWidth: number,
): Column[][] {
  const pages: Column[][] = [];
  let used = Number.POSITIVE_INFINITY;
  for (const column of columns) {
    used += column.width;
    if (used * NARROWEST > visibleWidth) {
      pages.push([]);
      used = column.width;
    }
    pages.at(-1)?.push(column);
  }
  return pages;
}
