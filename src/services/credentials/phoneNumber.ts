import type { Region } from '@/services/http/api/authentication';

/** The dialling codes on offer, in the order of their picker. */
export const countryList: readonly { label: string; value: string; region: Region }[] = [
  { label: '中国 +86', value: '+86', region: 'CN' },
  { label: '中国香港 +852', value: '+852', region: 'HK' },
];

/** Region by dialling code. */
export const countryMap: Readonly<Record<string, Region | undefined>> = Object.fromEntries(
  countryList.map(({ value, region }) => [value, region]),
);

/** A phone number in its two parts. The region is never kept beside them, where it could contradict the code. */
export interface PhoneNumber {
  /** The dialling code, such as "+86". */
  countryCode: string;
  /** The national part. */
  phoneNumber: string;
}

/** As requests carry a number. */
export const fullNumber = ({ countryCode, phoneNumber }: PhoneNumber): string => countryCode + phoneNumber;

export const regionOf = ({ countryCode }: Pick<PhoneNumber, 'countryCode'>): Region => countryMap[countryCode] ?? 'CN';

/** The dialling code of a region as the server names it. */
export const countryCodeOf = (region: string): string =>
  countryList.find((country) => country.region === region)?.value ?? '+86';

const longestFirst = countryList.map(({ value }) => value).sort((a, b) => b.length - a.length);

/** Splits a number from a profile, with or without its dialling code; null when it is of neither region. */
export function parsePhoneNumber(text: string | null | undefined): PhoneNumber | null {
  if (!text) return null;
  const countryCode = longestFirst.find((code) => text.startsWith(code));
  if (countryCode) return { countryCode, phoneNumber: text.slice(countryCode.length) };
  const phoneNumber = text.trim();
  if (/^1\d{10}$/.test(phoneNumber)) return { countryCode: '+86', phoneNumber };
  return /^[1-9]\d{7}$/.test(phoneNumber) ? { countryCode: '+852', phoneNumber } : null;
}

const patterns: Readonly<Record<string, RegExp | undefined>> = { '+86': /^1[2-9]\d{9}$/, '+852': /^[1-9]\d{7}$/ };

/** The rules of other countries are unknown: there any single line passes. */
export const validatePhoneNumber = ({ countryCode, phoneNumber }: PhoneNumber): boolean =>
  (patterns[countryCode] ?? /^.*$/).test(phoneNumber);
