import { onServerChange } from './chosenServer';

/**
 * After a switch, requests to the old server get this long to complete: it may work well, and one of them may be an
 * order.
 */
const GRACE_PERIOD_MS = 5000;

let current = new AbortController();

onServerChange(() => {
  const previous = current;
  current = new AbortController();
  setTimeout(() => previous.abort(), GRACE_PERIOD_MS);
});

/** For requests to the server in use: aborted a grace period after the app has moved to another one. */
export const currentServerSignal = (): AbortSignal => current.signal;
