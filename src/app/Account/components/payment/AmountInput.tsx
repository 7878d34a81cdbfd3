import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Input, type InputProps } from '@/components/Input';
import { globalFont } from '@/components/styles';
import type { Currency } from '@/config/currencies';
import { useGlobalStore } from '@/stores/global';
import { fontSizeFor } from '../DataItem';

interface AmountInputProps
  extends Pick<InputProps, 'value' | 'onChange' | 'placeholder' | 'testID' | 'accessibilityLabel'> {
  currency?: Currency;
  /** Stands after the currency, such as a link that fills in everything there is. */
  extra?: ReactNode;
}

/** An amount with its currency. A long one is smaller: cut off, it would read like another amount. */
export function AmountInput({ currency, extra, ...input }: AmountInputProps) {
  const colors = useGlobalStore((state) => state.colors);
  const text = String(input.value ?? '');
  return (
    <Input
      type="number"
      inputStyle={text === '' ? styles.empty : [styles.amount, { fontSize: fontSizeFor(text) }]}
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
  amount: { ...globalFont.numberMedium, textAlign: 'right' },
});
