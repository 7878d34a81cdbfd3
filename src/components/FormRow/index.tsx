import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { globalFont } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';
import { isAmountText } from '@/utils/number';

interface FormRowProps {
  label: ReactNode;
  /** By default as wide as the label. */
  labelWidth?: number;
  /** Marks the field as required. */
  required?: boolean;
  /** The validation message, shown below the field. */
  mistake?: string;
  /** A fixed text instead of a field. */
  value?: string;
  children?: ReactNode;
}

/** A field on a card: its label at the left, the field at the right. */
export function FormRow({ label, labelWidth, required = false, mistake, value, children }: FormRowProps) {
  const colors = useGlobalStore((state) => state.colors);
  const isAmount = isAmountText(value ?? '');
  const Value = isAmount ? FittedText : Text;
  return (
    <View>
      <View style={styles.row}>
        {typeof label === 'string' ? (
          <Text style={[styles.label, { width: labelWidth, color: colors.textSecondary }]}>
            {label}
            {required && <Text style={{ color: colors.error }}> *</Text>}
          </Text>
        ) : (
          label
        )}
        <View style={styles.field}>
          {value !== undefined && (
            <Value style={[styles.value, isAmount && globalFont.numberMedium, { color: colors.text }]}>{value}</Value>
          )}
          {children}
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
