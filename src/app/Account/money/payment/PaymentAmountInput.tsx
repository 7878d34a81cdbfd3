/*
 * Wraps the numeric `Input` for payment forms, with the currency and an optional link for the
 * whole balance as its suffix. The form owns the value: typing and the link both report through
 * `onChange`, and the new amount comes back as `value`.
 */
import { StyleSheet, Text } from 'react-native';
import { Input, type InputProps } from '@/components/Input';
import { Link } from '@/components/Link';
import { globalFont } from '@/components/styles';
import type { Currency } from '@/config/currencies';
import type { Amount } from '@/services/http/api/records';
import { useGlobalStore } from '@/stores/global';
import { type DecimalValue, readDecimal } from '@/utils/number';
import { fontSizeFor } from '../../components/DataItem';
import { wholeCents } from './amounts';

interface PaymentAmountInputProps extends Pick<InputProps, 'value' | 'placeholder' | 'testID' | 'accessibilityLabel'> {
  /**
   * Gets what the field reports, or a number from the link: a balance of 1234.567 fills in
   * 1234.56, and a negative one 0. While the balance can't be read, a press on the link does
   * nothing.
   */
  onChange: (amount: Amount) => void;
  currency?: Currency;
  /** Adds a link that fills in the whole balance, once it is loaded. */
  all?: { balance: DecimalValue; text?: string; label: string; testID?: string };
}

/** An amount with its currency. Long amounts get a smaller font: a truncated one would look like another amount. */
export function PaymentAmountInput({ currency, all, onChange, ...input }: PaymentAmountInputProps) {
  const colors = useGlobalStore((state) => state.colors);
  // An undefined value counts as empty and keeps the default font size for the placeholder. The
  // number 0 becomes "0" and is styled as an amount.
  const text = String(input.value ?? '');
  return (
    <Input
      type="number"
      inputStyle={text === '' ? styles.empty : [styles.amount, { fontSize: fontSizeFor(text) }]}
      style={[styles.box, { borderColor: colors.border }]}
      suffix={
        <>
          <Text style={[globalFont.numberMedium, { color: colors.text }]}>{currency}</Text>
          {all && (
            <Link
              testID={all.testID}
              accessibilityLabel={all.label}
              handlePress={() => readDecimal(all.balance) && onChange(wholeCents(all.balance))}
            >
              {all.text ?? '全部'}
            </Link>
          )}
        </>
      }
      onChange={onChange}
      {...input}
    />
  );
}

const styles = StyleSheet.create({
  box: { height: 40, borderBottomWidth: StyleSheet.hairlineWidth },
  empty: { textAlign: 'right' },
  amount: { ...globalFont.numberMedium, textAlign: 'right' },
});
