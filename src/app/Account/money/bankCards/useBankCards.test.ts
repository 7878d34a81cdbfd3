import type { BankAccountRecord } from '@/services/http/api/bankCards';
import { bankTitle, usableCards } from './useBankCards';

it('offers the cards in use that take the currency; one without any hides no other', () => {
  const card = (id: string, enabled: boolean, availableCurrency?: string[]) =>
    ({ bankAccountId: id, enabled, availableCurrency }) as BankAccountRecord;
  const cards = [card('1', true), card('2', true, ['CNY', 'USD']), card('3', false, ['CNY'])];
  expect([usableCards(cards, 'CNY'), usableCards(cards, 'HKD')]).toEqual([[cards[1]], []]);
});

it.each([
  ['启屿银行', '0012345678', '启屿银行 (5678)'],
  [null, null, '--'], // as the server sends what it doesn't know
])('a card of %s with the number %s reads %s', (name, account, title) => expect(bankTitle(name, account)).toBe(title));
