import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/Icon';
import { globalColor, globalFont } from '@/components/styles';
import { CHART_HEIGHTS } from '@/config/charts';
import { useGlobalStore } from '@/stores/global';
import { useQuote } from '@/stores/market/useQuotes';
import { type Instrument, type Quote, splitInstrumentId } from '@/utils/instrument';
import { priceDecimals } from '@/utils/instrumentPrice';
import { formatRate, readDecimal } from '@/utils/number';
import { fullScreenFields } from './fields';

/** The instrument and its quote in one line. */
export function BaseInfo({ instrument }: { instrument: Instrument }) {
  const navigation = useNavigation();
  const colors = useGlobalStore((state) => state.colors);
  const quote = useQuote(instrument.instrumentId, (latest) => latest);
  const { code, market } = splitInstrumentId(instrument.instrumentId);
  const decimals = priceDecimals(instrument.instrumentId, instrument.instrumentType ?? quote?.type);
  const change = changeColor(quote?.priceChange);
  return (
    <View style={[styles.header, { borderBottomColor: colors.border }]}>
      <Pressable role="button" aria-label="退出全屏" hitSlop={14} onPress={() => navigation.goBack()}>
        <Icon name="chevron-thin-left" size={18} color={colors.textSecondary} />
      </Pressable>
      <View style={styles.name}>
        <Text numberOfLines={1} style={[styles.large, { color: colors.text }]}>
          {instrument.instrumentName}
        </Text>
        <View style={styles.line}>
          <Text style={[styles.badge, { backgroundColor: market === 'HK' ? 'rgb(234, 83, 80)' : 'rgb(157, 62, 233)' }]}>
            {market}
          </Text>
          <Text style={[globalFont.numberRegular, styles.small, { color: colors.textSecondary }]}>{code}</Text>
        </View>
      </View>
      <View>
        <Text style={[globalFont.numberRegular, styles.large, change]}>
          {readDecimal(quote?.latestPrice)?.toFixed(decimals) ?? '--'}
        </Text>
        <View style={styles.line}>
          <Text style={[globalFont.numberRegular, styles.small, change]}>
            {`${formatRate(quote?.priceChangePercentage) || 0}%`}
          </Text>
          <Text style={[globalFont.numberRegular, styles.small, change]}>{changeText(quote, decimals)}</Text>
        </View>
      </View>
      <Fields quote={quote} decimals={decimals} />
    </View>
  );
}

const changeColor = (change = 0) =>
  change > 0 ? globalColor.up : change < 0 ? globalColor.down : { color: 'rgb(99, 111, 132)' };

function changeText({ latestPrice, yesterdayClosePrice }: Quote = {}, decimals: number) {
  const [latest, close] = [readDecimal(latestPrice), readDecimal(yesterdayClosePrice)];
  return latest?.gt(0) && close?.gt(0) ? latest.minus(close).dp(decimals).toFixed() : '0';
}

function Fields({ quote, decimals }: { quote?: Quote; decimals: number }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={styles.grid}>
      {fullScreenFields(quote, decimals).map(({ label, value, color = colors.textSecondary }) => (
        <View key={label} style={styles.cell}>
          <Text numberOfLines={1} style={[styles.small, { color: colors.textTertiary }]}>
            {label}
          </Text>
          <Text numberOfLines={1} style={[globalFont.numberRegular, styles.small, styles.value, { color }]}>
            {value}
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    flexWrap: 'wrap', // an upright screen has no room for all in one line
    alignItems: 'center',
    alignContent: 'center',
    columnGap: 20,
    paddingVertical: 6,
    minHeight: CHART_HEIGHTS.fullscreenBaseInfo,
    paddingHorizontal: 16,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  name: { flexShrink: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  large: { fontSize: 20, lineHeight: 26 },
  small: { fontSize: 12, lineHeight: 16 },
  badge: { paddingHorizontal: 3, borderRadius: 2, fontSize: 10, lineHeight: 14, color: '#fff' },
  grid: { flexGrow: 1, flexBasis: 360, flexDirection: 'row', flexWrap: 'wrap', rowGap: 2 },
  cell: {
    width: '25%',
    minWidth: 112,
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: 4,
    paddingRight: 12,
  },
  value: { flexShrink: 1 },
});
