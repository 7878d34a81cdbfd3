/*
 * Checks the plain functions behind the card lists and texts, with no hook rendered.
 */
import type { BankAccountRecord } from '@/services/http/api/bankCards';
import { divideStringIntoFourParts } from './cardTexts';
import { bankTitle, usableCards } from './useBankCards';

it('lists the enabled cards that support the currency, even if another card has no currencies', () => {
  const card = (id: string, enabled: boolean, availableCurrency?: string[]) =>
    ({ bankAccountId: id, enabled, availableCurrency }) as BankAccountRecord;
  // Only the second card may be found for CNY: the first has no currencies at all, and the third
  // supports CNY but is disabled.
  const cards = [card('1', true), card('2', true, ['CNY', 'USD']), card('3', false, ['CNY'])];
  expect([usableCards(cards, 'CNY'), usableCards(cards, 'HKD')]).toEqual([[cards[1]], []]);
});

it.each([
  ['启屿银行', '0012345678', '启屿银行 (5678)'],
  [null, null, '--'], // the server sends null for unknown values
])('a card of %s with the number %s reads %s', (name, account, title) => expect(bankTitle(name, account)).toBe(title));

// The last four digits are split off first, then the rest is cut from the left: 123456789 leaves
// 12345, which gives 1234 and 5.
it.each([
  ['', ['', '', '', '']],
  ['123456', ['12', '3456']],
  ['1234567890123456', ['1234', '5678', '9012', '3456']],
  ['123456789', ['1234', '5', '6789']],
])('the card number "%s" has the parts %j', (number, parts) =>
  expect(divideStringIntoFourParts(number)).toEqual(parts),
);
