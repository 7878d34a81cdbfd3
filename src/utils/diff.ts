type JsonRecord = Readonly<Record<string, unknown>>;

/** The entries of the new record that are new or changed. Removed ones are not reported. */
export function changedEntries(oldRecord: JsonRecord, newRecord: JsonRecord): Record<string, unknown> {
  return Object.fromEntries(
    Object.entries(newRecord).filter(
      ([key, value]) => !Object.hasOwn(oldRecord, key) || !isEqual(oldRecord[key], value),
    ),
  );
}

function isEqual(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (!isObject(a) || !isObject(b) || Array.isArray(a) !== Array.isArray(b)) return false;
  const keys = Object.keys(a);
  return keys.length === Object.keys(b).length && keys.every((key) => Object.hasOwn(b, key) && isEqual(a[key], b[key]));
}

const isObject = (value: unknown): value is JsonRecord => typeof value === 'object' && value !== null;
