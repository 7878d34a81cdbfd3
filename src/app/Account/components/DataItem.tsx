import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { globalFont } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';
import { AccountIcon } from './AccountIcon';
import { useLabelColor } from './useLabelColor';

interface DataItemProps {
  label: string;
  /** A text or an element. */
  value?: ReactNode;
  valueColor?: string;
  /** Rendered after the label, such as a button that explains the value. */
  tip?: ReactNode;
  showInfoIcon?: boolean;
  /** Shown while there is no value. */
  badge?: { text: string };
  /** Uses a smaller font for long figures; true by default. */
  autoFontSize?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A label with a figure below it, by default a third of the row wide. */
export function DataItem({
  label,
  value,
  valueColor,
  tip,
  showInfoIcon = false,
  badge,
  autoFontSize = true,
  style,
}: DataItemProps) {
  const color = useGlobalStore((state) => state.colors.text);
  const quietColor = useLabelColor();
  const fontSize = autoFontSize && typeof value === 'string' ? fontSizeFor(value) : 16;
  return (
    <View style={[styles.cell, style]}>
      <View style={styles.label}>
        <FittedText style={[styles.labelText, { color: quietColor }]}>{label}</FittedText>
        {showInfoIcon && <AccountIcon name="info" size={16} color={quietColor} />}
        {tip}
      </View>
      {value && typeof value !== 'string' ? value : null}
      {value && typeof value === 'string' ? (
        <FittedText style={[styles.value, { color: valueColor ?? color, fontSize }]}>{value}</FittedText>
      ) : null}
      {!value && badge ? <Text style={styles.badge}>{badge.text}</Text> : null}
    </View>
  );
}

/** Counts only the digits, so that an additional comma doesn't make one of several figures smaller. */
export function fontSizeFor(text: string): number {
  const { length } = text.replace(/[,\s*]/g, '');
  if (length > 14) return 12;
  if (length > 12) return 13;
  if (length > 10) return 14;
  return length > 8 ? 15 : 16;
}

const styles = StyleSheet.create({
  cell: { alignItems: 'flex-start', gap: 8, width: '33.3%', paddingRight: 8 },
  label: { flexDirection: 'row', alignItems: 'center', gap: 4, maxWidth: '100%' },
  labelText: { flexShrink: 1, fontSize: 14, lineHeight: 20 },
  value: { ...globalFont.numberRegular, maxWidth: '100%', fontWeight: '500' },
  badge: {
    overflow: 'hidden',
    paddingHorizontal: 16,
    paddingVertical: 6,
    borderRadius: 2,
    backgroundColor: '#00B89A',
    fontSize: 12,
    fontWeight: '500',
    color: '#fff',
  },
});
