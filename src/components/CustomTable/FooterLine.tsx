import { Pressable, StyleSheet, Text } from 'react-native';
import { useGlobalStore } from '@/stores/global';

/** A line under the rows that loads more of them. */
export function FooterLine({ text, onPress }: { text: string; onPress: () => unknown }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      style={({ pressed }) => [styles.loadMore, { backgroundColor: colors.background }, pressed && styles.pressed]}
      accessibilityRole="button"
      onPress={() => void onPress()}
    >
      <Text style={[styles.text, { color: colors.textTertiary }]}>{text}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  loadMore: { minHeight: 44, justifyContent: 'center' },
  pressed: { opacity: 0.5 },
  text: { fontSize: 14, textAlign: 'center' },
});
