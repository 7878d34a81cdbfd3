/** As much narrower may columns get, so that one more of them fits; long numbers in them then shrink a little. */
const NARROWEST = 0.88;

/**
 * Spreads columns over pages as wide as the visible part, so that none of them is ever cut: half a number reads like
 * another number.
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
