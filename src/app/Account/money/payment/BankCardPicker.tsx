/*
 * Keeps the choice of a bank card for a currency and offers the picker for it. `useCardChoice`
 * holds the state, and its result is at the same time the props of `BankCardPicker`, whose
 * selection goes back through `select`.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { useIsRead } from '@/components/hooks/useIsRead';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { SelectModal } from '@/components/SelectModal';
import type { Currency } from '@/config/currencies';
import type { BankAccountRecord } from '@/services/http/api/bankCards';
import { type Id, isSameId } from '@/utils/id';
import { bankTitle, usableCards, useCapitalCards } from '../bankCards/useBankCards';
import type { CapitalAccounts } from '../useCapitalAccounts';
import { RetryLink } from './RetryLink';

/**
 * The cards for a currency, and the selected one: the first in the list, until the customer selects another. If it can't
 * be used any more, the customer has to select again.
 */
export function useCardChoice(capital: CapitalAccounts, currency: Currency) {
  const { cards, isLoading, freshness, reload } = useCapitalCards(capital);
  const usable = cards && usableCards(cards, currency);
  // The currency is stored with the id, so a selection made for HKD doesn't count for USD.
  const [selected, setSelected] = useState<{ id: Id; currency: Currency; isOwnChoice: boolean }>();
  const isSelected = selected?.currency === currency;
  // Setting state while rendering makes React render again at once, and the condition then no
  // longer holds, so it can't loop. A card that vanishes later leaves `isSelected` true, which is
  // why no other card is selected silently.
  if (!isSelected && usable?.[0]) setSelected({ id: usable[0].bankAccountId, currency, isOwnChoice: false });
  const card = isSelected ? usable?.find(({ bankAccountId }) => isSameId(bankAccountId, selected.id)) : undefined;
  // The id of a card that was preselected; undefined once the customer has selected one, or if the
  // preselected card is gone.
  const accepted = selected?.isOwnChoice ? undefined : card?.bankAccountId;
  return {
    name: '银行卡',
    accepted,
    isRead: useIsRead(accepted),
    /** Undefined until they are loaded. */
    cards: usable,
    card,
    select: (id: Id) => setSelected({ id, currency, isOwnChoice: true }),
    /** For the field. */
    mistake: isSelected && usable && !card ? '原选银行卡已不可用，请重新选择' : undefined,
    isLoading,
    freshness,
    reload,
  };
}

export function BankCardPicker({ cards, card, select, isLoading, reload }: ReturnType<typeof useCardChoice>) {
  const color = useQuietColor();
  // An empty list is an answer and needs no retry. The link appears if there are no cards and no
  // load is running; cards that are already there stay selectable when a reload fails.
  if (cards?.length === 0) return <Text style={[styles.none, { color }]}>暂无银行卡</Text>;
  if (!cards && !isLoading) return <RetryLink onRetry={reload} />;
  return (
    <SelectModal
      direction="row-reverse"
      textSize={16}
      loading={!cards}
      option={(cards ?? []).map((one) => ({ value: one.bankAccountId, label: cardTitle(one) }))}
      value={card?.bankAccountId}
      onChange={select}
    />
  );
}

export const cardTitle = ({ bankName, bankAccount }: BankAccountRecord) => bankTitle(bankName, bankAccount);

const styles = StyleSheet.create({ none: { fontSize: 14, textAlign: 'right' } });
