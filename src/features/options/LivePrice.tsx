/*
 * Draws the latest price and percentage change of one underlying as a row, with a small triangle
 * for the direction. The quote comes from the market store through `withoutZeroPrice`, and the
 * colour, both texts and the triangle are all derived from that one object, so they can't mix two
 * quotes.
 */
import { StyleSheet, Text, View } from 'react-native';
import { globalFont } from '@/components/styles';
import { priceColor } from '@/components/styles/priceColor';
import { Polygon, Svg } from '@/platform/svg';
import { useGlobalStore } from '@/stores/global';
import { useQuote } from '@/stores/market/useQuotes';
import { formatPriceByMarket, withoutZeroPrice } from '@/utils/instrumentPrice';
import { formatRate } from '@/utils/number';

/**
 * SVG's y axis points down, so the tip at 4,0 is the top of the 8 by 7 box; the tip of `FALLING`
 * at 4,7 is its bottom.
 */
const RISING = '4,0 8,7 0,7';
const FALLING = '4,7 8,0 0,0';

interface LivePriceProps {
  instrumentId: string;
  /** Shows only one of the two. */
  only?: 'price' | 'change';
  fontSize?: number;
}

/** The latest price and change of an underlying. The page has to subscribe with `useLiveQuotes`. */
export function LivePrice({ instrumentId, only, fontSize = 16 }: LivePriceProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quote = withoutZeroPrice(useQuote(instrumentId, (latest) => latest));
  // Without a quote all four are undefined. No triangle is drawn then, nor for a change of 0,
  // which has no direction.
  const { latestPrice, priceChangePercentage: change, tradingStatus, type } = quote ?? {};
  const color = priceColor(colors, change, tradingStatus);
  const rate = formatRate(change);
  const text = [globalFont.numberMedium, { color, fontSize, lineHeight: fontSize + 4 }];
  return (
    <View style={styles.line}>
      {only !== 'change' && <Text style={text}>{formatPriceByMarket(latestPrice, instrumentId, type)}</Text>}
      {only !== 'price' && <Text style={text}>{rate ? `${rate}%` : '--'}</Text>}
      {change && only !== 'price' ? (
        <Svg width={8} height={7} viewBox="0 0 8 7" aria-hidden>
          <Polygon points={change > 0 ? RISING : FALLING} fill={color} />
        </Svg>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ line: { flexDirection: 'row', alignItems: 'center', gap: 8 } });
