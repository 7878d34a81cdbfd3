/*
 * Shows an order's status as a large icon above a coloured text. The status selects a text, a mood
 * and perhaps an icon from one table, and the mood alone selects the colour, so statuses of one
 * mood look alike.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/components/Icon';
import { OrderStatusTextMap } from '@/config/orderTypes';
import { table } from '@/config/table';
import { useGlobalStore } from '@/stores/global';

type Mood = 'good' | 'cancelled' | 'refused';
/**
 * The icon is optional: without one, only the text is drawn.
 */
type Look = [text: string, mood: Mood, icon?: IconName];

/** Longer texts than the short labels of the lists. */
const LOOKS = table<string, Look>({
  Filled: ['已成交', 'good', 'check-circle'],
  PartiallyFilled: ['部分成交', 'good', 'clock'],
  New: ['已报', 'good', 'clock'],
  PartiallyCanceled: ['部分撤单', 'cancelled', 'minus-circle'],
  Canceled: ['已撤单', 'cancelled', 'minus-circle'],
  PendingCancel: ['待撤单', 'cancelled', 'minus-circle'],
  Rejected: ['已拒绝', 'refused', 'close-circle'],
  PendingNew: ['待报', 'good', 'refresh'],
  AgentAccepted: ['正报', 'good', 'refresh'],
  Stopped: ['暂停', 'good', 'pause-circle'],
  PendingPause: ['待暂停', 'good', 'pause-circle'],
  PendingResume: ['待恢复', 'good', 'pause-circle'],
  Amend: ['修改待确认', 'good'],
});

/** How the order stands, to be seen at a glance. */
export function OrderStatusMark({ status }: { status?: string }) {
  const colors = useGlobalStore((state) => state.colors);
  // An unlisted status falls back to the short label of the lists, then to its own code, and "--"
  // is left for a missing one. These fallbacks have no icon.
  const [text, mood, icon] = LOOKS[status ?? ''] ?? [OrderStatusTextMap[status ?? ''] ?? (status || '--'), 'good'];
  // A new mood needs a colour here. Without a status the text turns grey below, although its mood
  // is "good".
  const color = { good: '#4abf6a', cancelled: colors.warning, refused: '#ff5e5e' }[mood];
  return (
    <View style={styles.mark}>
      {icon && <Icon name={icon} size={44} color={color} />}
      <Text style={[styles.text, { color: status ? color : colors.textTertiary }]}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  mark: { alignItems: 'center', gap: 6 },
  text: { fontSize: 16, fontWeight: '600' },
});
