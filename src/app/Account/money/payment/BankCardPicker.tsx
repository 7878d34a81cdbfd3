import { StyleSheet, Text } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { SelectModal } from '@/components/SelectModal';
import type { Currency } from '@/config/currencies';
import type { BankAccountRecord } from '@/services/http/api/bankCards';
import { useAccountStore } from '@/stores/account';
import { bankTitle, usableCards, useBankCards } from '../bankCards/useBankCards';
import { RetryLink } from './RetryLink';

/**
 * The cards for a currency, and the selected one: the customer's choice or, if that isn't among them, the first card.
 */
export function useCardChoice({
  partyId,
  currency,
  chosenId,
}: {
  partyId?: string;
  currency: Currency;
  chosenId: string;
}) {
  const { cards = [], isLoading, failure, reload } = useBankCards(partyId);
  const usable = usableCards(cards, currency);
  const card = usable.find(({ bankAccountId }) => bankAccountId === chosenId) ?? usable[0];
  return {
    cards: usable,
    card,
    isLoading,
    /** True also without the capital accounts, since the request for the cards needs their party id. */
    hasFailed: failure !== undefined || !partyId,
    reload: partyId ? reload : useAccountStore.getState().syncCapitalAccountListHandle,
  };
}

interface BankCardPickerProps {
  choice: ReturnType<typeof useCardChoice>;
  onChange: (bankAccountId: string) => void;
}

export function BankCardPicker({
  choice: { cards, card, isLoading, hasFailed, reload },
  onChange,
}: BankCardPickerProps) {
  const color = useQuietColor();
  if (cards.length > 0 || isLoading) {
    return (
      <SelectModal
        direction="row-reverse"
        textSize={16}
        loading={isLoading && !card}
        option={cards.map((one) => ({ value: one.bankAccountId, label: cardTitle(one) }))}
        value={card?.bankAccountId}
        onChange={onChange}
      />
    );
  }
  if (hasFailed) return <RetryLink onRetry={reload} />;
  return <Text style={[styles.none, { color }]}>暂无银行卡</Text>;
}

export const cardTitle = ({ bankName, bankAccount }: BankAccountRecord) => bankTitle(bankName, bankAccount);

const styles = StyleSheet.create({ none: { fontSize: 14, textAlign: 'right' } });
