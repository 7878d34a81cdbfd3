/*
 * Checks which banks a search text finds and under which name a bank is shown. Both parts include
 * banks without some of their names.
 */
import type { Bank } from '@/services/http/api/bankCards';
import { bankNameOf } from '@/stores/app';
import { findBanks } from './findBanks';

/**
 * The second bank lacks two names, which the type requires; hence the cast.
 */
const banks = [
  { strBankCode: '012', bankEnName: 'Harbour Bank', bankSimplifiedName: '海湾银行', bankTraditionalName: '海灣銀行' },
  { strBankCode: '024', bankSimplifiedName: '江澜银行' } as Bank,
];

// An empty text is part of any string, so it finds both banks.
it.each([
  ['', ['012', '024']],
  ['HARB', ['012']],
  ['灣', ['012']],
  ['24', ['024']],
  ['江', ['024']],
  ['none', []],
])('finds banks by code or by any of their names: "%s"', (text, codes) => {
  expect(findBanks(banks, text).map(({ strBankCode }) => strBankCode)).toEqual(codes);
});

// The order is simplified, traditional, English, then the code; null and an empty string both
// count as missing.
it.each<[Partial<Bank>, string]>([
  [{ bankSimplifiedName: '海湾银行', bankTraditionalName: '海灣銀行' }, '海湾银行'],
  [{ bankSimplifiedName: null, bankTraditionalName: '海灣銀行' }, '海灣銀行'],
  [{ bankSimplifiedName: '', bankEnName: 'Harbour Bank' }, 'Harbour Bank'],
  [{}, '012'],
])('a bank with the names %j is called %s', (names, name) => {
  expect(bankNameOf({ strBankCode: '012', ...names } as Bank)).toBe(name);
});
