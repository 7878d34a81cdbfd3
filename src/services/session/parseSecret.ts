/**
 * Parses JSON that may hold tokens. Logs nothing when it is damaged, since the parser's message would quote the text.
 */
export function parseSecret<T>(text: string | null | undefined, fallback: T): T {
  if (!text) return fallback;
  try {
    return JSON.parse(text) ?? fallback;
  } catch {
    return fallback;
  }
}
