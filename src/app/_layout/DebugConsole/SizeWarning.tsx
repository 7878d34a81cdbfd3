/*
 * Shows a banner with a clear button once the recorded requests exceed a size limit, and renders
 * nothing below it. The size is worked out anew from the store's list on each render, so clearing
 * the list makes the banner disappear without any state of its own.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { getNetworkRequestsSize, useDebugConsole } from '@/services/observability/debugConsole';
import { WARNING_ORANGE } from './statusLabel';

/**
 * 524288. The limit itself is still accepted: the banner starts at 524289, which is displayed as
 * 512KB after rounding.
 */
const NETWORK_REQUESTS_SIZE_WARNING_BYTES = 512 * 1024;

/** Warns testers when the recorded responses are so large that they slow the app down. */
export function SizeWarning() {
  const networkRequests = useDebugConsole((state) => state.networkRequests);
  const clear = useDebugConsole((state) => state.clearNetworkRequests);
  const size = getNetworkRequestsSize(networkRequests);
  if (size <= NETWORK_REQUESTS_SIZE_WARNING_BYTES) return null;
  return (
    <View role="alert" style={styles.warning}>
      <Text style={styles.text}>{`网络请求数据过大（${Math.round(size / 1024)}KB），可能影响性能`}</Text>
      <Pressable accessibilityRole="button" hitSlop={12} onPress={clear}>
        <Text style={styles.clear}>清除</Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  warning: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: WARNING_ORANGE,
  },
  text: { flexShrink: 1, fontSize: 13, color: '#fff' },
  clear: { fontSize: 13, fontWeight: '600', color: '#fff' },
});
