/*
 * Draws the header above the full-screen chart: a back button, the name with market and code, the
 * price with its change, and the day's figures. The quote comes live from the quote store and is
 * combined with the instrument passed in, so name and headline are drawn even before a quote has
 * arrived; the grid of figures waits for one. The price, percentage and change share one colour,
 * taken from the sign of the price change.
 */
import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { Icon } from '@/components/Icon';
import { dayFigures, describedQuote, headlineOf } from '@/components/StockTitleNote/fields';
import { globalColor, globalFont } from '@/components/styles';
import { CHART_HEIGHTS } from '@/config/charts';
import { STOCK_COLOR_MAP } from '@/config/markets';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { useQuote } from '@/stores/market/useQuotes';
import { type Instrument, type Quote, splitInstrumentId } from '@/utils/instrument';
import { readDecimal } from '@/utils/number';

/** The instrument and its quote in one line. */
export function BaseInfo({ instrument }: { instrument: Instrument }) {
  const navigation = useNavigation();
  const colors = useGlobalStore((state) => state.colors);
  // Selects the whole quote, since the headline and the grid together need many of its fields.
  const quote = useQuote(instrument.instrumentId, (latest) => latest);
  // Second choice for the title: it is used if the instrument brings no name, and the id is used
  // if both are missing.
  const knownName = useAppStore((state) => state.instrumentMap[instrument.instrumentId]);
  const { code, market } = splitInstrumentId(instrument.instrumentId);
  // Upper case for display and for the badge's colour test: "hk" becomes "HK" and gets the red
  // badge, while every other market gets the purple one.
  const tag = market.toUpperCase();
  const described = describedQuote(instrument, quote);
  const { price, change, changePercentage } = headlineOf(described, [], { colors });
  // Uses the numeric change, not the formatted text, so the format of `change` has no effect on
  // the colour.
  const changeStyle = changeColor(described.priceChange);
  return (
    <View style={[styles.header, { borderBottomColor: colors.border }]}>
      <Pressable role="button" aria-label="退出全屏" hitSlop={14} onPress={() => navigation.goBack()}>
        <Icon name="chevron-thin-left" size={18} color={colors.textSecondary} />
      </Pressable>
      <View style={styles.name}>
        <Text numberOfLines={1} style={[styles.large, { color: colors.text }]}>
          {instrument.instrumentName || knownName || instrument.instrumentId}
        </Text>
        <View style={styles.line}>
          <Text style={[styles.badge, { backgroundColor: tag === 'HK' ? 'rgb(234, 83, 80)' : 'rgb(157, 62, 233)' }]}>
            {tag}
          </Text>
          <Text style={[globalFont.numberRegular, styles.small, { color: colors.textSecondary }]}>{code}</Text>
        </View>
      </View>
      <View>
        <Text style={[globalFont.numberRegular, styles.large, changeStyle]}>{price}</Text>
        <View style={styles.line}>
          <Text style={[globalFont.numberRegular, styles.small, changeStyle]}>{changePercentage}</Text>
          <Text style={[globalFont.numberRegular, styles.small, changeStyle]}>{withoutZeros(change)}</Text>
        </View>
      </View>
      {quote && <Fields quote={described} />}
    </View>
  );
}

/**
 * A missing change counts as 0 and gets the neutral grey, like an unchanged price. For example,
 * 0.25 takes the up style and -0.25 the down style.
 */
const changeColor = (change = 0) =>
  change > 0 ? globalColor.up : change < 0 ? globalColor.down : { color: 'rgb(99, 111, 132)' };

/** Removes the plus sign and trailing zeros: "+0.250" becomes "0.25". */
const withoutZeros = (change: string) => readDecimal(change)?.toFixed() ?? change;

/**
 * Fixed colours under the names of the theme's colours, because `dayFigures` takes its colours by
 * these keys. The grid's red and green therefore don't follow the theme.
 */
const FIGURE_COLORS = { stockRed: STOCK_COLOR_MAP.pink, stockGreen: STOCK_COLOR_MAP.greenLight };

/** The day's figures, four in a row if there is enough space. */
function Fields({ quote }: { quote: Quote }) {
  // The theme supplies only the labels' colour and the fallback for figures that come without a
  // colour of their own.
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={styles.grid}>
      {dayFigures(quote, { colors: FIGURE_COLORS }).map(({ label, value, color = colors.textSecondary }) => (
        <View key={label} style={styles.cell}>
          {/* the value needs the room more */}
          <Text maxFontSizeMultiplier={1} style={[styles.small, styles.label, { color: colors.textTertiary }]}>
            {label}
          </Text>
          <FittedText style={[globalFont.numberRegular, styles.small, styles.value, { color }]}>{value}</FittedText>
        </View>
      ))}
    </View>
  );
}

/**
 * Used twice in the styles: as the right padding of each cell and, negated, as the margin of the
 * grid. Both must stay equal, or the last column no longer ends at the header's edge.
 */
const COLUMN_GAP = 12;

/**
 * Four cells of at least 112 need a grid of 448. The negative margin adds 12 to the grid, so 436
 * points of free space are enough, and each cell then has 100 for label and value. With less space
 * the fourth cell wraps and the row holds three.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    flexWrap: 'wrap', // not enough space for one line in portrait
    alignItems: 'center',
    alignContent: 'center',
    columnGap: 20,
    paddingVertical: 6,
    minHeight: CHART_HEIGHTS.fullscreenBaseInfo,
    paddingHorizontal: 16,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  name: { maxWidth: 168 }, // leaves space for the price, even in portrait
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  large: { fontSize: 20, lineHeight: 26 },
  small: { fontSize: 12, lineHeight: 16 },
  badge: { paddingHorizontal: 3, borderRadius: 2, fontSize: 10, lineHeight: 14, color: '#fff' },
  // the negative margin cancels the gap after the last column
  grid: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 360,
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: 2,
    marginRight: -COLUMN_GAP,
  },
  cell: {
    width: '25%',
    minWidth: 112,
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: 4,
    paddingRight: COLUMN_GAP,
  },
  label: { flexShrink: 0 },
  value: { flexShrink: 1 },
});
