/*
 * Lists the cash of the selected trade account, with one block for each member of `Currency`. The
 * fund record comes from the account store; for each block `show` picks the amount in that
 * currency with `valueIn` and turns it into formatted text, or into stars while the swap amounts
 * are hidden. The component takes no props, so it can be opened as the content of another screen
 * and still follows the store.
 */
import { StyleSheet, Text, View } from 'react-native';
import { CurrencyIcon } from '@/components/CurrencyIcon';
import { globalFont } from '@/components/styles';
import { Currency, CurrencyLongImageMap, CurrencyText } from '@/config/currencies';
import { useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { useGlobalStore } from '@/stores/global';
import { formatAmount, numberToStars } from '@/utils/number';
import { DataItem } from '../../components/DataItem';
import { type FundValue, valueIn } from './fundFigures';

/** The cash of the selected trade account in each currency. */
export function CashDetail() {
  const colors = useGlobalStore((state) => state.colors);
  const { partyName, swapFundDetail = {} } = useAccountStore((state) => state.trsAccountDetail);
  // Turns false when another account is selected, whose amounts aren't unlocked.
  const isVisible = useAccountStore((state) => state.swapEyeVisible);
  // The result is ignored: there is no spinner or error message here, the blocks show whatever the
  // store holds.
  useUpToDate('accountDetail');
  const show = (amount: FundValue, currency: Currency) => {
    // With { CNY: 5, USD: 7 } the USD block gets 7. A plain amount has no currency to pick by and
    // passes through unchanged.
    const value = valueIn(amount, currency);
    // Stars replace the amount whatever its value is, so a hidden zero looks the same as a hidden
    // fortune.
    return isVisible ? formatAmount(value === '' ? 0 : value) : numberToStars();
  };
  return (
    <View style={[styles.page, { backgroundColor: colors.background }]}>
      <View style={styles.heading}>
        <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          交易账户资金明细
        </Text>
        {partyName && (
          <Text style={[styles.account, { backgroundColor: colors.primary100, color: colors.textLink }]}>
            {partyName}
          </Text>
        )}
      </View>
      {Object.values(Currency).map((currency, index) => (
        <View key={currency} style={[styles.block, index > 0 && styles.line, { borderColor: colors.border }]}>
          <View style={styles.currency}>
            <CurrencyIcon picture={CurrencyLongImageMap[currency]} />
            <Text style={[styles.name, { color: colors.text }]}>{CurrencyText[currency]}</Text>
          </View>
          <View style={styles.amounts}>
            <DataItem label="现金余额" value={show(swapFundDetail.cashBalance, currency)} style={styles.half} />
            <DataItem label="冻结资金" value={show(swapFundDetail.frozenFund, currency)} style={styles.half} />
          </View>
        </View>
      ))}
    </View>
  );
}

/**
 * Only `line` gives a border its width, so the border colour set on each block has no effect on
 * the first one.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1, padding: 16 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 4 },
  title: { fontSize: 16, lineHeight: 24, fontWeight: '500' },
  account: {
    ...globalFont.numberRegular,
    flexShrink: 1,
    overflow: 'hidden',
    paddingHorizontal: 6,
    borderRadius: 3,
    fontSize: 12,
    lineHeight: 20,
  },
  block: { gap: 12, paddingVertical: 16 },
  line: { borderTopWidth: StyleSheet.hairlineWidth },
  currency: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { fontSize: 14, lineHeight: 20 },
  amounts: { flexDirection: 'row' },
  half: { flex: 1 },
});
