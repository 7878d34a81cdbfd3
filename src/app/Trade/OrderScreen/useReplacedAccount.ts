import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { OrderFormState } from './useOrderForm';
import type { useTradingAccount } from './useTradingAccount';

/**
 * When the app changes the account of a form with entries, these don't apply to the new one: the form starts anew, and
 * `replacement` is its name until the customer has seen that.
 */
export function useReplacedAccount(form: OrderFormState, { account, pick }: ReturnType<typeof useTradingAccount>) {
  const [isReplaced, setReplaced] = useState(false);
  /** The account for which the form was filled. */
  const known = useRef<string>(undefined);
  const follow = useEffectEvent((partyCode: string) => {
    const isOther = known.current !== undefined && known.current !== partyCode;
    known.current = partyCode;
    if (!isOther || !form.isFilled) return;
    form.startAnew();
    setReplaced(true);
  });
  const partyCode = account?.partyCode;
  useEffect(() => {
    if (partyCode) follow(partyCode);
  }, [partyCode]);
  return {
    replacement: isReplaced ? account?.label || account?.accountName : undefined,
    pick: (picked: string) => {
      known.current = picked;
      setReplaced(false);
      pick(picked);
    },
    confirm: () => setReplaced(false),
  };
}
