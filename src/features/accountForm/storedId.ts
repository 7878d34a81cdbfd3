/** The id of a stored file, if a field holds one. */
export const storedId = (value: unknown): string | undefined =>
  (typeof value === 'string' || typeof value === 'number' ? String(value).trim() : '') || undefined;
