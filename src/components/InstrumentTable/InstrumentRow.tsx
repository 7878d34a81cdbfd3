import { Pressable, StyleSheet, Text, View } from 'react-native';
import { renderItem } from '@/components/InstrumentLabel';
import { globalFont } from '@/components/styles';
import { priceColor } from '@/components/styles/priceColor';
import { highlightGradientMap } from '@/config/colors';
import { gradientBackground } from '@/platform/gradient';
import { useGlobalStore } from '@/stores/global';
import { usePriceMove, useQuote } from '@/stores/market/useQuotes';
import { type Instrument, listTradingStatusMap, type Quote } from '@/utils/instrument';
import { formatPriceByMarket, withoutZeroPrice } from '@/utils/instrumentPrice';
import { formatRate } from '@/utils/number';
import { columns } from './columns';
import { rowHeight } from './rowLayout';

interface InstrumentRowProps {
  instrument: Instrument;
  onPress: (instrument: Instrument) => void;
}

/** An instrument with its latest quote. A new quote re-renders only the cells whose text or colour changes. */
export function InstrumentRow({ instrument, onPress }: InstrumentRowProps) {
  const { instrumentId, instrumentName } = instrument;
  return (
    <Pressable
      style={({ pressed }) => [columns.row, { height: rowHeight() }, pressed && styles.pressed]}
      accessibilityRole="button"
      android_ripple={{ color: 'rgba(0, 0, 0, 0.1)' }}
      onPress={() => onPress(instrument)}
    >
      <Flash instrumentId={instrumentId} />
      <View style={columns.name}>{renderItem({ headerTitle: instrumentName, bottomTitle: instrumentId }, true)}</View>
      <Price instrument={instrument} />
      <Change instrumentId={instrumentId} />
    </Pressable>
  );
}

/** The label of halted and delisted instruments. It replaces the change; their price is yesterday's close. */
const stillLabel = (quote: Quote | undefined): string | undefined => listTradingStatusMap[quote?.tradingStatus ?? ''];

const changeOf = (quote: Quote | undefined) => withoutZeroPrice(quote)?.priceChangePercentage;

// Optimized for frequent quotes: the text changes far more often than colour and size, and re-rendering only a text is
// much cheaper. So each cell is an outer component that rarely renders, around a text that often does. The selectors
// run for every quote, but they are cheap. React walks through everything above a changed text, so no view wraps it.

function Price({ instrument }: { instrument: Instrument }) {
  const { instrumentId } = instrument;
  const colors = useGlobalStore((state) => state.colors);
  const color = useQuote(instrumentId, (quote) =>
    stillLabel(quote) ? colors.textInactive : priceColor(colors, changeOf(quote)),
  );
  const isLong = useQuote(instrumentId, (quote) => priceText(instrument, quote).length > LONGEST_AT_FULL_SIZE);
  return (
    <Text
      maxFontSizeMultiplier={LARGEST_TEXT}
      style={[columns.price, styles.number, styles.price, isLong && styles.small, { color }]}
    >
      <PriceText instrument={instrument} />
    </Text>
  );
}

const PriceText = ({ instrument }: { instrument: Instrument }) =>
  useQuote(instrument.instrumentId, (quote) => priceText(instrument, quote));

const priceText = ({ instrumentId, instrumentType }: Instrument, quote: Quote | undefined) =>
  formatPriceByMarket(
    stillLabel(quote) ? quote?.yesterdayClosePrice : withoutZeroPrice(quote)?.latestPrice,
    instrumentId,
    instrumentType,
  );

function Change({ instrumentId }: { instrumentId: string }) {
  const colors = useGlobalStore((state) => state.colors);
  const label = useQuote(instrumentId, stillLabel);
  const backgroundColor = useQuote(instrumentId, (quote) => priceColor(colors, changeOf(quote) ?? 0));
  const isLong = useQuote(instrumentId, (quote) => Math.abs(changeOf(quote) ?? 0) >= LEAST_LONG_CHANGE);
  if (label) {
    return (
      <Text
        style={[
          columns.change,
          styles.box,
          styles.label,
          { color: colors.textInactive, backgroundColor: colors.secondBackground },
        ]}
      >
        {label}
      </Text>
    );
  }
  return (
    <Text
      maxFontSizeMultiplier={LARGEST_TEXT}
      style={[columns.change, styles.number, styles.box, styles.percent, isLong && styles.small, { backgroundColor }]}
    >
      <ChangeText instrumentId={instrumentId} />
    </Text>
  );
}

function ChangeText({ instrumentId }: { instrumentId: string }) {
  const percent = formatRate(useQuote(instrumentId, changeOf));
  return percent ? `${percent}%` : '--';
}

/** Highlights the row for a second after a price change. */
function Flash({ instrumentId }: { instrumentId: string }) {
  const theme = useGlobalStore((state) => state.theme);
  const move = usePriceMove(instrumentId);
  return move ? <View style={[StyleSheet.absoluteFill, flashes[theme][move]]} /> : null;
}

const flash = ([from, to]: readonly [string, string]) => gradientBackground('to right', from, to);
const flashes = {
  light: StyleSheet.create({
    up: flash(highlightGradientMap.light.up),
    down: flash(highlightGradientMap.light.down),
  }),
  dark: StyleSheet.create({ up: flash(highlightGradientMap.dark.up), down: flash(highlightGradientMap.dark.down) }),
};

/**
 * The longest text at full size. Longer numbers get a smaller font, since a number that is cut off could be misread.
 */
const LONGEST_AT_FULL_SIZE = 9;
/** Larger changes, such as "+10000.00%", get a smaller font. */
const LEAST_LONG_CHANGE = 100;
/** The largest font scale: beyond it a number would wrap. `FittedText` would have to measure it at every quote. */
const LARGEST_TEXT = 1.2;

const styles = StyleSheet.create({
  pressed: { opacity: 0.5 },
  number: { ...globalFont.numberMedium, fontSize: 16, lineHeight: 20 },
  small: { fontSize: 12 },
  price: { textAlign: 'right' },
  box: { borderRadius: 4, lineHeight: 30, textAlign: 'center' },
  percent: { fontSize: 15, color: '#fff' },
  label: { fontSize: 14 },
});
