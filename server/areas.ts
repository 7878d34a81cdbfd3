import { accounts } from './api/accounts';
import { orders } from './api/orders';
import type { Area } from './route';

/** Every area of the back end. A new file under `api/` is plugged in here. */
export const areas: Area[] = [accounts, orders];
