import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { useGlobalStore } from '@/stores/global';

interface StateMarkProps {
  text: string;
  color?: string;
  /** Whether the dot is shown. */
  showPoint?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A status as text with a coloured dot: text in many of these colours would be hard to read. */
export function StateMark({ text, color, showPoint = true, style }: StateMarkProps) {
  const textColor = useGlobalStore((state) => state.colors.text);
  return (
    <View style={[styles.mark, style]}>
      {showPoint && <View style={[styles.dot, { backgroundColor: color ?? '#999999' }]} />}
      <FittedText style={[styles.text, { color: textColor }]}>{text}</FittedText>
    </View>
  );
}

const styles = StyleSheet.create({
  mark: { flexDirection: 'row', alignItems: 'center', gap: 4, maxWidth: '100%' },
  dot: { width: 6, height: 6, borderRadius: 3 },
  text: { flexShrink: 1, fontSize: 13, lineHeight: 18 },
});
