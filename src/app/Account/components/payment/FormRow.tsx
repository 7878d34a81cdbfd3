import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

interface FormRowProps {
  label: string;
  /** What is wrong with the field, shown under it. */
  mistake?: string;
  /** The field; a text is a fixed value. */
  children: ReactNode;
}

/** A field of a payment: its label at the left, the field at the right. */
export function FormRow({ label, mistake, children }: FormRowProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View>
      <View style={styles.row}>
        <Text style={[styles.label, { color: colors.textSecondary }]}>{label}</Text>
        <View style={styles.field}>
          {typeof children === 'string' ? (
            <Text style={[styles.value, { color: colors.text }]}>{children}</Text>
          ) : (
            children
          )}
        </View>
      </View>
      {mistake && <Text style={[styles.mistake, { color: colors.error }]}>{mistake}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48 },
  label: { fontSize: 15, lineHeight: 22 },
  field: { flex: 1, justifyContent: 'center' },
  value: { fontSize: 16, lineHeight: 22, textAlign: 'right' },
  mistake: { paddingBottom: 8, fontSize: 12, lineHeight: 18, textAlign: 'right' },
});
