import type { Currency } from '@/config/currencies';
import { useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';

const UNKNOWN = '尚未获取到资金账户信息，请稍后重试';

/** The customer's capital accounts, for pages that move money: what the last run has stored isn't offered there. */
export function useCapitalAccounts() {
  const stored = useAccountStore((state) => state.capitalAccountList);
  const { state, isKnown, freshness, reload } = useUpToDate('capitalAccounts');
  const accounts = isKnown ? stored : [];
  const accountIn = (currency: Currency) => accounts.find((account) => account.currency === currency);
  return {
    accounts,
    /** No payment is possible without them. */
    hasFailed: accounts.length === 0 && state !== 'loading',
    freshness,
    reload,
    /** The party that owns all of them. */
    partyId: stored[0]?.partyId,
    partyCode: stored[0]?.partyCode,
    accountIn,
    /** Undefined while it is unknown; 0 for a currency without an account. */
    balanceIn: (currency: Currency) => {
      const account = accountIn(currency);
      return account || accounts.length === 0 ? account?.balance : 0;
    },
    /** The reason why no payment in this currency is possible. */
    mistakeIn: (currency: Currency): string | undefined => {
      if (accounts.length === 0) return UNKNOWN;
      return accountIn(currency) ? undefined : '暂无该币种资金账户，请联系客户经理';
    },
  };
}

export type CapitalAccounts = ReturnType<typeof useCapitalAccounts>;
