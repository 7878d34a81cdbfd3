import { useState } from 'react';
import { AccountStatusTag } from '@/components/AccountStatusTag';
import { SelectModal } from '@/components/SelectModal';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { isSameId } from '@/utils/id';
import { useLoggedInPick } from './useLoggedInPick';

interface LoggedInAccountSelectProps {
  options: TradeAccountRecord[];
  /** Selected at first; another account replaces the customer's choice. */
  defaultValue?: TradeAccountRecord;
  onValueChange?: (account: TradeAccountRecord) => void;
  /** The page of the account tab that is shown after a login. */
  currentTabIndex?: number;
}

/**
 * Selects one of the trade accounts that are logged in. Unused, and stays: new pages that send orders take
 * `AccountPicker`.
 */
export function LoggedInAccountSelect({
  options,
  defaultValue,
  onValueChange,
  currentTabIndex,
}: LoggedInAccountSelectProps) {
  const given = defaultValue?.partyCode;
  const [lastGiven, setLastGiven] = useState(given);
  const [chosen, setChosen] = useState(given);
  if (given !== lastGiven) {
    setLastGiven(given);
    setChosen(given);
  }
  const pick = useLoggedInPick({
    accounts: options,
    onPick: (account) => {
      setChosen(account.partyCode);
      onValueChange?.(account);
    },
    currentTabIndex,
  });
  return (
    <SelectModal
      option={options.map(({ label, partyCode, accountStatus }) => ({ label, value: partyCode, accountStatus }))}
      value={chosen}
      titlePreTag={
        <AccountStatusTag status={options.find(({ partyCode }) => isSameId(partyCode, chosen))?.accountStatus} />
      }
      onChange={(partyCode) => void pick(partyCode)}
    />
  );
}
