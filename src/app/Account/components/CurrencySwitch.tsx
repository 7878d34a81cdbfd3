/*
 * Shows the label of the current currency beside an icon and leaves the choice to a `SelectModal`.
 * Button and modal share the `open` ref: a press calls the function that the ref holds at that
 * moment. The choice isn't stored here: `value` comes from the parent, so the label changes only
 * once the parent passes a new one after `onChange`.
 */
import { useRef } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, type TextStyle, type ViewStyle } from 'react-native';
import { SelectModal } from '@/components/SelectModal';
import { Currency, CurrencyText } from '@/config/currencies';
import { LARGEST_LABEL } from './AccountCardWrapper';
import { AccountIcon } from './AccountIcon';
import { useLabelColor } from './useLabelColor';

/**
 * Built once on loading, in the order of `Currency`. The button finds its own label here too, so
 * its text and the list's can't differ.
 */
const options = Object.values(Currency).map((value) => ({ value, label: `等值${CurrencyText[value]}` }));

interface CurrencySwitchProps {
  value?: Currency;
  onChange?: (currency: Currency) => void;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  iconColor?: string;
}

/** Shows the currency into which the amounts are converted; a press changes it. */
export function CurrencySwitch({ value = 'CNY', onChange, style, textStyle, iconColor }: CurrencySwitchProps) {
  const color = useLabelColor();
  // Null at first, hence the optional call in `onPress`: a press before a function is set does
  // nothing.
  const open = useRef<(() => void) | null>(null);
  return (
    <>
      <Pressable
        accessibilityRole="button"
        hitSlop={10}
        onPress={() => open.current?.()}
        style={({ pressed }) => [styles.row, pressed && styles.pressed, style]}
      >
        <Text maxFontSizeMultiplier={LARGEST_LABEL} style={[styles.text, { color }, textStyle]}>
          {options.find((option) => option.value === value)?.label}
        </Text>
        <AccountIcon name="otherCurrency" size={16} color={iconColor ?? color} />
      </Pressable>
      <SelectModal openRef={open} option={options} value={value} onChange={onChange}>
        {null}
      </SelectModal>
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  text: { fontSize: 16, lineHeight: 22 },
  pressed: { opacity: 0.7 },
});
