import { useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { useIsAccountPageShown } from '../useAccountPage';
import { capitalPageOf } from './capitalPage';

/** Keeps the capital accounts up to date, and returns which page to render. */
export function useCapitalPage() {
  const status = useAccountStore((state) => state.capitalAccountStatusInfo?.approvalStatus);
  const hasBalances = useAccountStore((state) => state.capitalAccountList.length > 0);
  const hasPassword = useAccountStore((state) => !state.capitalPayPasswordEmpty);
  const isShown = useIsAccountPageShown('资金账户');
  const statusLoad = useUpToDate('capitalStatus', { isShown });
  const passwordLoad = useUpToDate('capitalPassword', { isShown });
  const accountsLoad = useUpToDate('capitalAccounts', { isShown });
  const summaryLoad = useUpToDate('capitalSummary', { isShown: isShown && hasBalances });
  // Only customers with a capital account can have or apply for trade accounts.
  const hasAccount = status === 'PASSED';
  const pendingLoad = useUpToDate('pendingTradeAccounts', { isShown: isShown && hasAccount });
  useUpToDate('tradeAccounts', { isShown: isShown && hasAccount });
  const loads = [statusLoad, passwordLoad, accountsLoad, summaryLoad, ...(hasAccount ? [pendingLoad] : [])];
  return {
    page: capitalPageOf({ status, hasPassword, statusLoad, passwordLoad }),
    /** There are no balances, not even those of the last run. */
    hasFailed: accountsLoad.state === 'failed' && !accountsLoad.isKnown && !hasBalances,
    refresh: () => Promise.all(loads.map(({ reload }) => reload())),
  };
}
