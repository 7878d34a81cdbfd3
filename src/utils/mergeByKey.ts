/**
 * Merges updated rows into a list by a key: a known row is replaced in its place, new ones are put in front. Of several
 * updates of one row the last wins. Rows without a key can't be matched and are only used while the list is empty.
 */
export function mergeByKey<Row extends object>(
  list: readonly Row[] | null | undefined,
  updates: readonly Row[] | null | undefined,
  key: keyof Row,
): Row[] {
  const held = [...(list ?? [])];
  if (!updates?.length) return held;
  const hasKey = (row: Row) => row[key] !== undefined && row[key] !== null;
  const newest = new Map(updates.filter(hasKey).map((row) => [row[key], row]));
  const known = new Set(held.map((row) => row[key]));
  const added = updates.filter((row) =>
    hasKey(row) ? newest.get(row[key]) === row && !known.has(row[key]) : held.length === 0,
  );
  return [...added, ...held.map((row) => newest.get(row[key]) ?? row)];
}
