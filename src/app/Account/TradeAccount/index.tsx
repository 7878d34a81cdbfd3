import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { SkeletonLoader } from '@/components/SkeletonLoader';
import type { LoadRequest } from '@/services/http/types';
import { useAccountStore } from '@/stores/account';
import { useAccountPage } from '../useAccountPage';
import { NoAccount } from './NoAccount';
import { SelectedAccount } from './SelectedAccount';
import { useSettlementNotice } from './SettlementNotice';

/** The page "交易账户" of the account tab: the selected trade account, or buttons to log in or to apply for one. */
export function TradeAccountTab() {
  const hasAccounts = useAccountStore((state) => state.trsAccountList.length > 0);
  const isListReady = useAccountStore((state) => state.trsAccountListReady);
  const isLoggedIn = useAccountStore((state) => state.hasLoginTradeAccounts.length > 0);
  const [isLoading, setIsLoading] = useState(true);
  const notice = useSettlementNotice();

  const load = async (request: LoadRequest = {}) => {
    const store = useAccountStore.getState();
    const rest = [
      store.syncPendingTradeAccountListHandle(request),
      store.getTradeAccountDetailHandle({ ...request, needLoading: false }),
      !request.isPoll && notice.load(), // a poll would reopen a notice that the customer has closed
    ];
    await store.syncTradeAccountListHandle(request);
    setIsLoading(false);
    await Promise.all(rest);
  };
  useAccountPage({ title: '交易账户', load });

  // For cached accounts, the tokens on the phone already show which are logged in.
  useEffect(() => {
    if (!hasAccounts) return;
    const { getHasLoginTradeAccountsHandle } = useAccountStore.getState();
    void getHasLoginTradeAccountsHandle({ skipDetailFetch: true }).then(() => setIsLoading(false));
  }, [hasAccounts]);

  if (isLoggedIn) return <SelectedAccount notice={notice} onRefresh={load} />;
  if (isLoading) return <SkeletonLoader loading />;
  // The customer may have accounts, so the page for a first application would be wrong.
  if (!hasAccounts && !isListReady) {
    return (
      <View style={styles.page}>
        <LoadFailed onRetry={load} />
      </View>
    );
  }
  return <NoAccount onRefresh={load} />;
}

const styles = StyleSheet.create({ page: { flex: 1 } });
