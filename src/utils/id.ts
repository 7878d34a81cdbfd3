/** The id of a record. One service may send it as a number and another one as text. */
export type Id = string | number;

type Maybe<Value> = Value | null | undefined;

/** The id as text, for keys and for display; '' when it is missing. */
export const idText = (id: Maybe<Id>): string => String(id ?? '');

/** The id, unless it is missing: some services send 0 for none. */
export const givenId = (id: Maybe<Id>): Id | undefined => (Number(id ?? 0) === 0 ? undefined : (id ?? undefined));

/** Whether both are the same id, whichever form they have. Missing ids are never the same. */
export const isSameId = (one: Maybe<Id>, other: Maybe<Id>): boolean =>
  idText(one) !== '' && idText(one) === idText(other);

/** The record with its ids as the known record has them, where they are the same. Requests send that form. */
export function withIdsOf<Name extends string, Row extends { [Key in Name]?: Maybe<Id> }>(
  known: { [Key in Name]?: Maybe<Id> } | undefined,
  row: Row,
  names: readonly Name[],
): Row {
  const shared = names.filter((name) => isSameId(known?.[name], row[name]));
  return { ...row, ...Object.fromEntries(shared.map((name) => [name, known?.[name]])) };
}
