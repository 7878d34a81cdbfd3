import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import type { OrderFormState } from './useOrderForm';
import type { useTradingAccount } from './useTradingAccount';

/**
 * When the app changes the account of a form with entries, these don't apply to the new one: the form starts anew, and
 * `replacement` names the account until the customer has seen that.
 */
export function useReplacedAccount(form: OrderFormState, { account, pick }: ReturnType<typeof useTradingAccount>) {
  const [replacement, setReplacement] = useState('');
  /** The account for which the form was filled. */
  const known = useRef<string>(undefined);
  const follow = useEffectEvent(({ partyCode, label, accountName }: TradeAccountRecord) => {
    const isReplaced = known.current !== undefined && known.current !== partyCode;
    known.current = partyCode;
    if (!isReplaced || !form.isFilled) return;
    form.startAnew();
    setReplacement(label || accountName);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another account matters, not its newer record
  useEffect(() => {
    if (account) follow(account);
  }, [account?.partyCode]);
  return {
    replacement,
    pick: (partyCode: string) => {
      known.current = partyCode;
      setReplacement('');
      pick(partyCode);
    },
    confirm: () => setReplacement(''),
  };
}
