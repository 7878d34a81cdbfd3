import { Pressable, StyleSheet, Text, View } from 'react-native';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { useGlobalStore } from '@/stores/global';
import { AccountIcon } from './AccountIcon';
import type { AccountAction, FunctionButton } from './functionButtons';

interface FunctionButtonsProps<Action extends AccountAction> {
  items: readonly FunctionButton<Action>[];
  /** No other button takes a press until its promise has settled. */
  onItemPress: (item: FunctionButton<Action>) => unknown;
}

/** The actions of an account, four to a row. */
export function FunctionButtons<Action extends AccountAction>({ items, onItemPress }: FunctionButtonsProps<Action>) {
  const colors = useGlobalStore((state) => state.colors);
  const { run, pending } = usePendingAction(onItemPress);
  if (items.length === 0) return null;
  return (
    <View style={[styles.card, { backgroundColor: colors.background }]}>
      {items.map((item) => (
        <Pressable
          key={item.action}
          accessibilityRole="button"
          accessibilityState={{ busy: pending }}
          hitSlop={{ top: 10, bottom: 10 }}
          onPress={() => void run(item)}
          style={({ pressed }) => [styles.button, pressed && styles.pressed]}
        >
          <AccountIcon name={item.icon} />
          <Text numberOfLines={1} style={[styles.name, { color: colors.text }]}>
            {item.name}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: 20,
    paddingVertical: 16,
    paddingHorizontal: 8,
    borderRadius: 8,
  },
  button: { alignItems: 'center', gap: 8, width: '25%' },
  name: { fontSize: 14, lineHeight: 20 },
  pressed: { opacity: 0.45 },
});
