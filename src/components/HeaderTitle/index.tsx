/*
 * Shows one line with name, market tag and code, and a second line only for a halted or delisted
 * instrument. The name is the one passed in, else the one in the app store's `instrumentMap`, else
 * the id. Both sizes are style sheets made when the module loads, and `size` picks one of them.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { globalFont, headerText, marketTagColors } from '@/components/styles';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { splitInstrumentId, TradingStatus } from '@/utils/instrument';

interface HeaderTitleProps {
  instrument?: { instrumentId: string; instrumentName?: string };
  tradingStatus?: number;
  size?: keyof typeof sizes;
  /** Shows the market before the name instead of before the code. */
  isMarketFirst?: boolean;
}

/** The instrument of a page: name, market and code, and below them why it can't be traded. */
export function HeaderTitle({ instrument, tradingStatus, size = 'default', isMarketFirst = false }: HeaderTitleProps) {
  const styles = sizes[size];
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // Read before the return below, since hooks must run on every render, even without an
  // instrument.
  const knownName = useAppStore((state) => state.instrumentMap[instrument?.instrumentId ?? '']);
  if (!instrument) return null;
  const { instrumentId, instrumentName } = instrument;
  const { code, market } = splitInstrumentId(instrumentId);
  // The colours are looked up in capitals, so "600000.sh" gets the tag "SH". A market without a
  // colour takes the text colour, and an empty one shows "-".
  const tag = market.toUpperCase();
  const marketTag = (
    <Text
      {...headerText}
      style={[globalFont.numberRegular, styles.code, { color: marketTagColors[tag] ?? colors.text }]}
    >
      {tag || '-'}
    </Text>
  );
  return (
    <View style={styles.title}>
      <View style={styles.line}>
        {isMarketFirst && marketTag}
        <Text
          {...headerText}
          numberOfLines={1}
          accessibilityRole="header"
          style={[styles.name, { color: colors.textSecondary }]}
        >
          {instrumentName || knownName || instrumentId}
        </Text>
        {!isMarketFirst && marketTag}
        <Text {...headerText} style={[globalFont.numberRegular, styles.code, { color: quietColor }]}>
          {code || '-'}
        </Text>
      </View>
      {tradingStatus === TradingStatus.HALTED && <Text style={[styles.status, { color: colors.error }]}>停牌</Text>}
      {tradingStatus === TradingStatus.DELISTED && (
        <Text style={[styles.status, { color: colors.textDisabled }]}>已退市</Text>
      )}
    </View>
  );
}

/**
 * Only the name may shrink, so a long one is cut while the tag and the code stay whole.
 */
const createStyles = (fontSize: number) =>
  StyleSheet.create({
    title: { maxWidth: '100%', alignItems: 'center' },
    line: { flexDirection: 'row', alignItems: 'center', gap: 8, maxWidth: '100%' },
    name: { flexShrink: 1, fontSize },
    code: { fontSize },
    status: { fontSize: 12 },
  });
/**
 * `size` takes its allowed values from these keys, so a new entry here is also a new size.
 */
const sizes = { default: createStyles(16), small: createStyles(14) };
