/**
 * A fixed table from code to value. Codes come from the server as any text, so any text may be looked up; one that the
 * table lacks gives undefined, and the caller decides what to show.
 */
export type Table<Code extends string, Value> = Readonly<Record<Code, Value>> & Readonly<Record<string, Value>>;

export function table<Code extends string, Value>(entries: Record<Code, Value>): Table<Code, Value> {
  return Object.freeze(entries) as Table<Code, Value>;
}

/** A set of codes, each under its own name: `codes('CNY', 'USD').CNY` is "CNY". */
export function codes<Code extends string>(...names: Code[]): { readonly [Name in Code]: Name } {
  return Object.freeze(Object.fromEntries(names.map((name) => [name, name]))) as { readonly [Name in Code]: Name };
}
