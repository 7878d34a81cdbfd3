/*
 * Wraps its children in a scroll view and keeps the one state that the indicator needs: whether a
 * refresh is running.
 */
import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { RefreshControl } from './RefreshControl';

interface PullToRefreshProps {
  /**
   * A returned promise is awaited; with any other result the indicator disappears right away.
   */
  onRefresh: () => unknown;
  children?: ReactNode;
}

/** A scrolling page that is refreshed by pulling it down. The indicator shows until `onRefresh` has ended, well or badly. */
export function PullToRefresh({ onRefresh, children }: PullToRefreshProps) {
  const [refreshing, setRefreshing] = useState(false);

  const refresh = async () => {
    setRefreshing(true);
    try {
      await onRefresh();
    } catch (error) {
      // The error stops here, since the indicator's caller doesn't handle the promise of
      // `refresh`. Without the catch, the line below would be skipped and the indicator would
      // stay.
      console.error('Error during refresh:', error);
    }
    setRefreshing(false);
  };

  return (
    <ScrollView
      style={styles.page}
      contentContainerStyle={styles.content}
      alwaysBounceHorizontal={false}
      overScrollMode="never"
      directionalLockEnabled
      showsHorizontalScrollIndicator={false}
      refreshControl={<RefreshControl refreshing={refreshing} onRefresh={refresh} />}
    >
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden' },
  content: { flexGrow: 1, width: '100%' },
});
