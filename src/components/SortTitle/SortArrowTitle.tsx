import { Pressable, type StyleProp, StyleSheet, Text, type TextStyle } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Polygon, Svg } from '@/platform/svg';
import { useGlobalStore } from '@/stores/global';

interface SortArrowTitleProps {
  title: string;
  order?: 'asc' | 'desc';
  /** The parent decides the next order. */
  onOrderChange: () => void;
  /** The style of the title. */
  style?: StyleProp<TextStyle>;
}

/** The order as text for screen readers. */
export const SPOKEN = { asc: '升序', desc: '降序' };

/** A column heading with an up and a down arrow, of which the present order's is highlighted. */
export function SortArrowTitle({ title, order, onOrderChange, style }: SortArrowTitleProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <Pressable
      style={({ pressed }) => [styles.title, pressed && styles.pressed]}
      accessibilityRole="button"
      aria-label={order ? `${title}，${SPOKEN[order]}` : `${title}，排序`}
      hitSlop={13}
      onPress={onOrderChange}
    >
      <Text style={[styles.text, { color: quietColor }, style]}>{title}</Text>
      <Svg width={8} height={13} viewBox="0 0 8 13" aria-hidden>
        <Polygon points="4,0 8,5 0,5" fill={order === 'asc' ? colors.stockRed : colors.common300} />
        <Polygon points="4,13 8,8 0,8" fill={order === 'desc' ? colors.stockGreen : colors.common300} />
      </Svg>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  title: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  pressed: { opacity: 0.5 },
  text: { fontSize: 13, lineHeight: 18 },
});
