import { accounts } from './api/accounts';
import { applications } from './api/applications';
import { attachments } from './api/attachments';
import { authentication } from './api/authentication';
import { bankCards } from './api/bankCards';
import { capital } from './api/capital';
import { charts } from './api/charts';
import { market } from './api/market';
import { notifications } from './api/notifications';
import { operations } from './api/operations';
import { options } from './api/options';
import { orders } from './api/orders';
import { security } from './api/security';
import { system } from './api/system';
import { verification } from './api/verification';
import type { Area } from './route';

/** Every area of the back end. A new file under `api/` is plugged in here. */
export const areas: Area[] = [
  system,
  authentication,
  verification,
  security,
  notifications,
  attachments,
  applications,
  accounts,
  orders,
  market,
  charts,
  capital,
  bankCards,
  operations,
  options,
];
