/*
 * Draws a table of buttons as a card and keeps no state of its own. A press hands the whole item,
 * with its `params`, to `onItemPress`, and the parent decides through `loading` which button has a
 * spinner.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Loading } from '@/components/Loading';
import { useGlobalStore } from '@/stores/global';
import { AccountIcon } from './AccountIcon';
import type { AccountAction, FunctionButton } from './accountButtons';

/**
 * `Action` is inferred from the table, so with `fundAccountButtons` the handler needn't deal with
 * `'quickTrade'`, which isn't in it.
 */
interface FunctionButtonsProps<Action extends AccountAction> {
  items: readonly FunctionButton<Action>[];
  onItemPress: (item: FunctionButton<Action>) => unknown;
  /** The button that shows a spinner. */
  loading?: Action;
}

/** The buttons for an account's actions, four in a row. */
export function FunctionButtons<Action extends AccountAction>({
  items,
  onItemPress,
  loading,
}: FunctionButtonsProps<Action>) {
  const colors = useGlobalStore((state) => state.colors);
  // Without this, the card's padding would leave an empty strip. It has to stay below the hook,
  // which must run on each render.
  if (items.length === 0) return null;
  return (
    <View style={[styles.card, { backgroundColor: colors.background }]}>
      {items.map((item) => (
        <Pressable
          key={item.action}
          accessibilityRole="button"
          accessibilityState={{ busy: loading === item.action }}
          hitSlop={{ top: 10, bottom: 10 }}
          onPress={() => void onItemPress(item)}
          style={({ pressed }) => [styles.button, pressed && styles.pressed]}
        >
          <View style={styles.icon}>{loading === item.action ? <Loading /> : <AccountIcon name={item.icon} />}</View>
          <Text textBreakStrategy="balanced" style={[styles.name, { color: colors.text }]}>
            {item.name}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

/**
 * Four widths of 25% fill a line, so a column gap would push the fourth button down. The `rowGap`
 * of 20 is twice the vertical `hitSlop` of 10: the touch areas of two rows meet but don't overlap.
 * The fixed icon height keeps the name in place when a spinner replaces the icon.
 */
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
  icon: { justifyContent: 'center', height: 36 },
  name: { fontSize: 14, lineHeight: 20, textAlign: 'center' },
  pressed: { opacity: 0.45 },
});
