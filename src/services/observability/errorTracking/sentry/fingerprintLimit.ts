const WINDOW_MS = 60 * 60_000;
const MAX_EVENTS = 20;
const MAX_FINGERPRINTS = 64;
/** First fingerprint elements of the app's own reports. Crashes and other errors are never limited. */
const LIMITED = ['client', 'ws'];

/** When events with each fingerprint were let through. */
const passed = new Map<string, number[]>();

const isRecent = (time: number) => Date.now() - time < WINDOW_MS;

/** Rate limit: false once `MAX_EVENTS` events with the same fingerprint were sent within the last hour. */
export function isWithinFingerprintLimit(fingerprint: readonly string[] = []): boolean {
  if (!LIMITED.includes(fingerprint[0] ?? '')) return true;
  const key = fingerprint.join('|');
  const recent = passed.get(key)?.filter(isRecent) ?? [];
  if (recent.length >= MAX_EVENTS) return false;
  passed.set(key, [...recent, Date.now()]);
  if (passed.size > MAX_FINGERPRINTS) {
    for (const [other, times] of passed) if (!times.some(isRecent)) passed.delete(other);
  }
  return true;
}
