import { onServerChange } from '@/services/transport/chosenServer';

/** The app also leaves servers that work well, and an order or a transfer under way must get its answer. */
const LAST_ANSWERS_MS = 5000;

let stay = new AbortController();

onServerChange(() => {
  const left = stay;
  stay = new AbortController();
  setTimeout(() => left.abort(), LAST_ANSWERS_MS);
});

/** Ends requests to the server in use, some seconds after the app has moved to another one. */
export const presentStay = (): AbortSignal => stay.signal;
