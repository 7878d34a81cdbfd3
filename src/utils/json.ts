/**
 * Parses JSON text that may be missing or damaged. Any falsy value (null, false, 0, '') gives the fallback, too: to
 * callers they all mean that nothing usable is stored.
 */
export function safeParseJSON<T>(text: unknown, fallback: T): T {
  if (text === null || text === undefined) return fallback;
  try {
    return (JSON.parse(text as string) as T) || fallback;
  } catch {
    // The parser's own message quotes the text, which may hold a token, and logs can leave the phone.
    console.warn('json parse error:', `${String(text).length} characters`);
    return fallback;
  }
}
