/*
 * Draws two accounts side by side with an arrow between them, pointing from the payer to the
 * receiver. The card lays out the row and hands each side to `Account`, which picks the texts by
 * the side's `type`. Both parts read their colours from the global store, so a change of the
 * colours there renders them again.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/Icon';
import { type AccountBusinessType, BUSINESSES } from '@/config/accountTypes';
import { type Currency, CurrencyText } from '@/config/currencies';
import { useGlobalStore } from '@/stores/global';

/** A trade account with its name, or the customer's capital account. */
type Side = { type: 'tradeAccount'; moduleType?: AccountBusinessType; tag?: string } | { type: 'capital' };

/**
 * `currency` goes to both sides, but only a capital account shows it; a trade account shows its
 * `tag` in the same place.
 */
interface FromToProps {
  from: Side;
  to: Side;
  /** The currency of the capital account. */
  currency: Currency;
}

/**
 * A card with the paying and the receiving account of a transfer. Unused, and stays: new pages take
 * `AccountTransferDisplay`.
 */
export function FromTo({ from, to, currency }: FromToProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.card, { backgroundColor: colors.background, borderColor: colors.border }]}>
      <Account side={from} currency={currency} />
      <View style={[styles.badge, { backgroundColor: colors.common100 }]}>
        <Icon name="arrow-right" size={20} color={colors.primary} />
      </View>
      <Account side={to} currency={currency} />
    </View>
  );
}

/**
 * A trade account without `moduleType` gets the label of `OPTION`, and one without a `tag` leaves
 * the second line empty.
 */
function Account({ side, currency }: { side: Side; currency: Currency }) {
  const colors = useGlobalStore((state) => state.colors);
  // Kept as a constant, since TypeScript then narrows `side` wherever `isTrade` is tested, which
  // gives access to `moduleType` and `tag`.
  const isTrade = side.type === 'tradeAccount';
  return (
    <View style={styles.side}>
      <View style={styles.line}>
        <Text style={[styles.name, { color: colors.text }]}>{isTrade ? '交易账户' : '资金账户'}</Text>
        {isTrade && (
          <Text style={[styles.business, { color: colors.textLink, backgroundColor: colors.primary150 }]}>
            {BUSINESSES[side.moduleType ?? 'OPTION'].label}
          </Text>
        )}
      </View>
      <Text numberOfLines={1} style={[styles.detail, { color: colors.textTertiary }]}>
        {isTrade ? side.tag : CurrencyText[currency]}
      </Text>
    </View>
  );
}

/**
 * Both sides have `flex: 1` and so equal widths, which keeps the badge in the middle however long
 * a tag is. Its radius of 18 is half of 36, which makes it a circle.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 16, borderRadius: 5, borderTopWidth: 1 },
  side: { flex: 1, alignItems: 'center', gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { fontSize: 14, lineHeight: 20 },
  business: { paddingHorizontal: 4, borderRadius: 3, fontSize: 12, lineHeight: 18 },
  detail: { fontSize: 12, lineHeight: 18 },
  badge: { alignItems: 'center', justifyContent: 'center', width: 36, height: 36, borderRadius: 18 },
});
