import { type Id, idText } from '@/utils/id';

/** React's keys of a list in which several rows may share an id. Only a repeat is numbered, so keys stay when rows move. */
export function rowKeys<Row>(rows: readonly Row[], idOf: (row: Row) => Id | undefined): string[] {
  const counts = new Map<string, number>();
  return rows.map((row) => {
    const id = idText(idOf(row));
    const count = counts.get(id) ?? 0;
    counts.set(id, count + 1);
    return id && count === 0 ? id : `${id}#${count}`;
  });
}
