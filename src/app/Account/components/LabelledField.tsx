import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useGlobalStore } from '@/stores/global';

interface LabelledFieldProps {
  label: string;
  /** The validation message, shown below the field. */
  mistake?: string;
  children: ReactNode;
}

/** A field on a card, with its label above it. */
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
