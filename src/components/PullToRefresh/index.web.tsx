/*
 * Shows a pressable line over the content that starts a refresh and reports its progress. One
 * flag, `refreshing`, switches the icon, the text and the busy state together, and also disables
 * the line, so a second press can't start another refresh while one is running.
 */
import { ActivityIndicator, Pressable, ScrollView, StyleSheet, Text } from 'react-native';
import { Icon } from '@/components/Icon';
import type { PullToRefreshProps } from './types';
import { useRefresh } from './useRefresh';

const grey = 'rgb(152, 151, 151)';

/** A browser has no pull gesture of its own, so a line above the content does the work. */
export function PullToRefresh({ onRefresh, children }: PullToRefreshProps) {
  const { refreshing, refresh } = useRefresh(onRefresh);
  // The line is inside the scroll view, so it scrolls away with the content instead of taking up
  // height permanently.
  return (
    <ScrollView style={styles.block} contentContainerStyle={styles.content}>
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ busy: refreshing }}
        disabled={refreshing}
        onPress={refresh}
        style={styles.line}
      >
        {refreshing ? <ActivityIndicator size={14} color={grey} /> : <Icon name="refresh" size={14} color={grey} />}
        <Text style={styles.text}>{refreshing ? '正在加载数据...' : '刷新'}</Text>
      </Pressable>
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  block: { flex: 1, overflow: 'hidden' },
  content: { flexGrow: 1, width: '100%' },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 4, height: 32 },
  text: { fontSize: 12, color: grey },
});
