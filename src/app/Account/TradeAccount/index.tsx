/*
 * Chooses what the trade account page shows and keeps its data fresh. The list of accounts, the
 * pending accounts and the settlement notice are loaded from here, and one refresh for all three
 * is handed to whichever view is shown. The order of the checks matters: a login comes first, then
 * loading, then failure, and the view without a login is what remains.
 */
import { StyleSheet, View } from 'react-native';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { useOnForeground } from '@/components/hooks/useOnForeground';
import { LoadFailed } from '@/components/LoadFailed';
import { SkeletonLoader } from '@/components/SkeletonLoader';
import { useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { useIsAccountPageShown } from '../useAccountPage';
import { NoAccount } from './NoAccount';
import { SelectedAccount } from './SelectedAccount';
import { useSettlementNotice } from './SettlementNotice';

/** The page "交易账户" of the account tab: the selected trade account, or buttons to log in or to apply for one. */
export function TradeAccountTab() {
  const hasAccounts = useAccountStore((state) => state.trsAccountList.length > 0);
  const isLoggedIn = useAccountStore((state) => state.hasLoginTradeAccounts.length > 0);
  // Needs both: the stored logins have been read, and there is an account to log in to.
  const canLogIn = useAccountStore((state) => state.tradeLoginsReady) && hasAccounts;
  const isShown = useIsAccountPageShown('交易账户');
  const accounts = useUpToDate('tradeAccounts', { isShown });
  const pending = useUpToDate('pendingTradeAccounts', { isShown });
  // Held here, above the views, so that focus, foreground and pull to refresh all load the same
  // notice.
  const notice = useSettlementNotice();
  const loadNotice = () => {
    // Focus and foreground events also arrive while the other page of the tab is shown; the notice
    // isn't loaded then.
    if (isShown) void notice.load();
  };
  useOnFocus(loadNotice, String(isShown));
  useOnForeground(loadNotice);
  // Asked for by the customer, so it loads without checking whether the page is shown.
  const refresh = () => Promise.all([accounts.reload(), pending.reload(), notice.load()]);

  // A login is enough to show the account, so a list that is loading or has failed doesn't replace
  // the page.
  if (isLoggedIn) return <SelectedAccount notice={notice} onRefresh={refresh} />;
  // Just for a first load with nothing to show. With a known list or a possible login, a reload
  // runs behind the page.
  if (!accounts.isKnown && !canLogIn && accounts.state === 'loading') return <SkeletonLoader loading />;
  // The customer may have accounts, so the page for a first application would be wrong.
  if (!hasAccounts && !accounts.isKnown) {
    return (
      <View style={styles.page}>
        <LoadFailed onRetry={refresh} />
      </View>
    );
  }
  // Reached with accounts to log in to, or with a list that is known to be empty.
  return <NoAccount onRefresh={refresh} />;
}

const styles = StyleSheet.create({ page: { flex: 1 } });
