import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Input, type InputProps } from '@/components/Input';
import { globalFont } from '@/components/styles';
import type { Currency } from '@/config/currencies';
import { useGlobalStore } from '@/stores/global';

interface AmountInputProps
  extends Pick<InputProps, 'value' | 'onChange' | 'placeholder' | 'testID' | 'accessibilityLabel'> {
  currency?: Currency;
  /** Stands after the currency, such as a link that fills in everything there is. */
  extra?: ReactNode;
}

/** An amount with its currency. */
export function AmountInput({ currency, extra, ...input }: AmountInputProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Input
      type="number"
      inputStyle={input.value === '' ? styles.empty : styles.amount}
      style={[styles.box, { borderColor: colors.border }]}
      suffix={
        <>
          <Text style={{ color: colors.text }}>{currency}</Text>
          {extra}
        </>
      }
      {...input}
    />
  );
}

const styles = StyleSheet.create({
  box: { height: 40, borderBottomWidth: StyleSheet.hairlineWidth },
  empty: { textAlign: 'right' },
  amount: { ...globalFont.numberMedium, fontSize: 18, textAlign: 'right' },
});
