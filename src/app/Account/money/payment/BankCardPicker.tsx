import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { useLatest } from '@/components/hooks/useLatest';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { SelectModal } from '@/components/SelectModal';
import type { Currency } from '@/config/currencies';
import type { BankAccountRecord } from '@/services/http/api/bankCards';
import { bankTitle, usableCards, useCapitalCards } from '../bankCards/useBankCards';
import type { CapitalAccounts } from '../useCapitalAccounts';
import { RetryLink } from './RetryLink';

interface CardQuestion {
  capital: CapitalAccounts;
  currency: Currency;
  chosenId: string;
}

/**
 * The cards for a currency, and the selected one: the customer's choice or, if that isn't among them, the first card.
 * What the form has shown stays selected, even if the list comes back in another order.
 */
export function useCardChoice({ capital, currency, chosenId }: CardQuestion) {
  const { cards, isLoading, freshness, reload } = useCapitalCards(capital);
  const usable = usableCards(cards ?? [], currency);
  const [shownId, setShownId] = useState('');
  const card = cardWith(chosenId, usable) ?? cardWith(shownId, usable) ?? usable[0];
  if (card && card.bankAccountId !== shownId) setShownId(card.bankAccountId);
  const latest = useLatest(usable);
  return {
    cards: usable,
    card,
    /** For a payment: the selected card may have been disabled since the press. */
    findObstacle: () =>
      card && !cardWith(card.bankAccountId, latest()) ? `${cardTitle(card)}已不可用，请重新选择银行卡` : undefined,
    isLoading,
    hasFailed: !cards && !isLoading,
    freshness,
    reload,
  };
}

const cardWith = (id: string, cards: readonly BankAccountRecord[]) =>
  cards.find(({ bankAccountId }) => bankAccountId === id);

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
