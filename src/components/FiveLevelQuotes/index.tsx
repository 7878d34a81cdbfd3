/*
 * Draws the bids and asks of a quote as two columns of five rows, with a gradient behind each
 * column. The parent passes in the quote and each row picks its own price and quantity from it by
 * side and level. Without a quote only the headings are shown. If the parent gives a handler, the
 * rows become buttons that hand it their price.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { globalFont } from '@/components/styles';
import { gradientBackground } from '@/platform/gradient';
import { useGlobalStore } from '@/stores/global';
import type { Quote } from '@/utils/instrument';
import { formatPriceWithPadding, quoteDecimals, readPrice } from '@/utils/instrumentPrice';

/**
 * Joined with a side to form the field names of a quote, such as `b1Price` or `s3Stocks`.
 */
const LEVELS = [1, 2, 3, 4, 5] as const;

/**
 * The keys `b` and `s` are the prefixes of the quote's fields, and `light` and `dark` are the
 * theme names, so neither can be renamed here alone. `name` begins the accessibility label, as in
 * "买1 8.00".
 */
const SIDES = {
  b: {
    title: '买盘',
    name: '买',
    light: ['rgba(255, 208, 186, 0.25)', 'rgba(253, 80, 1, 0)'],
    dark: ['rgba(253, 80, 1, 0.15)', 'rgba(253, 80, 1, 0)'],
  },
  s: {
    title: '卖盘',
    name: '卖',
    light: ['rgba(156, 235, 209, 0.25)', 'rgba(192, 255, 234, 0.04)'],
    dark: ['rgba(0, 184, 154, 0.15)', 'rgba(0, 184, 154, 0)'],
  },
} as const;
type Side = keyof typeof SIDES;

interface FiveLevelQuotesProps {
  quote?: Quote;
  /** Called with the price (empty for an empty level), and whether it is a bid. */
  handlePress?: (price: string, isBid: boolean) => void;
}

/** The order book: the five best bids and asks, the best on top. */
export function FiveLevelQuotes({ quote, handlePress }: FiveLevelQuotesProps) {
  const colors = useGlobalStore((state) => state.colors);
  const theme = useGlobalStore((state) => state.theme);
  return (
    <View style={[styles.panel, { backgroundColor: colors.background }]}>
      {(['b', 's'] as const).map((side) => {
        // The computed key takes the gradient of the current theme, a pair of start and end
        // colours.
        const { title, [theme]: gradient } = SIDES[side];
        const [from, to] = gradient;
        return (
          <View key={side} style={styles.side}>
            <Text style={[styles.title, side === 's' && styles.askTitle, { color: colors.textSecondary }]}>
              {title}
            </Text>
            <View style={gradientBackground('to bottom', from, to)}>
              {quote &&
                LEVELS.map((level) => (
                  <Level key={level} side={side} level={level} quote={quote} handlePress={handlePress} />
                ))}
            </View>
          </View>
        );
      })}
    </View>
  );
}

interface LevelProps extends Required<Pick<FiveLevelQuotesProps, 'quote'>> {
  side: Side;
  level: (typeof LEVELS)[number];
  handlePress?: FiveLevelQuotesProps['handlePress'];
}

/**
 * One row. Bids run badge, price, quantity from the left; asks are mirrored, so the badges lie at
 * the outer edges and the quantities meet in the middle.
 */
function Level({ side, level, quote, handlePress }: LevelProps) {
  const colors = useGlobalStore((state) => state.colors);
  // `??` replaces only a missing price, so a price of 0 remains a number and is shown as 0.000 or
  // 0.00, not as a dash.
  const price = readPrice(quote[`${side}${level}Price`])?.toNumber() ?? '';
  const quantity = quote[`${side}${level}Stocks`] ?? '';
  const isBid = side === 'b';
  const sideColor = isBid ? colors.stockRed : colors.stockGreen;
  // All prices with at least the market's decimals, so that they are aligned; further decimals are kept.
  const priceText = price === '' ? '-' : formatPriceWithPadding(price, quoteDecimals(quote));
  // A quantity of zero is muted. The empty text has to be excluded first, because `Number('')` is
  // also 0.
  const quantityColor = quantity !== '' && Number(quantity) === 0 ? colors.textSecondary : colors.text;
  const row = (
    <View style={[styles.row, !isBid && styles.ask]}>
      <View style={[styles.badge, { backgroundColor: sideColor }]}>
        <Text style={[globalFont.numberRegular, styles.badgeText]}>{level}</Text>
      </View>
      <FittedText style={[globalFont.numberMedium, styles.price, { color: sideColor }]}>{priceText}</FittedText>
      <FittedText style={[globalFont.numberMedium, styles.quantity, !isBid && styles.left, { color: quantityColor }]}>
        {quantity === '' ? '-' : quantity}
      </FittedText>
    </View>
  );
  // Without a handler the row is plain content, with no button role or label.
  if (!handlePress) return row;
  // The handler gets the unpadded number: a row showing 350.200 passes "350.2", and an empty level
  // passes "".
  return (
    <Pressable
      role="button"
      aria-label={`${SIDES[side].name}${level} ${priceText}`}
      style={({ pressed }) => pressed && styles.pressed}
      onPress={() => handlePress(String(price), isBid)}
    >
      {row}
    </Pressable>
  );
}

/**
 * The fixed row height keeps the levels of both sides at the same height, even when `FittedText`
 * shrinks a long number.
 */
const styles = StyleSheet.create({
  panel: { flexDirection: 'row', paddingHorizontal: 16, paddingBottom: 10 },
  side: { flex: 1 },
  title: { marginTop: 10, marginBottom: 6, fontSize: 15 },
  askTitle: { paddingLeft: 10 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, height: 30, paddingHorizontal: 10 },
  ask: { flexDirection: 'row-reverse' },
  badge: { alignItems: 'center', justifyContent: 'center', width: 18, height: 18, borderRadius: 3 },
  badgeText: { color: '#fff', fontSize: 12 },
  price: { flexShrink: 1 },
  quantity: { flex: 1, textAlign: 'right' },
  left: { textAlign: 'left' },
  pressed: { opacity: 0.45 },
});
