import { createEvent } from '@/utils/event';

/**
 * Emitted at the end of each request that changes the customer's money, orders or accounts, whatever its outcome is: what
 * pages show of them may be outdated.
 */
export const changes = createEvent();
