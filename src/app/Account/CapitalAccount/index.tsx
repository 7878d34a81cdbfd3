import { StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { LoadingCover } from '@/components/LoadingCover';
import { CapitalHome } from './Home';
import { NoCapitalAccount } from './Opening';
import { NoTradePassword } from './Opening/NoTradePassword';
import { useCapitalPage } from './useCapitalPage';

/** The page "资金账户" of the account tab: leads to a capital account and its trade password, then shows its funds. */
export function CapitalAccountTab() {
  const { page, load } = useCapitalPage();
  switch (page) {
    case 'loading':
      return <LoadingCover loading />;
    case 'failed':
      return (
        <View style={styles.page}>
          <LoadFailed onRetry={load} />
        </View>
      );
    case 'opening':
      return <NoCapitalAccount onRefresh={load} />;
    case 'password':
      return <NoTradePassword onRefresh={load} />;
    case 'home':
      return <CapitalHome onRefresh={load} />;
  }
}

const styles = StyleSheet.create({ page: { flex: 1 } });
