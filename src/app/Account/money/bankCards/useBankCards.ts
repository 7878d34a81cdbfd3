import { useAnswer } from '@/components/hooks/useAnswer';
import type { Currency } from '@/config/currencies';
import { type BankAccountRecord, getAccountBankListApi } from '@/services/http/api/bankCards';

/** The bank cards of a party; undefined until there is a list. */
export function useBankCards(partyId?: string) {
  const { data, ...state } = useAnswer(getAccountBankListApi, partyId ? { id: partyId } : undefined);
  return { cards: data, ...state };
}

/** The cards that money in a currency can come from and go to. */
export const usableCards = (cards: readonly BankAccountRecord[], currency: Currency) =>
  cards.filter(({ enabled, availableCurrency }) => enabled && availableCurrency?.includes(currency));

/** A bank with the end of an account's number, by which customers know it. */
export const bankTitle = (bankName?: string | null, bankAccount?: string | null): string =>
  (bankName || '--') + (bankAccount ? ` (${bankAccount.slice(-4)})` : '');
