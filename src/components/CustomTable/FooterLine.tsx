/*
 * Draws a pressable line of text whose wording and action come from the caller, so it serves both
 * for loading more rows and for retrying. It has no pending state: the table replaces it while
 * rows load.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useGlobalStore } from '@/stores/global';

/** A line under the rows that loads more of them. */
export function FooterLine({ text, onPress }: { text: string; onPress: () => unknown }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // The result of `onPress` is dropped, so a promise it returns must deal with its own failure.
  return (
    <Pressable
      style={({ pressed }) => [styles.loadMore, { backgroundColor: colors.background }, pressed && styles.pressed]}
      accessibilityRole="button"
      onPress={() => void onPress()}
    >
      <Text style={[styles.text, { color: quietColor }]}>{text}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  loadMore: { minHeight: 44, justifyContent: 'center' },
  pressed: { opacity: 0.5 },
  text: { fontSize: 14, textAlign: 'center' },
});
