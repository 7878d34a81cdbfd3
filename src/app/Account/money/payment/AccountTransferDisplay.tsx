/*
 * Draws a transfer as two ends with an arrow between them, the payer on the left and the receiver
 * on the right. The possible ends are built first, and `direction` then picks one for each side.
 * The currency is the same at both ends, except that a bank shows its name instead.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { CurrencyIcon } from '@/components/CurrencyIcon';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { type AccountBusinessType, BUSINESSES } from '@/config/accountTypes';
import { type Currency, CurrencyImageMap, CurrencyText } from '@/config/currencies';
import { useGlobalStore } from '@/stores/global';

interface AccountTransferDisplayProps {
  currency: Currency;
  /** By default out of the trade account. */
  direction?: 'trade-to-capital' | 'capital-to-trade' | 'capital-to-bank';
  /** The business of the trade account that pays. */
  moduleType?: AccountBusinessType;
  /** The name of the receiving bank. */
  bankName?: string;
  /** The caption above that name. */
  rightLabel?: string;
  style?: StyleProp<ViewStyle>;
}

/** The paying and the receiving account of a transfer in one currency. */
export function AccountTransferDisplay({
  currency,
  direction = 'trade-to-capital',
  moduleType,
  bankName,
  rightLabel = '银行账户',
  style,
}: AccountTransferDisplayProps) {
  const colors = useGlobalStore((state) => state.colors);
  // One element can be used at both ends, since React elements are never changed after creation.
  const money = <Money currency={currency} />;
  const capital = <End caption="资金账户">{money}</End>;
  // The tag for the business appears only while the trade account pays; as receiver it has none,
  // even if `moduleType` is given.
  const trade = (
    <End caption="交易账户" tag={direction === 'trade-to-capital' ? moduleType : undefined}>
      {money}
    </End>
  );
  const bank = (
    <End caption={rightLabel}>
      <Text numberOfLines={1} style={[styles.name, { color: colors.text }]}>
        {bankName}
      </Text>
    </End>
  );
  // The left side needs a single test because the capital account pays in the other two cases.
  // "capital-to-bank", for example, gives the capital account, the arrow and the bank. The
  // receivers are looked up by direction, so a new direction without an entry here is a type
  // error.
  return (
    <View style={[styles.row, { borderColor: colors.border }, style]}>
      {direction === 'trade-to-capital' ? trade : capital}
      <Icon name="arrow-right" size={20} color={colors.text} />
      {{ 'trade-to-capital': capital, 'capital-to-trade': trade, 'capital-to-bank': bank }[direction]}
    </View>
  );
}

/**
 * A caption, with or without a tag, above whatever identifies the account.
 */
function End({ caption, tag, children }: { caption: string; tag?: AccountBusinessType; children: ReactNode }) {
  const color = useQuietColor();
  return (
    <View style={styles.end}>
      <View style={styles.line}>
        <Text style={{ color }}>{caption}</Text>
        {tag && <Text style={[styles.tag, { backgroundColor: BUSINESSES[tag].color }]}>{BUSINESSES[tag].label}</Text>}
      </View>
      {children}
    </View>
  );
}

function Money({ currency }: { currency: Currency }) {
  const color = useGlobalStore((state) => state.colors.text);
  return (
    <View style={styles.line}>
      <CurrencyIcon picture={CurrencyImageMap[currency]} />
      <Text style={[styles.name, { color }]}>{CurrencyText[currency]}</Text>
    </View>
  );
}

/**
 * `flex: 1` gives both ends the same width, which keeps the arrow in the middle. The minimum
 * height of a line equals the line height of a name, so captions with the smaller tag don't differ
 * in height from those without. Long names shrink within the width of their end.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingBottom: 16,
    marginBottom: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  end: { flex: 1, alignItems: 'center', gap: 8 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 22, maxWidth: '100%' },
  name: { flexShrink: 1, fontSize: 16, lineHeight: 22 },
  tag: { paddingHorizontal: 4, borderRadius: 2, fontSize: 12, lineHeight: 18, color: '#fff' },
});
