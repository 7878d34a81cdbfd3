import type { Figure } from '@/components/hooks/useFigures';
import type { Currency } from '@/config/currencies';
import { useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';

export const ACCOUNTS_UNKNOWN = '尚未获取到资金账户信息，请稍后重试';

/**
 * The customer's capital accounts, for pages that move money. Of what the last run has stored, only the ids count there,
 * which never change: balances are unknown until they have been loaded.
 */
export function useCapitalAccounts() {
  const accounts = useAccountStore((state) => state.capitalAccountList);
  const { state, isKnown, freshness, reload } = useUpToDate('capitalAccounts');
  const accountIn = (currency: Currency) => accounts.find((account) => account.currency === currency);
  return {
    accounts,
    /** False while no balance is known. Some customers have no account yet. */
    isKnown,
    hasFailed: !isKnown && state !== 'loading',
    freshness,
    reload,
    /** The party that owns all of them. */
    partyId: accounts[0]?.partyId,
    partyCode: accounts[0]?.partyCode,
    accountIn,
    /** For a payment that depends only on the ids of this account, not on its balance. */
    idsIn: (currency: Currency): Figure => ({ freshness: accountIn(currency) ? 'loaded' : freshness, reload }),
    /** Undefined while it is unknown; 0 for a currency without an account, or without a balance. */
    balanceIn: (currency: Currency) => (isKnown ? accountIn(currency)?.balance || 0 : undefined),
    /** The reason why no payment in this currency is possible. */
    mistakeIn: (currency: Currency): string | undefined => {
      if (accountIn(currency)) return undefined;
      return isKnown ? '暂无该币种资金账户，请联系客户经理' : ACCOUNTS_UNKNOWN;
    },
  };
}

export type CapitalAccounts = ReturnType<typeof useCapitalAccounts>;
