let latest = 0;
let setBackBy = 0;

/** Monotonic clock in epoch ms, for intervals and timeouts: it never goes back, even if the phone's clock is set back. */
export function monotonicNow(): number {
  const now = Date.now();
  if (now < latest) setBackBy += latest - now;
  latest = now;
  return now + setBackBy;
}
