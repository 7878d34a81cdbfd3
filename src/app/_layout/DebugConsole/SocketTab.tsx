/*
 * Shows the connection state of each realtime channel as one card per entry in `CHANNELS`. Each
 * card subscribes to its own channel through the status hook, so the tab only displays state and
 * opens or closes nothing.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { CHANNELS, type WebSocketType } from '@/services/realtime/webSocketManager';
import { useGlobalStore } from '@/stores/global';
import { useWebSocketConnectionStatus } from '@/stores/realtime/connectionStatus';

/**
 * Indexed by the standard WebSocket `readyState`: 0 connecting, 1 open, 2 closing, 3 closed. The
 * order must not change. Any other number is shown as unknown, with the raw number beside it.
 */
const stateNames = ['连接中', '已连接', '关闭中', '已关闭'];

export const SocketTab = () => (
  <ScrollView contentContainerStyle={styles.page}>
    {CHANNELS.map((channel) => (
      <ChannelStatus key={channel} channel={channel} />
    ))}
  </ScrollView>
);

function ChannelStatus({ channel }: { channel: WebSocketType }) {
  const colors = useGlobalStore((state) => state.colors);
  // The two values are displayed separately: the dot and the first line follow `isConnected`, the
  // last line follows `readyState`.
  const { isConnected, readyState } = useWebSocketConnectionStatus(channel);
  return (
    <View style={[styles.channel, { backgroundColor: colors.secondBackground }]}>
      <Text style={[styles.name, { color: colors.text }]}>{channel.toUpperCase()}</Text>
      <View style={styles.line}>
        <View style={[styles.dot, { backgroundColor: isConnected ? colors.success : colors.error }]} />
        <Text style={{ color: colors.textSecondary }}>{`状态: ${isConnected ? '已连接' : '未连接'}`}</Text>
      </View>
      <Text style={{ color: colors.textSecondary }}>
        {`ReadyState: ${stateNames[readyState] ?? '未知'} (${readyState})`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: 12, padding: 16 },
  channel: { gap: 6, padding: 14, borderRadius: 8 },
  name: { fontSize: 15, fontWeight: '600' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
