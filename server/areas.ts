import { accounts } from './api/accounts';
import { bankCards } from './api/bankCards';
import { capital } from './api/capital';
import { charts } from './api/charts';
import { market } from './api/market';
import { operations } from './api/operations';
import { options } from './api/options';
import { orders } from './api/orders';
import type { Area } from './route';

/** Every area of the back end. A new file under `api/` is plugged in here. */
export const areas: Area[] = [accounts, orders, market, charts, capital, bankCards, operations, options];
