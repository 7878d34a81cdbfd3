import { StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { SkeletonLoader } from '@/components/SkeletonLoader';
import { CapitalHome } from './Home';
import { CapitalNoAccount } from './Opening';
import { NeedLogin } from './Opening/NeedLogin';
import { useCapitalPage } from './useCapitalPage';

/**
 * The page "资金账户" of the account tab: lets the customer open a capital account and set its trade password, then shows
 * its funds.
 */
export function CapitalAccountTab() {
  const { page, hasFailed, refresh } = useCapitalPage();
  switch (page) {
    case 'loading':
      return <SkeletonLoader loading />;
    case 'failed':
      return (
        <View style={styles.page}>
          <LoadFailed onRetry={refresh} />
        </View>
      );
    case 'opening':
      return <CapitalNoAccount onRefresh={refresh} />;
    case 'password':
      return <NeedLogin onRefresh={refresh} />;
    case 'home':
      return <CapitalHome hasFailed={hasFailed} onRefresh={refresh} />;
  }
}

const styles = StyleSheet.create({ page: { flex: 1 } });
