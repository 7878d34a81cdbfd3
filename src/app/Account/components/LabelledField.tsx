import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useGlobalStore } from '@/stores/global';

interface LabelledFieldProps {
  label: string;
  /** What is wrong with the field, shown under it. */
  mistake?: string;
  children: ReactNode;
}

/** A field under its label, on a card. */
export function LabelledField({ label, mistake, children }: LabelledFieldProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <View style={styles.field}>
      <Text style={{ color: quietColor }}>{label}</Text>
      {children}
      {mistake && <Text style={[styles.mistake, { color: colors.error }]}>{mistake}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({ field: { gap: 8, paddingVertical: 4 }, mistake: { fontSize: 12, lineHeight: 18 } });
