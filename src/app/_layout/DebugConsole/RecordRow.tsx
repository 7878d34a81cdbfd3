/*
 * Draws one pressable record with a coloured bar on the left and the given content beside it. It
 * holds no state; the caller decides the colour and what a press does.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

interface RecordRowProps {
  /** The colour of the bar on the left. */
  color: string;
  /**
   * Not called for a press that a pressable inside `children` handles.
   */
  onPress: () => void;
  children: ReactNode;
}

export function RecordRow({ color, onPress, children }: RecordRowProps) {
  // Selects the single colour needed here, not the whole palette.
  const border = useGlobalStore((state) => state.colors.border);
  return (
    <Pressable
      onPress={onPress}
      style={({ pressed }) => [styles.row, { borderBottomColor: border }, pressed && styles.pressed]}
    >
      <View style={[styles.bar, { backgroundColor: color }]} />
      <View style={styles.content}>{children}</View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10, padding: 10, borderBottomWidth: StyleSheet.hairlineWidth },
  pressed: { opacity: 0.6 },
  bar: { width: 3, borderRadius: 2 },
  content: { flex: 1, gap: 4 },
});
