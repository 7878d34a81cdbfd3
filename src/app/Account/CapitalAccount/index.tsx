import { StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { SkeletonLoader } from '@/components/SkeletonLoader';
import { pageTopStyle } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';
import { CapitalHome } from './Home';
import { CapitalNoAccount } from './Opening';
import { NeedLogin } from './Opening/NeedLogin';
import { useCapitalAccount } from './useCapitalAccount';

/** The page "资金账户" of the account tab: leads to a capital account and its trade password, then shows its funds. */
export function CapitalAccount() {
  const { page, load } = useCapitalAccount();
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  if (page === 'home') return <CapitalHome onRefresh={load} />;
  return (
    <View style={[pageTopStyle(), styles.sheet, { backgroundColor }]}>
      {page === 'loading' && <SkeletonLoader loading />}
      {page === 'failed' && <LoadFailed onRetry={load} />}
      {page === 'opening' && <CapitalNoAccount onRefresh={load} />}
      {page === 'password' && <NeedLogin onRefresh={load} />}
    </View>
  );
}

const styles = StyleSheet.create({ sheet: { flex: 1, overflow: 'hidden' } });
