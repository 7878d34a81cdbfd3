let latest = 0;
let setBackBy = 0;

/** The time in epoch ms for measuring pauses. It never goes back, also when the phone's clock is set back. */
export function steadyNow(): number {
  const now = Date.now();
  if (now < latest) setBackBy += latest - now;
  latest = now;
  return now + setBackBy;
}
