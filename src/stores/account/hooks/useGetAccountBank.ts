import { useEffect, useEffectEvent, useState } from 'react';
import { Currency } from '@/config/currencies';
import { type BankAccountRecord, getAccountBankListApi } from '@/services/http/api/bankCards';
import { latestOnly } from '@/services/http/latestOnly';

export type CurrencyBankMap = Record<Currency, BankAccountRecord[]>;

/** The cards in use, under each of their currencies. */
export function groupByCurrency(cards: readonly BankAccountRecord[]): CurrencyBankMap {
  const usable = (currency: Currency) =>
    cards.filter((card) => card.enabled === true && card.availableCurrency?.includes(currency));
  return { CNY: usable(Currency.CNY), HKD: usable(Currency.HKD), USD: usable(Currency.USD) };
}

/** A party's bank cards, loaded as soon as the party is known. */
export function useGetAccountBank(partyId?: string) {
  const [load] = useState(() => latestOnly(getAccountBankListApi));
  const [bankListLoading, setLoading] = useState(false);
  const [held, setHeld] = useState<{ partyId?: string; cards: BankAccountRecord[] }>({ cards: [] });

  /** Resolves to nothing when a newer call has overtaken it, and when the server gave no list: what is held stays. */
  const getAccountBankListHandle = async (id: string) => {
    setLoading(true);
    const result = await load({ id });
    if (!result) return undefined;
    setLoading(false);
    if (!Array.isArray(result.data)) return undefined;
    setHeld({ partyId: id, cards: result.data });
    return { list: result.data, bankMap: groupByCurrency(result.data) };
  };

  const loadCards = useEffectEvent((id: string) => void getAccountBankListHandle(id));
  useEffect(() => {
    if (partyId) loadCards(partyId);
  }, [partyId]);
  useEffect(() => load.abort, [load]);

  const accountBankList = !partyId || held.partyId === partyId ? held.cards : [];
  return {
    bankListLoading,
    accountBankList,
    currencyBankMap: groupByCurrency(accountBankList),
    getAccountBankListHandle,
  };
}
