import { useState } from 'react';
import { AccountStatusTag } from '@/components/AccountStatusTag';
import { SelectModal } from '@/components/SelectModal';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { useLoggedInPick } from './useLoggedInPick';

interface LoggedInAccountSelectProps {
  options: TradeAccountRecord[];
  /** Selected at first; a new value replaces the customer's choice. */
  defaultValue?: TradeAccountRecord;
  onValueChange?: (account: TradeAccountRecord) => void;
}

/** Selects one of the trade accounts that are logged in. For new pages: none uses it so far. */
export function LoggedInAccountSelect({ options, defaultValue, onValueChange }: LoggedInAccountSelectProps) {
  const [choice, setChoice] = useState({ account: defaultValue, under: defaultValue });
  const chosen = choice.under === defaultValue ? choice.account : defaultValue;
  const pick = useLoggedInPick({
    accounts: options,
    onPick: (account) => {
      setChoice({ account, under: defaultValue });
      onValueChange?.(account);
    },
  });
  return (
    <SelectModal
      option={options.map(({ label, partyCode, accountStatus }) => ({ label, value: partyCode, accountStatus }))}
      value={chosen?.partyCode}
      titlePreTag={<AccountStatusTag status={chosen?.accountStatus} />}
      onChange={(partyCode) => void pick(partyCode)}
    />
  );
}
