/** The value sets from one place, for new screens: none uses it so far. */
export * as AccountTypes from './accountTypes';
export { Currency, CurrencyEnum, CurrencyText } from './currencies';
export * as InstrumentTypes from './instrumentTypes';
export * as OrderTypes from './orderTypes';

import { OrderTypeTextMap } from './orderTypes';

export const CommonTypes = { OrderTypeTextMap } as const;
