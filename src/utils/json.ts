/**
 * Reads JSON text that may be missing or damaged. Besides those, a stored null, false, 0 or empty text gives the
 * fallback too: for callers all of them mean "nothing usable is stored".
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
