/*
 * Draws a card of menu entries in groups and runs an entry's action when it is pressed.
 * MenuSelection lays out the groups, while each Entry tracks its own action through
 * usePendingAction, so a slow action blocks and marks that entry alone and the others stay usable.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon, type IconName } from '@/components/Icon';
import { Loading } from '@/components/Loading';
import { useGlobalStore } from '@/stores/global';

export interface MenuItem {
  /**
   * Serves as the React key, so it must be unique within its group.
   */
  key: string;
  label: string;
  icon: IconName;
  /** If it returns a promise, the entry ignores presses until that has settled. */
  action: () => unknown;
  /** A red dot for something new. */
  dot?: boolean;
  /** At the right, before the dot. */
  extra?: string;
}

interface MenuSelectionProps {
  /** A menu. Each inner list is a group; groups are separated by a line. */
  menuListGroup: readonly (readonly MenuItem[])[];
}

export function MenuSelection({ menuListGroup }: MenuSelectionProps) {
  const colors = useGlobalStore((state) => state.colors);
  // Groups have no id, so the index is their key. The line is a top border from index 1 on: three
  // groups get two lines, and none above the first.
  return (
    <View style={[styles.card, { backgroundColor: colors.background }]}>
      {menuListGroup.map((group, index) => (
        <View key={index} style={[styles.group, index > 0 && [styles.line, { borderTopColor: colors.opacity10 }]]}>
          {group.map((item) => (
            <Entry key={item.key} item={item} />
          ))}
        </View>
      ))}
    </View>
  );
}

function Entry({ item: { label, icon, action, dot = false, extra } }: { item: MenuItem }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // pending drives three things at once: presses are disabled, the entry is announced as busy, and
  // the arrow gives way to a spinner of the same size, 16, so the texts beside it don't shift.
  const { run, pending } = usePendingAction(action);
  // A screen reader can't see the dot, so the label says it in words: with a dot, '消息' becomes
  // '消息，有更新'.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={dot ? `${label}，有更新` : label}
      accessibilityState={{ busy: pending }}
      disabled={pending}
      onPress={() => void run()}
      style={({ pressed }) => [styles.entry, pressed && styles.faded]}
    >
      <Icon name={icon} size={22} color={colors.textSecondary} />
      <Text numberOfLines={1} style={[styles.label, { color: colors.text }]}>
        {label}
      </Text>
      <View style={styles.aside}>
        {extra ? <Text style={{ color: quietColor }}>{extra}</Text> : null}
        {dot && <View style={[styles.dot, { backgroundColor: colors.error }]} />}
        {pending ? (
          <Loading size={16} color={colors.textTertiary} />
        ) : (
          <Icon name="chevron-thin-right" size={16} color={colors.textTertiary} />
        )}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: 12 },
  group: { marginHorizontal: 16, paddingVertical: 6 },
  line: { borderTopWidth: StyleSheet.hairlineWidth },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 52 },
  label: { flex: 1, fontSize: 16, lineHeight: 22 },
  aside: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  dot: { width: 7, height: 7, borderRadius: 4 },
  faded: { opacity: 0.5 },
});
