import { codes, table } from './table';

/** The currencies of capital accounts, in the order in which pickers list them. */
export const Currency = codes('CNY', 'USD', 'HKD');
export type Currency = keyof typeof Currency;

export const CurrencyText = table({ CNY: '人民币', USD: '美元', HKD: '港币' });

export const CURRENCY_OPTIONS = Object.values(Currency).map((value) => ({ value, label: CurrencyText[value] }));

/** Titles of the capital accounts. */
export const CurrencyEnum = table({ CNY: '人民币资金', USD: '美元资金', HKD: '港币资金' });

/** The capital account of a currency, as customers know it. */
export const capitalAccountName = (currency: Currency): string =>
  CurrencyEnum[currency] ? `${CurrencyEnum[currency]}账户` : '--';

/** Options of currency filters. */
export const CurrencyFilterEnum = table({ all: '所有币种', ...CurrencyText });

/** Round flags, drawn by `CurrencyIcon`. */
export const CurrencyImageMap = table({ CNY: 'chinaRound', USD: 'unitedStatesRound', HKD: 'hongKongRound' } as const);

/** Rectangular flags, drawn by `CurrencyIcon`. */
export const CurrencyLongImageMap = table({ CNY: 'chinaLong', USD: 'unitedStatesLong', HKD: 'hongKongLong' } as const);

export type CurrencyPicture = (typeof CurrencyImageMap)[Currency] | (typeof CurrencyLongImageMap)[Currency];
