import { useState } from 'react';
import { AccountStatusTag } from '@/components/AccountStatusTag';
import { SelectModal } from '@/components/SelectModal';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { useLoggedInPick } from './useLoggedInPick';

interface LoggedInAccountSelectProps {
  options: TradeAccountRecord[];
  /** Selected at first; another account replaces the customer's choice. */
  defaultValue?: TradeAccountRecord;
  onValueChange?: (account: TradeAccountRecord) => void;
  /** The page of the account tab that is shown after a login. */
  currentTabIndex?: number;
}

/** Selects one of the trade accounts that are logged in. For new pages: none uses it so far. */
export function LoggedInAccountSelect({
  options,
  defaultValue,
  onValueChange,
  currentTabIndex,
}: LoggedInAccountSelectProps) {
  const first = defaultValue?.partyCode;
  const [{ chosen, lastFirst }, setChoice] = useState({ chosen: first, lastFirst: first });
  if (lastFirst !== first) setChoice({ chosen: first, lastFirst: first });
  const pick = useLoggedInPick({
    accounts: options,
    onPick: (account) => {
      setChoice({ chosen: account.partyCode, lastFirst });
      onValueChange?.(account);
    },
    currentTabIndex,
  });
  return (
    <SelectModal
      option={options.map(({ label, partyCode, accountStatus }) => ({ label, value: partyCode, accountStatus }))}
      value={chosen}
      titlePreTag={<AccountStatusTag status={options.find(({ partyCode }) => partyCode === chosen)?.accountStatus} />}
      onChange={(partyCode) => void pick(partyCode)}
    />
  );
}
