import { readDecimal } from './number';

/** By which field of its rows a table is sorted. */
export interface SortChoice {
  /** A field, or a path such as "quote.latestPrice". */
  key: string;
  value: 'asc' | 'desc';
}

/**
 * The next order after a press on a heading with these fields: each descending, then ascending, and after the last one
 * none.
 */
export function nextSortChoice(keys: readonly string[], current: SortChoice | null): SortChoice | null {
  const place = current ? keys.indexOf(current.key) : -1;
  if (current && place >= 0 && current.value === 'desc') return { key: current.key, value: 'asc' };
  const next = keys[place + 1];
  return next === undefined ? null : { key: next, value: 'desc' };
}

const valueAt = (row: unknown, path: string): unknown =>
  path
    .split('.')
    .reduce<unknown>((value, field) => (value as Record<string, unknown> | null | undefined)?.[field], row);

/** Compares as numbers, even those that the server sent as texts. Missing values count as the smallest. */
function compare(one: unknown, other: unknown): number {
  const isMissing = [one, other].map((value) => value === undefined || value === null);
  if (isMissing[0] || isMissing[1]) return Number(isMissing[1]) - Number(isMissing[0]);
  const [number, otherNumber] = [readDecimal(one), readDecimal(other)];
  if (number && otherNumber) return number.comparedTo(otherNumber) ?? 0;
  return String(one).localeCompare(String(other));
}

/** A new list in the chosen order, with a stable sort. Without an order the rows are returned unchanged. */
export function sortRows<Row>(rows: readonly Row[], choice: SortChoice | null | undefined): readonly Row[] {
  if (!choice) return rows;
  const { key, value } = choice;
  const direction = value === 'asc' ? 1 : -1;
  return [...rows].sort((one, other) => direction * compare(valueAt(one, key), valueAt(other, key)));
}
