/*
 * Draws the buttons for one row and reports which one was pressed, without running the action
 * itself. The table row does that, and passes `pending` back in, because this state has to outlive
 * a bar that is closed and reopened. While it is on, all the buttons are disabled.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useShownWhole } from '@/components/PageScroll';
import { useGlobalStore } from '@/stores/global';
import type { TableActionButton } from './types';

export const ACTION_BAR_HEIGHT = 36;

interface ActionBarProps<Row> {
  row: Row;
  buttons: readonly TableActionButton<Row>[];
  pending: boolean;
  /**
   * Gets the whole button, so that the caller can run the button's own action with the row.
   */
  onPress: (button: TableActionButton<Row>) => void;
}

/** The action buttons below a pressed row. */
export function ActionBar<Row>({ row, buttons, pending, onPress }: ActionBarProps<Row>) {
  const bar = useShownWhole();
  const color = useQuietColor();
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  return (
    <View ref={bar} style={[styles.actions, { backgroundColor }]}>
      {buttons.map((button, index) => {
        // Only an explicit false disables the button; without a rule the result is undefined and
        // it stays enabled. A disabled button is dimmed, not hidden.
        const isDisabled = button.visibleRule?.(row) === false;
        return (
          <Pressable
            key={index}
            style={({ pressed }) => [
              styles.action,
              button.actionStyle?.(row),
              (pressed || pending) && styles.pressed,
              isDisabled && styles.disabled,
            ]}
            accessibilityRole="button"
            aria-busy={pending}
            disabled={pending || isDisabled}
            hitSlop={{ top: 6, bottom: 6, left: 9, right: 9 }}
            onPress={() => onPress(button)}
          >
            {button.icon}
            <Text style={[styles.actionText, { color }]}>
              {typeof button.label === 'string' ? button.label : button.label(row)}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * Touch areas reach 9 to each side, so the gap of 20 leaves 2 between neighbours; a smaller gap
 * could make them overlap. `disabled` comes last in the button's style list, so its opacity wins
 * over `pressed`.
 */
const styles = StyleSheet.create({
  actions: {
    height: ACTION_BAR_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 20,
    paddingHorizontal: 12,
  },
  action: { height: '100%', flexDirection: 'row', alignItems: 'center', gap: 4 },
  actionText: { fontSize: 14 },
  pressed: { opacity: 0.5 },
  disabled: { opacity: 0.4 },
});
