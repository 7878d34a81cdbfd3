import type { Bank } from '@/services/http/api/bankCards';
import { findBanks } from './findBanks';

const banks = [
  { strBankCode: '012', bankEnName: 'Harbour Bank', bankSimplifiedName: '海湾银行', bankTraditionalName: '海灣銀行' },
  { strBankCode: '024', bankSimplifiedName: '江澜银行' } as Bank,
];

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
