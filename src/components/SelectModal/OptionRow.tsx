/*
 * Draws one option of a list as a radio row and reports a press by handing the whole option back
 * to its parent. The row keeps no state: whether it is selected follows from comparing its value
 * with the parent's at each render. That comparison is exported, so that other code can find the
 * selected option by the same rule that marks the row.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { AccountStatusTag } from '@/components/AccountStatusTag';
import { useGlobalStore } from '@/stores/global';

export interface SelectOption<Value = unknown> {
  label: string;
  value: Value;
  /**
   * The row is dimmed and its presses are ignored, but it can still be marked as selected.
   */
  disabled?: boolean;
  /** The status of the trade account that the option stands for, shown as a label. */
  accountStatus?: string;
  /** Whether the trade account is logged in, shown as a dot. */
  isLoggedIn?: boolean;
}

/**
 * Compares values as strings: route parameters and responses have the same code sometimes as number, sometimes as text.
 */
export const isSameOption = (a: unknown, b: unknown) => a === b || (a != null && b != null && String(a) === String(b));

interface OptionRowProps<Value> {
  item: SelectOption<Value>;
  /**
   * Not typed as `Value`, since the parent may hold the code 5 as the text "5".
   */
  selectedValue: unknown;
  onSelect: (option: SelectOption<Value>) => void;
  showTag?: boolean;
}

export function OptionRow<Value>({ item, selectedValue, onSelect, showTag = true }: OptionRowProps<Value>) {
  const colors = useGlobalStore((state) => state.colors);
  // `isLoggedIn` gets no default on purpose: undefined leaves the dot out, while false draws it in
  // the paler colour.
  const { label, value, disabled = false, accountStatus, isLoggedIn } = item;
  // A value of 5 matches "5" through the text comparison. Null matches only null, so an option
  // with the value null isn't marked while the selected value is undefined.
  const selected = isSameOption(value, selectedValue);
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      accessibilityLabel={String(label)}
      disabled={disabled}
      onPress={() => onSelect(item)}
      style={({ pressed }) => [
        styles.row,
        { borderColor: colors.border, backgroundColor: pressed ? colors.secondBackground : colors.background },
        disabled && styles.disabled,
      ]}
    >
      {isLoggedIn !== undefined && (
        <View
          role="img"
          aria-label={isLoggedIn ? '已登录' : '未登录'}
          style={[styles.dot, { backgroundColor: isLoggedIn ? colors.success : colors.borderLight }]}
        />
      )}
      {showTag && <AccountStatusTag status={accountStatus} />}
      <Text style={[styles.label, { color: selected ? colors.textLink : colors.text }]}>{String(label)}</Text>
      {selected && <Text style={[styles.mark, { color: colors.textLink }]}>✓</Text>}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 44,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  disabled: { opacity: 0.45 },
  dot: { width: 8, height: 8, marginRight: 8, borderRadius: 4 },
  label: { flex: 1, fontSize: 14, lineHeight: 20 },
  mark: { marginLeft: 8, fontSize: 14, fontWeight: 'bold' },
});
