import { useEffect } from 'react';
import type { Currency } from '@/config/currencies';
import { useRoute } from '@/navigation/useRoute';
import { useAccountStore } from '@/stores/account';

export const NO_ACCOUNT_IN_CURRENCY = '暂无该币种资金账户，请联系客户经理';

/** The customer's capital accounts, loaded anew when the page opens; until then those that it was opened with. */
export function useCapitalAccounts() {
  const { accountList = [] } = useRoute<'CapitalLog'>().params;
  const held = useAccountStore((state) => state.capitalAccountList);
  useEffect(() => void useAccountStore.getState().syncCapitalAccountListHandle(), []);
  const accounts = held.length > 0 ? held : accountList;
  return {
    accounts,
    /** The party that owns them all. */
    partyId: accounts[0]?.partyId,
    partyCode: accounts[0]?.partyCode,
    accountIn: (currency: Currency) => accounts.find((account) => account.currency === currency),
  };
}
