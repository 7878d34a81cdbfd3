import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { globalFont } from '@/components/styles';
import type { Currency } from '@/config/currencies';
import { useGlobalStore } from '@/stores/global';
import { ACCOUNT_TYPOGRAPHY } from '../../components/AccountCardWrapper';
import { CurrencySwitch } from '../../components/CurrencySwitch';

interface AssetDisplayProps {
  label?: string;
  /** Already formatted, or stars when hidden. */
  amount: string;
  /** Shown instead of the amount. */
  notice?: string;
  currency: Currency;
  onCurrencyChange: (currency: Currency) => void;
  /** The button that hides the amount. */
  eye?: ReactNode;
}

/** The total of accounts, in a currency that the customer chooses. */
export function AssetDisplay(props: AssetDisplayProps) {
  const { label = '总资产', amount, notice, currency, onCurrencyChange, eye } = props;
  const color = useGlobalStore((state) => state.colors.text);
  return (
    <>
      <View style={styles.line}>
        <Text style={[styles.label, { color }]}>{label}</Text>
        <CurrencySwitch value={currency} onChange={onCurrencyChange} style={styles.currency} />
        <View style={styles.eye}>{eye}</View>
      </View>
      {notice ? (
        <Text style={[styles.notice, { color }]}>{notice}</Text>
      ) : (
        <FittedText testID="assets.total" style={[styles.amount, { color }]}>
          {amount}
        </FittedText>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: { fontSize: ACCOUNT_TYPOGRAPHY.TOTAL_ASSET_LABEL, lineHeight: 22 },
  currency: { flexShrink: 1 },
  eye: { marginLeft: 'auto' },
  amount: {
    ...globalFont.numberBold,
    marginVertical: 12,
    fontSize: ACCOUNT_TYPOGRAPHY.TOTAL_ASSET_AMOUNT,
    lineHeight: 28,
  },
  notice: { marginVertical: 12, fontSize: 14, lineHeight: 28 },
});
