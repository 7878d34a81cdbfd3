import { onServerChange } from '@/services/transport/chosenServer';

/** For responses of the old server: the app also leaves servers that work well, and a pending order must get its answer. */
const GRACE_PERIOD_MS = 5000;

let current = new AbortController();

onServerChange(() => {
  const previous = current;
  current = new AbortController();
  setTimeout(() => previous.abort(), GRACE_PERIOD_MS);
});

/** For requests to the server in use: aborted a grace period after the app has moved to another one. */
export const currentServerSignal = (): AbortSignal => current.signal;
