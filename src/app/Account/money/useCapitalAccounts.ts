import type { Currency } from '@/config/currencies';
import { useAccountStore } from '@/stores/account';
import { useLoadOnOpening } from './useLoadOnOpening';

/** The customer's capital accounts; reloaded when the page opens. */
export function useCapitalAccounts() {
  const accounts = useAccountStore((state) => state.capitalAccountList);
  const { isLoading, reload } = useLoadOnOpening(useAccountStore.getState().syncCapitalAccountListHandle);
  const accountIn = (currency: Currency) => accounts.find((account) => account.currency === currency);
  return {
    accounts,
    /** No payment is possible without them. */
    hasFailed: accounts.length === 0 && !isLoading,
    reload,
    /** The party that owns all of them. */
    partyId: accounts[0]?.partyId,
    partyCode: accounts[0]?.partyCode,
    accountIn,
    /** Undefined until the accounts are loaded; then 0 for a currency without an account. */
    balanceIn: (currency: Currency) => (accounts.length > 0 ? accountIn(currency)?.balance || 0 : undefined),
    /** The reason why no payment in this currency is possible. */
    mistakeIn: (currency: Currency): string | undefined => {
      if (accounts.length === 0) return '资金账户信息获取失败，请稍后重试';
      return accountIn(currency) ? undefined : '暂无该币种资金账户，请联系客户经理';
    },
  };
}

export type CapitalAccounts = ReturnType<typeof useCapitalAccounts>;
