import type { FundEvent } from '@/services/realtime/frames';
import { createEvent } from '@/utils/event';

/**
 * Why what pages show of the customer's money and orders may be outdated: a push, or for everything on the page
 * - NOW: the customer has come back to the app or has just sent something
 * - START: the live channel is connected for the first time, or the login's token was renewed: what has failed may load
 *   again
 * - GAP: it is connected again, and has missed pushes
 * - LATER: there may be news that no push announces
 */
export type News = Readonly<FundEvent> | { readonly topic: 'NOW' | 'START' | 'GAP' | 'LATER' };

export const news = createEvent<News>();
