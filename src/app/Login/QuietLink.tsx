/*
 * Draws a line of text that acts as a button, in the colour from useQuietColor and at half opacity
 * while it is pressed.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';

interface QuietLinkProps {
  title: string;
  onPress?: () => void;
  disabled?: boolean;
}

/**
 * The text is 20 high, and hitSlop adds 12 above and below, which makes a touch area 44 high.
 */
export function QuietLink({ title, onPress, disabled }: QuietLinkProps) {
  const color = useQuietColor();
  return (
    <Pressable
      accessibilityRole="button"
      disabled={disabled}
      hitSlop={12}
      onPress={onPress}
      style={({ pressed }) => pressed && styles.faded}
    >
      <Text style={[styles.link, { color }]}>{title}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { fontSize: 14, lineHeight: 20 },
  faded: { opacity: 0.5 },
});
