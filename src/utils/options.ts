export interface Option {
  label: string;
  value: string | boolean;
}

/** Flags reach the app as the texts "true" and "false"; every other value stays what it is. */
export function parseBoolean<Value>(value: Value): Value | boolean {
  if (value === 'true') return true;
  if (value === 'false') return false;
  return value;
}

type Labels = Readonly<Record<string, string>>;

/** The choices of a field, from a map of value to label. */
export function getOptionsByMap(labels: Labels): Option[] {
  return Object.keys(labels).map((value) => toOption(labels, value));
}

/** As getOptionsByMap, with the values named in `order` first. Both arguments come from the server as they are. */
export function getOptionsByMapWithOrder(
  labels: Labels | null | undefined,
  order?: readonly unknown[] | null,
): Option[] {
  if (!labels || typeof labels !== 'object' || Array.isArray(labels)) return [];
  const values = new Set([...(Array.isArray(order) ? order : []), ...Object.keys(labels)]);
  return [...values]
    .filter((value) => typeof value === 'string' && Object.hasOwn(labels, value))
    .map((value) => toOption(labels, value));
}

const toOption = (labels: Labels, value: string): Option => ({
  label: labels[value] ?? '',
  value: parseBoolean(value),
});

export function getKeyByValue<Key extends string>(
  map: Readonly<Partial<Record<Key, unknown>>>,
  value: unknown,
): Key | undefined {
  return (Object.keys(map) as Key[]).find((key) => map[key] === value);
}
