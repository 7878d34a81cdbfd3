import { useAnswer } from '@/components/hooks/useAnswer';
import type { Currency } from '@/config/currencies';
import { type BankAccountRecord, getAccountBankListApi } from '@/services/http/api/bankCards';
import type { Id } from '@/utils/id';
import type { CapitalAccounts } from '../useCapitalAccounts';

/** The bank cards of a party; undefined until they are loaded. */
export function useBankCards(partyId?: Id) {
  const { data, ...state } = useAnswer(getAccountBankListApi, partyId ? { id: partyId } : undefined, {
    isSteady: true,
  });
  return { cards: data?.map(withTextNumber), ...state };
}

/** Those of the customer's capital accounts, which have to be known first. */
export function useCapitalCards({ partyId, isKnown, hasFailed, reload }: CapitalAccounts) {
  const cards = useBankCards(partyId);
  return partyId ? cards : { ...cards, cards: isKnown ? [] : undefined, isLoading: !isKnown && !hasFailed, reload };
}

/** Some servers send the number of a card as a number. */
const withTextNumber = (card: BankAccountRecord): BankAccountRecord => ({
  ...card,
  bankAccount: String(card.bankAccount ?? ''),
});

/** The enabled cards that support a currency. */
export const usableCards = (cards: readonly BankAccountRecord[], currency: Currency) =>
  cards.filter(({ enabled, availableCurrency }) => enabled && availableCurrency?.includes(currency));

/** The bank's name with the last four digits of the account. */
export const bankTitle = (bankName?: string | null, bankAccount?: string | null): string =>
  (bankName || '--') + (bankAccount ? ` (${bankAccount.slice(-4)})` : '');
