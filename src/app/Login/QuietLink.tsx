import { Pressable, StyleSheet, Text } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';

export function QuietLink({ title, onPress }: { title: string; onPress?: () => void }) {
  const color = useQuietColor();
  return (
    <Pressable
      accessibilityRole="button"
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
