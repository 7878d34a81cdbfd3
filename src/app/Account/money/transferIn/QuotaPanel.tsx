/*
 * Shows the leverage, the exchange rate and the requested financing for the transfer being
 * entered. The caller passes in the answer and its loading state; the panel requests nothing
 * itself. While loading, a spinner replaces old figures, so they can't be read as belonging to a
 * new amount.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Loading } from '@/components/Loading';
import { type Currency, CurrencyText } from '@/config/currencies';
import type { FinancingQuota } from '@/services/http/api/capital';
import { useGlobalStore } from '@/stores/global';
import { formatAmount } from '@/utils/number';

interface QuotaPanelProps {
  quota?: FinancingQuota;
  isLoading: boolean;
  /** The currency of the transfer. */
  currency?: Currency;
  marginCurrency?: Currency;
}

/** The financing after the transfer. */
export function QuotaPanel({ quota, isLoading, currency, marginCurrency }: QuotaPanelProps) {
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  const color = useQuietColor();
  // Without an answer or a running request, as after a failure, the panel takes no space.
  if (!quota && !isLoading) return null;
  const nameOf = (one?: Currency) => (one ? CurrencyText[one] : '--');
  const { leverageRatio, fxRate, referenceFinancingAmount } = quota ?? {};
  // A missing rate and a rate of 0 both give "--". Otherwise it reads as one unit of the transfer
  // currency in the margin currency, with the rate formatted to 4 places.
  const rate = fxRate ? `1${nameOf(currency)}=${formatAmount(fxRate, 4)}${nameOf(marginCurrency)}` : '--';
  const lines = [
    `账户杠杆倍率: ${leverageRatio ?? '--'}`,
    `参考汇率：${rate}`,
    `申请调整融资额度：${formatAmount(referenceFinancingAmount)} ${marginCurrency ?? '--'}`,
  ];
  return (
    <View testID="transfer.quota" style={[styles.panel, { backgroundColor }]}>
      {isLoading ? (
        <Loading />
      ) : (
        lines.map((line) => (
          <Text key={line} style={[styles.line, { color }]}>
            {line}
          </Text>
        ))
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // keeps its height while loading, so that the layout doesn't jump
  panel: { justifyContent: 'center', minHeight: 90, padding: 12, borderRadius: 4 },
  line: { fontSize: 14, lineHeight: 22 },
});
