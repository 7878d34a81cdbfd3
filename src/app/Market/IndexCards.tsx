/*
 * Shows the indexes of a market as cards, three to a page's width, each with a price, its changes
 * and usually a small chart. `IndexCards` takes the list of indexes from the market store, or
 * named placeholders before there is one. Each `IndexCard` then reads its own quote by id, so a
 * new price needn't pass through the list. A placeholder has no id, and the card takes this empty
 * id as its sign to turn grey and ignore presses.
 */
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { useOpenInstrument } from '@/components/hooks/useOpenInstrument';
import { PagedCards } from '@/components/PagedCards';
import { Sparkline } from '@/components/Sparkline';
import { globalFont } from '@/components/styles';
import { isChartHidden } from '@/navigation/instrumentNavigation';
import { gradientBackground } from '@/platform/gradient';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { useMarketStore } from '@/stores/market/marketStore';
import { useQuote } from '@/stores/market/useQuotes';
import type { Instrument, MarketKey } from '@/utils/instrument';
import { sampleSparkline, toSparkline } from '@/utils/sparkline';
import { indexTexts } from './indexTexts';

/** Placeholders until the indexes are loaded. */
const EXPECTED: Record<MarketKey, string[]> = {
  HS: ['深证成指', '上证50', '中证500'],
  HK: ['恒生指数', '恒生科技指数', '国企指数'],
};
/**
 * Used both for the layout of the cards and for the width of the chart, which have to agree.
 */
const COLUMNS = 3;

/** The indexes of a market with live prices. */
export function IndexCards({ market }: { market: MarketKey }) {
  const indexes = useMarketStore((state) => state.indexes[market]);
  // Only a missing list is replaced by placeholders; an empty one from the store shows no cards at
  // all. Placeholders carry nothing but a name, which is why `keyOf` below falls back to it, and
  // why the names of one market have to differ.
  const cards: Partial<Instrument>[] = indexes ?? EXPECTED[market].map((instrumentName) => ({ instrumentName }));
  return (
    <PagedCards
      items={cards}
      columns={COLUMNS}
      keyOf={({ instrumentId, instrumentName = '' }) => instrumentId ?? instrumentName}
      renderItem={(card) => <IndexCard index={card} />}
    />
  );
}

function IndexCard({ index }: { index: Partial<Instrument> }) {
  const { instrumentId = '', instrumentName, name } = index;
  const colors = useGlobalStore((state) => state.colors);
  const theme = useGlobalStore((state) => state.theme);
  const hidden = useAppStore((state) => state.systemConfig.systemVariable.HIDDEN_STOCK_CHART_MODULE);
  // Hooks can't be skipped, so a placeholder asks for the quote of the empty id too. The selector
  // returns the whole quote, since the card needs its prices as well as its chart points.
  const quote = useQuote(instrumentId, (latest) => latest);
  const open = useOpenInstrument({ name: 'Market' });
  const { width } = useWindowDimensions();
  // The chart needs a width in numbers, so it is computed from the window. At a width of 390 a
  // column gets (390 - 48) / 3 = 114, and less 16, which equals the card's padding on both sides,
  // this leaves 98. The height is then 98 * 0.3 = 29.4. A change of the page's or the card's
  // padding has to be carried over here.
  const lineWidth = (width - 48) / COLUMNS - 16;

  // The type comes after the spread and so wins over one in the index. The id is set again because
  // it may be missing in a partial index, where it becomes an empty string.
  const instrument = { ...index, instrumentId, instrumentType: 'INDEX' };
  // An unchanged price counts as rising, and so does an index whose quote hasn't arrived. A
  // placeholder never does, which gives it the falling tint below.
  const isRising = instrumentId !== '' && (quote?.priceChange ?? 0) >= 0;
  // The empty id is tested first, so a placeholder is grey. Otherwise a change of 0.5 or 0 gives
  // red and one of -0.5 gives green, as is usual on Chinese markets.
  const color = instrumentId === '' ? colors.textTertiary : isRising ? colors.stockRed : colors.stockGreen;
  const { price, change, percent } = indexTexts(quote, instrumentId);
  return (
    <Pressable
      accessibilityRole="button"
      disabled={instrumentId === ''}
      style={({ pressed }) => [
        styles.card,
        { backgroundColor: colors.background },
        (theme === 'dark' ? darkTints : lightTints)[isRising ? 'rising' : 'falling'],
        pressed && styles.pressed,
      ]}
      onPress={() => open(instrument)}
    >
      <Text numberOfLines={1} style={[styles.name, { color: colors.textSecondary }]}>
        {instrumentName || name || instrumentId}
      </Text>
      {!isChartHidden(instrument, hidden) && (
        <Sparkline
          points={sampleSparkline(toSparkline(quote?.lines ?? []))}
          color={color}
          width={lineWidth}
          height={lineWidth * 0.3}
        />
      )}
      <FittedText style={[styles.price, { color }]}>{price}</FittedText>
      <View style={styles.changes}>
        <Text style={[styles.change, { color }]}>{change}</Text>
        <Text style={[styles.change, { color }]}>{percent}</Text>
      </View>
    </Pressable>
  );
}

/**
 * Both sets of tints need the same two keys, because the card picks the set by theme and then the
 * key by direction.
 */
const lightTints = StyleSheet.create({
  rising: gradientBackground('to bottom', 'rgba(255, 208, 186, 0.5)', 'rgba(253, 80, 1, 0)'),
  falling: gradientBackground('to bottom', 'rgba(156, 235, 209, 0.25)', 'rgba(192, 255, 234, 0.04)'),
});
/** Darker tints: the light ones would look like a grey veil over the numbers. */
const darkTints = StyleSheet.create({
  rising: gradientBackground('to bottom', 'rgba(253, 80, 1, 0.16)', 'rgba(253, 80, 1, 0)'),
  falling: gradientBackground('to bottom', 'rgba(0, 184, 154, 0.16)', 'rgba(0, 184, 154, 0)'),
});

const styles = StyleSheet.create({
  card: { gap: 8, padding: 8, borderRadius: 6 },
  pressed: { opacity: 0.5 },
  name: { fontSize: 14, lineHeight: 20 },
  price: { ...globalFont.numberBold, fontSize: 16, lineHeight: 20 },
  changes: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 4 },
  change: { ...globalFont.numberRegular, fontSize: 12, lineHeight: 16 },
});
