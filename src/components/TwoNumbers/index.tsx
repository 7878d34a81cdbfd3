/*
 * Stacks two numbers at the right edge of a table cell. The upper one is larger and takes the
 * caller's colour or else the theme's secondary text colour; the lower one is smaller and keeps
 * the quiet colour whatever the caller passes.
 */
import { StyleSheet, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { globalFont } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';

interface TwoNumbersProps {
  top: string;
  /** The style of the upper number. */
  color?: string;
  /**
   * Without it the lower text is still rendered, but empty.
   */
  bottom?: string;
}

/** A table cell with two right-aligned numbers. */
export function TwoNumbers({ top, color, bottom = '' }: TwoNumbersProps) {
  const textColor = useGlobalStore((state) => state.colors.textSecondary);
  const quietColor = useQuietColor();
  return (
    <View style={styles.cell}>
      <FittedText style={[styles.top, { color: color ?? textColor }]}>{top}</FittedText>
      <FittedText style={[styles.bottom, { color: quietColor }]}>{bottom}</FittedText>
    </View>
  );
}

const styles = StyleSheet.create({
  cell: { alignSelf: 'stretch', gap: 2 },
  top: { ...globalFont.numberMedium, fontSize: 14, lineHeight: 17, textAlign: 'right' },
  bottom: { ...globalFont.numberRegular, fontSize: 13, lineHeight: 16, textAlign: 'right' },
});
