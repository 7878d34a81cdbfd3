/*
 * Shows one underlying's price, its change in percent and a small triangle for the direction. The
 * quote comes from the shared market store by id, and one colour derived from the change and the
 * trading status serves all three parts.
 */
import { StyleSheet, Text, View } from 'react-native';
import { globalFont } from '@/components/styles';
import { priceColor } from '@/components/styles/priceColor';
import { Polygon, Svg } from '@/platform/svg';
import { useGlobalStore } from '@/stores/global';
import { useQuote } from '@/stores/market/useQuotes';
import { formatPriceByMarket } from '@/utils/instrumentPrice';
import { formatRate } from '@/utils/number';

/**
 * Points in the 8 by 7 view box, where y grows downwards: the tip at y = 0 points up.
 */
const RISING = '4,0 8,7 0,7';
const FALLING = '4,7 8,0 0,0';

/** Price and change of an underlying as they are now. The page keeps them live with `useLiveQuotes`. */
export function LivePrice({ instrumentId }: { instrumentId: string }) {
  const colors = useGlobalStore((state) => state.colors);
  const quote = useQuote(instrumentId, (latest) => latest);
  // Without a quote all four are undefined: the colour is the tertiary one and there is no
  // triangle. A change of 0 has no triangle either, but gets the colour of an unchanged price.
  const { latestPrice, priceChangePercentage: change, tradingStatus, type } = quote ?? {};
  const color = priceColor(colors, change, tradingStatus);
  const rate = formatRate(change);
  return (
    <View style={styles.line}>
      <Text style={[styles.text, { color }]}>{formatPriceByMarket(latestPrice, instrumentId, type)}</Text>
      <Text style={[styles.text, { color }]}>{rate ? `${rate}%` : '--'}</Text>
      {change ? (
        <Svg width={8} height={7} viewBox="0 0 8 7" aria-hidden>
          <Polygon points={change > 0 ? RISING : FALLING} fill={color} />
        </Svg>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { ...globalFont.numberMedium, fontSize: 16, lineHeight: 20 },
});
