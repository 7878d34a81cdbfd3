/** Value sets and the server's records from one place, like `config.ts`. */
export * as AccountTypes from '@/config/accountTypes';
export { Currency, CurrencyEnum, CurrencyText } from '@/config/currencies';
export * as InstrumentTypes from '@/config/instrumentTypes';
export * as OrderTypes from '@/config/orderTypes';
export type * as BankTypes from '@/services/http/api/bankCards';
export type * as InstrumentRequestTypes from '@/services/http/api/market';
export type * as InstrumentResponseTypes from '@/services/http/api/market';
export type * as NotificationResponseTypes from '@/services/http/api/notifications';
export type * as NotificationTypes from '@/services/http/api/notifications';
export type * as OrderRequestTypes from '@/services/http/api/orders';
export type * as UserTypes from '@/services/http/api/security';
export type * as StockTypes from '@/utils/instrument';

import { OrderTypeTextMap } from '@/config/orderTypes';
import { codes } from '@/config/table';

export const CommonTypes = { OrderTypeTextMap } as const;

/** Where a price has just moved. */
export const PriceEnum = codes('up', 'down');
