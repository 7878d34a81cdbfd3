import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useGlobalStore } from '@/stores/global';

interface FormTabProps {
  title: string;
  isSelected: boolean;
  onPress: () => void;
  /** All tabs have the same width, and the selected one has another colour instead of another size. */
  isWide?: boolean;
  /** False where the parent draws the line below the selected title. */
  hasLine?: boolean;
}

/** Tabs for several forms on one page. */
export function FormTab({ title, isSelected, onPress, isWide = false, hasLine = true }: FormTabProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  const textColor = isWide ? colors.textLink : colors.text;
  const lineColor = isWide ? colors.textLink : colors.primary;
  return (
    <Pressable
      accessibilityRole="tab"
      accessibilityState={{ selected: isSelected }}
      aria-selected={isSelected}
      onPress={onPress}
      style={[styles.tab, isWide ? styles.wide : styles.narrow]}
    >
      <Text
        maxFontSizeMultiplier={1.2} // the height of the bar is fixed
        style={[styles.title, isSelected && !isWide && styles.large, { color: isSelected ? textColor : quietColor }]}
      >
        {title}
      </Text>
      <View
        style={[isWide ? styles.shortLine : styles.line, isSelected && hasLine && { backgroundColor: lineColor }]}
      />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tab: { alignItems: 'center', justifyContent: 'center', gap: 4 },
  narrow: { minWidth: 60, height: 40 },
  wide: { flex: 1, height: 48 },
  title: { fontSize: 16, lineHeight: 22 },
  large: { fontSize: 18, fontWeight: '500' },
  line: { width: 20, height: 2, borderRadius: 1 },
  shortLine: { width: 12, height: 3, borderRadius: 1.5 },
});
