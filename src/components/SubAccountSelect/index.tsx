/*
 * Draws a box with the chosen account and opens a `SelectModal` when it is pressed. The box and
 * the modal are siblings linked by a ref, and both read the same `options` and `value`. The choice
 * itself isn't stored here: it comes from the caller as `value`.
 */
import { useRef } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import { Icon, type IconName } from '@/components/Icon';
import { SelectModal, type SelectModalProps } from '@/components/SelectModal';
import { isSameOption } from '@/components/SelectModal/OptionRow';
import { usePlaceholderColor } from '@/components/TextField';
import { useGlobalStore } from '@/stores/global';

/**
 * The ref is left out because this component holds it itself; `boxStyle` styles the box and never
 * reaches the modal.
 */
interface SubAccountSelectProps<Value> extends Omit<SelectModalProps<Value>, 'option' | 'style' | 'openRef'> {
  options: SelectModalProps<Value>['option'];
  iconName?: IconName;
  boxStyle?: StyleProp<ViewStyle>;
}

/** A select field for the user's accounts that looks like a text field. */
export function SubAccountSelect<Value>({
  options,
  iconName = 'wallet',
  boxStyle,
  value,
  placeholder = '请选择',
  disabled = false,
  ...select
}: SubAccountSelectProps<Value>) {
  const colors = useGlobalStore((state) => state.colors);
  // Null until the modal has put its opening function here; a press before that does nothing.
  const open = useRef<(() => void) | null>(null);
  const chosen = options.find((option) => isSameOption(option.value, value));
  const placeholderColor = usePlaceholderColor();
  // Disabled comes first, so a chosen account is greyed too.
  const color = disabled ? colors.textTertiary : chosen ? colors.textSecondary : placeholderColor;
  // `disabled` and `placeholder` were taken out of `select`, so they affect the box alone. The
  // modal gets null as its child because the box above is what opens it.
  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={chosen?.label ?? placeholder}
        disabled={disabled}
        onPress={() => open.current?.()}
        style={({ pressed }) => [
          styles.box,
          { backgroundColor: colors.secondBackground },
          pressed && styles.faded,
          boxStyle,
        ]}
      >
        <Icon name={iconName} size={24} color={placeholderColor} />
        {/* not cut off: the account's number is at the end */}
        <Text style={[styles.text, { color }]}>{chosen?.label ?? placeholder}</Text>
        {!disabled && <Icon name="chevron-thin-down" size={14} color={colors.textInactive} />}
      </Pressable>
      <SelectModal openRef={open} option={options} value={value} {...select}>
        {null}
      </SelectModal>
    </>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 48,
    marginBottom: 16,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 8,
  },
  text: { flex: 1, fontSize: 16, lineHeight: 22 },
  faded: { opacity: 0.6 },
});
