import { Pressable, StyleSheet, Text, View } from 'react-native';
import { renderItem } from '@/components/InstrumentLabel';
import { globalFont } from '@/components/styles';
import { priceColor } from '@/components/styles/priceColor';
import { highlightGradientMap } from '@/config/colors';
import { gradientBackground } from '@/platform/gradient';
import { useGlobalStore } from '@/stores/global';
import { usePriceMove, useQuote } from '@/stores/market/useQuotes';
import { type Instrument, listTradingStatusMap, type Quote } from '@/utils/instrument';
import { formatPriceByMarket } from '@/utils/instrumentPrice';
import { formatRate } from '@/utils/number';
import { columns } from './columns';
import { rowHeight } from './rowLayout';

interface InstrumentRowProps {
  instrument: Instrument;
  onPress: (instrument: Instrument) => void;
}

/** An instrument with its latest quote. Only the cells whose text or colour has changed render again. */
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
      <View style={columns.price}>
        <Price instrument={instrument} />
      </View>
      <View style={columns.change}>
        <Change instrumentId={instrumentId} />
      </View>
    </Pressable>
  );
}

/** Halted and delisted instruments show this in place of the change, and yesterday's close as their price. */
const stillLabel = (quote: Quote | undefined): string | undefined => listTradingStatusMap[quote?.tradingStatus ?? ''];

const changeOf = (quote: Quote | undefined) => quote?.priceChangePercentage;

// A number changes far more often than its colour and size, and a text alone is drawn at a fraction of the cost. So each
// cell is a frame that rarely renders, around a text that often does. Selecting happens with every quote and stays cheap.

function Price({ instrument }: { instrument: Instrument }) {
  const { instrumentId } = instrument;
  const colors = useGlobalStore((state) => state.colors);
  const color = useQuote(instrumentId, (quote) =>
    stillLabel(quote) ? colors.textInactive : priceColor(colors, changeOf(quote)),
  );
  const isLong = useQuote(instrumentId, (quote) => priceText(instrument, quote).length > LONGEST_AT_FULL_SIZE);
  return (
    <Text maxFontSizeMultiplier={LARGEST_TEXT} style={[styles.number, isLong && styles.small, { color }]}>
      <PriceText instrument={instrument} />
    </Text>
  );
}

const PriceText = ({ instrument }: { instrument: Instrument }) =>
  useQuote(instrument.instrumentId, (quote) => priceText(instrument, quote));

const priceText = ({ instrumentId, instrumentType }: Instrument, quote: Quote | undefined) =>
  formatPriceByMarket(
    stillLabel(quote) ? quote?.yesterdayClosePrice : quote?.latestPrice,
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
      <View style={[styles.box, { backgroundColor: colors.secondBackground }]}>
        <Text style={[styles.label, { color: colors.textInactive }]}>{label}</Text>
      </View>
    );
  }
  return (
    <View style={[styles.box, { backgroundColor }]}>
      <Text maxFontSizeMultiplier={LARGEST_TEXT} style={[styles.number, styles.percent, isLong && styles.small]}>
        <ChangeText instrumentId={instrumentId} />
      </Text>
    </View>
  );
}

function ChangeText({ instrumentId }: { instrumentId: string }) {
  const percent = formatRate(useQuote(instrumentId, changeOf));
  return percent ? `${percent}%` : '--';
}

/** Lies under a row for a second after its price has moved. */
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

/** Characters that fit into a column. A longer number is shown smaller: cut short, it would read as another one. */
const LONGEST_AT_FULL_SIZE = 9;
/** "+10000.00%" is longer than that. */
const LEAST_LONG_CHANGE = 100;
/** Beyond it a number would break in two. `FittedText` would measure it anew at every quote. */
const LARGEST_TEXT = 1.2;

const styles = StyleSheet.create({
  pressed: { opacity: 0.5 },
  number: { ...globalFont.numberMedium, fontSize: 16, lineHeight: 20 },
  small: { fontSize: 12 },
  box: { alignSelf: 'stretch', alignItems: 'center', justifyContent: 'center', height: 30, borderRadius: 4 },
  percent: { fontSize: 15, color: '#fff' },
  label: { fontSize: 14, lineHeight: 20 },
});
