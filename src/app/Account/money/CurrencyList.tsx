/*
 * Renders a column of lines, each with an optional flag, a label on the left and an amount on the
 * right. Plain texts get the list's own styling, while ready-made elements are rendered untouched,
 * so callers can mix both.
 */
import { isValidElement, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { CurrencyIcon } from '@/components/CurrencyIcon';
import { FittedText } from '@/components/FittedText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { globalFont } from '@/components/styles';
import { type Currency, CurrencyImageMap } from '@/config/currencies';
import { useGlobalStore } from '@/stores/global';

interface CurrencyListProps {
  /**
   * Lines are keyed by their position, so a currency may occur twice. State inside a line's
   * elements stays with the position when the list is reordered.
   */
  list: readonly {
    currency: Currency;
    label: ReactNode;
    /**
     * Anything but a single React element, such as a string or a number, is wrapped in a
     * right-aligned `FittedText`.
     */
    content: ReactNode;
    /** Rendered below the line. */
    children?: ReactNode;
  }[];
  /** Shows the currencies' flags; true by default. */
  showImg?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** One line with an amount for each currency. */
export function CurrencyList({ list, showImg = true, style }: CurrencyListProps) {
  const color = useGlobalStore((state) => state.colors.text);
  const quietColor = useQuietColor();
  return (
    <View style={[styles.list, style]}>
      {list.map(({ currency, label, content, children }, index) => (
        <View key={index}>
          <View style={styles.line}>
            {showImg && <CurrencyIcon picture={CurrencyImageMap[currency]} />}
            {typeof label === 'string' ? <Text style={{ color: quietColor }}>{label}</Text> : label}
            {isValidElement(content) ? content : <FittedText style={[styles.amount, { color }]}>{content}</FittedText>}
          </View>
          {children}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: 12 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 24 },
  amount: { ...globalFont.numberRegular, flex: 1, fontSize: 14, textAlign: 'right' },
});
