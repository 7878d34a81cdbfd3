/*
 * Stacks a label above whatever input is passed as `children`, in the theme's tertiary text
 * colour; it knows nothing of the input's value or state.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

/** A field under its label, on a card. */
export function FormField({ label, children }: { label: string; children: ReactNode }) {
  const color = useGlobalStore((state) => state.colors.textTertiary);
  return (
    <View style={styles.field}>
      <Text style={{ color }}>{label}</Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ field: { gap: 8, paddingVertical: 4 } });
