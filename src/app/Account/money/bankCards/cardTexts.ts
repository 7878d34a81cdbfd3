import { CurrencyText } from '@/config/currencies';
import type { Bank, BankAccountRecord } from '@/services/http/api/bankCards';

/** Compares all names of the banks, since a card has the name in the language of its registration. */
export const bankOf = ({ bankName }: BankAccountRecord, banks: readonly Bank[]): Bank | undefined =>
  bankName // without one, it would belong to any bank that lacks a name
    ? banks.find((bank) => [bank.bankEnName, bank.bankSimplifiedName, bank.bankTraditionalName].includes(bankName))
    : undefined;

export const shortBankName = (card: BankAccountRecord, banks: readonly Bank[]): string =>
  bankOf(card, banks)?.bankSimplifiedName || card.bankName || '--';

/** Groups of four digits, as on the card. */
export const groupedNumber = (bankAccount?: string | null): string =>
  bankAccount?.replace(/\s/g, '').replace(/(.{4})(?=.)/g, '$1 ') ?? '';

export const maskedNumber = (bankAccount?: string | null): string => `**** **** **** ${bankAccount?.slice(-4) ?? ''}`;

/**
 * The last four digits apart, and groups of four before them. A number of four digits or fewer comes after three empty
 * parts.
 */
export function divideStringIntoFourParts(text = ''): string[] {
  if (text.length <= 4) return ['', '', '', text];
  return [...(text.slice(0, -4).match(/.{1,4}/g) ?? []), text.slice(-4)];
}

/** The currencies of a card, in the order of its forms. */
export const cardCurrencies = (['HKD', 'CNY', 'USD'] as const).map((value) => ({ value, label: CurrencyText[value] }));
