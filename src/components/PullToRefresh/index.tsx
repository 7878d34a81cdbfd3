import { RefreshControl, ScrollView, StyleSheet } from 'react-native';
import type { PullToRefreshProps } from './types';
import { useRefresh } from './useRefresh';

const grey = 'rgb(152, 151, 151)';

export function PullToRefresh({ onRefresh, children }: PullToRefreshProps) {
  const { refreshing, refresh } = useRefresh(onRefresh);
  return (
    <ScrollView
      style={styles.block}
      contentContainerStyle={styles.content}
      alwaysBounceHorizontal={false}
      overScrollMode="never"
      showsHorizontalScrollIndicator={false}
      directionalLockEnabled
      refreshControl={
        <RefreshControl
          refreshing={refreshing}
          onRefresh={refresh}
          colors={[grey]}
          tintColor={grey}
          title="正在加载数据..."
          titleColor={grey}
        />
      }
    >
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  block: { flex: 1, overflow: 'hidden' },
  content: { flexGrow: 1, width: '100%' },
});
