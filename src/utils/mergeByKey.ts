/**
 * Merges updated rows into a list by their keys: a known row is replaced in its place, new ones are put in front. Of several
 * updates of one row the last wins. Rows without a key can't be matched and are only used while the list is empty.
 */
export function mergeByKey<Row extends object>(
  list: readonly Row[] | null | undefined,
  updates: readonly Row[] | null | undefined,
  keyOf: (row: Row) => unknown,
): Row[] {
  const held = [...(list ?? [])];
  if (!updates?.length) return held;
  const newest = new Map(updates.filter(keyOf).map((row) => [keyOf(row), row]));
  const known = new Set(held.map(keyOf));
  const added = updates.filter((row) =>
    keyOf(row) ? newest.get(keyOf(row)) === row && !known.has(keyOf(row)) : held.length === 0,
  );
  return [...added, ...held.map((row) => newest.get(keyOf(row)) ?? row)];
}
