/** The value sets that screens share, from one place. */
export * as AccountTypes from './accountTypes';
export { Currency, CurrencyEnum, CurrencyText } from './currencies';
export * as InstrumentTypes from './instrumentTypes';
export * as OrderTypes from './orderTypes';

import { OrderTypeTextMap } from './orderTypes';

export const CommonTypes = { OrderTypeTextMap } as const;
