import { StyleSheet, Text } from 'react-native';
import { Input } from '@/components/Input';
import { NumberInput } from '@/components/NumberInput';
import { useGlobalStore } from '@/stores/global';
import { toHalfWidth } from '@/utils/number';
import { isEmpty } from '../fieldValues';
import type { FieldProps } from '../types';

/** A single-line text without autocorrection, for names and document numbers. */
export function TextInput(props: FieldProps) {
  return <Input {...inputProps(props)} autoCorrect={false} autoCapitalize="none" autoComplete="off" />;
}

export function Textarea(props: FieldProps) {
  return <Input {...inputProps(props)} multiline style={styles.area} inputStyle={styles.areaText} />;
}

/** For numbers that aren't amounts, such as that of a bank account: kept as typed. */
export function NumberText(props: FieldProps) {
  const report = (text: string) => props.onChange(toHalfWidth(text));
  return <Input {...inputProps(props)} inputMode="decimal" autoComplete="off" onChange={report} />;
}

/** An amount with its currency or unit, which is the value of another field. */
export function AmountInput(props: FieldProps) {
  const color = useGlobalStore((state) => state.colors.textTertiary);
  const { field, values, attributes } = props;
  const { suffixCode = '' } = field.allowableValueMap ?? {};
  const unit = isEmpty(values[suffixCode])
    ? attributes.find(({ code }) => code === suffixCode)?.defaultValue
    : values[suffixCode];
  return (
    <Input
      {...inputProps(props)}
      type="number"
      suffix={isEmpty(unit) ? undefined : <Text style={[styles.unit, { color }]}>{String(unit)}</Text>}
    />
  );
}

/** Digits only, without leading zeros. */
export function WholeNumberInput(props: FieldProps) {
  return <NumberInput {...inputProps(props)} allowDecimal={false} />;
}

const inputProps = ({ field, value, onChange, onBlur, testID }: FieldProps) => ({
  isSimple: false,
  placeholder: `请输入${field.name}`,
  accessibilityLabel: field.name,
  disabled: field.readonly,
  value: isEmpty(value) ? '' : String(value),
  onChange: (text: string) => onChange(text),
  onBlur,
  testID,
});

const styles = StyleSheet.create({
  area: { height: 88, paddingVertical: 10 },
  areaText: { lineHeight: 20, textAlignVertical: 'top' },
  unit: { fontSize: 14 },
});
