/*
 * Shows a controlled amount field with the currency behind it. Typed text reaches the parent only
 * if it matches `AMOUNT`; otherwise a toast names the limits and the parent's value stays as it
 * was.
 */
import { StyleSheet, Text } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Input } from '@/components/Input';
import { globalFont } from '@/components/styles';
import { Toast } from '@/components/Toast';

/** Also matches incomplete input such as "12.". */
const AMOUNT = /^((0|[1-9]\d{0,11})(\.\d{0,2})?)?$/;

interface AmountFieldProps {
  /**
   * Kept as text, since a number couldn't hold a half-typed "12." or an empty field.
   */
  value: string;
  onChange: (amount: string) => void;
  currency?: string;
}

/** The amount field of an application. Ignores keys that would make the amount too long. */
export function AmountField({ value, onChange, currency }: AmountFieldProps) {
  const color = useQuietColor();
  // The whole new text is tested, not the last key, so pasted input is checked as well: "0.5"
  // passes, "12.345" doesn't.
  const change = (typed: string) => {
    if (AMOUNT.test(typed)) onChange(typed);
    else Toast.fail('整数位应小于等于12位，小数位应小于等于两位');
  };
  return (
    <Input
      type="number"
      isSimple={false}
      placeholder="请输入变动额度"
      value={value}
      onChange={change}
      suffix={<Text style={[styles.currency, { color }]}>{currency}</Text>}
      inputStyle={value ? styles.amount : undefined}
    />
  );
}

const styles = StyleSheet.create({
  amount: { ...globalFont.numberMedium, fontSize: 16 },
  currency: { fontSize: 14 },
});
