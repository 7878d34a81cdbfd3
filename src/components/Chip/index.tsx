/*
 * Draws one tab of a choice. The parent owns the selection: it passes `isSelected` and changes it
 * in `onPress`.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useGlobalStore } from '@/stores/global';

interface ChipProps {
  title: string;
  isSelected: boolean;
  onPress: () => void;
}

/** A small tab for choosing what a list shows. */
export function Chip({ title, isSelected, onPress }: ChipProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // An unselected chip has a border in its own background colour, so that its size stays the same
  // when it is selected.
  const look = isSelected
    ? { borderColor: colors.primary, backgroundColor: colors.background }
    : { borderColor: colors.secondBackground, backgroundColor: colors.secondBackground };
  // The slop is vertical only, so that chips side by side don't claim each other's touches. The
  // height grows from 18 + 2 × 3 + 2 × 1 = 26 to 42.
  return (
    <Pressable
      accessibilityRole="tab"
      aria-selected={isSelected}
      hitSlop={{ top: 8, bottom: 8 }}
      style={[styles.chip, look]}
      onPress={onPress}
    >
      <Text style={[styles.chipText, { color: isSelected ? colors.textLink : quietColor }]}>{title}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chip: { paddingHorizontal: 12, paddingVertical: 3, borderWidth: 1, borderRadius: 13 },
  chipText: { fontSize: 13, lineHeight: 18 },
});
