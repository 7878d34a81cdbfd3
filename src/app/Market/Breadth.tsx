/*
 * Shows three counts side by side for one market: instruments that rose, stayed the same or fell.
 * The numbers come straight from the market store, so the card follows whatever is written there
 * and requests nothing itself. `Breadth` picks the colour, icon and alignment of each count, and
 * `Count` draws it.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon, type IconName } from '@/components/Icon';
import { globalFont } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';
import { useMarketStore } from '@/stores/market/marketStore';
import type { MarketKey } from '@/utils/instrument';
import { Section } from './Section';

/** The numbers of instruments that rose, were unchanged or fell today. */
export function Breadth({ market }: { market: MarketKey }) {
  const colors = useGlobalStore((state) => state.colors);
  // Undefined as long as the store has no counts for this market. The card is then still drawn in
  // full, with "-" in place of each number.
  const counts = useMarketStore((state) => state.breadth[market]);
  return (
    <Section title="涨跌分布">
      <View style={[styles.card, { backgroundColor: colors.background }]}>
        <Count label="涨家数" icon="arrow-up" color={colors.stockRed} count={counts?.rising} place="flex-start" />
        <Count label="平盘数" icon="arrow-right" color={colors.textTertiary} count={counts?.unchanged} place="center" />
        <Count label="跌家数" icon="arrow-down" color={colors.stockGreen} count={counts?.falling} place="flex-end" />
      </View>
    </Section>
  );
}

interface CountProps {
  label: string;
  icon: IconName;
  color: string;
  count: number | undefined;
  /**
   * Aligns the content within a column. The three columns are equally wide, so the first sits at
   * the left edge, the second in the middle and the third at the right edge of the card.
   */
  place: 'flex-start' | 'center' | 'flex-end';
}

/**
 * The colour applies to the icon and the number, while the label keeps its quiet colour. A count
 * of 0 is shown as "0", because only a missing count becomes "-".
 */
function Count({ label, icon, color, count, place }: CountProps) {
  const labelColor = useQuietColor();
  return (
    <View style={[styles.count, { alignItems: place }]}>
      <View style={styles.label}>
        <Text style={[styles.labelText, { color: labelColor }]}>{label}</Text>
        <Icon name={icon} size={12} color={color} />
      </View>
      <Text style={[styles.number, { color }]}>{count ?? '-'}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', paddingHorizontal: 16, paddingVertical: 12, borderRadius: 8 },
  count: { flex: 1, gap: 4 },
  label: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  labelText: { fontSize: 13, lineHeight: 18 },
  number: { ...globalFont.numberMedium, fontSize: 18, lineHeight: 24 },
});
