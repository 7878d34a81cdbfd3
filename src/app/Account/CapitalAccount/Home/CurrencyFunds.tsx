/*
 * Shows the funds of one capital account as a card, and provides the order in which a list of such
 * accounts is to appear. The card takes its visibility from the caller and masks its three amounts
 * together. The name and the picture are looked up by the account's currency, with the plain code
 * and an emoji as substitutes.
 */
import { StyleSheet, Text, View } from 'react-native';
import { CurrencyIcon } from '@/components/CurrencyIcon';
import { FittedText } from '@/components/FittedText';
import { globalFont } from '@/components/styles';
import { Currency, CurrencyEnum, CurrencyLongImageMap } from '@/config/currencies';
import type { CapitalAccountRecord } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { type DecimalValue, formatAmount } from '@/utils/number';
import { DataItem } from '../../components/DataItem';

/**
 * The order in which `Currency` declares its values is the order on the screen, so rearranging
 * them there moves the cards. An unknown currency has the index -1: against the first known one
 * the comparison gives -1 - 0 = -1, which puts it in front. The sort below works on a copy,
 * because `sort` would otherwise rearrange the caller's array in place.
 */
const ORDER = Object.values(Currency);

/** Sorts by the order of `Currency`; a currency that the app doesn't know comes first. */
export const sortedByCurrency = (accounts: readonly CapitalAccountRecord[]): CapitalAccountRecord[] =>
  [...accounts].sort((one, other) => ORDER.indexOf(one.currency) - ORDER.indexOf(other.currency));

/**
 * The caller decides on visibility, so several cards can follow a single eye.
 */
interface CurrencyFundsProps {
  account: CapitalAccountRecord;
  isVisible: boolean;
  /** For a currency without a picture. */
  flagEmoji?: string;
}

/** The funds of one capital account. */
export function CurrencyFunds({ account, isVisible, flagEmoji }: CurrencyFundsProps) {
  const colors = useGlobalStore((state) => state.colors);
  const { currency, asset, balance, frozenFund } = account;
  // Undefined for a currency without an entry; that lets `flagEmoji` appear, if there is one.
  const picture = CurrencyLongImageMap[currency];
  // The number of stars is fixed, so a hidden amount doesn't give away its length.
  const shown = (amount: DecimalValue) => (isVisible ? formatAmount(amount) : '******');
  return (
    <View testID={`capital.${currency}`} style={[styles.card, { backgroundColor: colors.background }]}>
      <View style={styles.title}>
        {flagEmoji && !picture && <Text style={[styles.emoji, { color: colors.text }]}>{flagEmoji}</Text>}
        <CurrencyIcon picture={picture} />
        <Text style={[styles.name, { color: colors.text }]}>{CurrencyEnum[currency] ?? currency}</Text>
      </View>
      <FittedText style={[styles.total, { color: colors.text }]}>{shown(asset)}</FittedText>
      <View style={styles.details}>
        <DataItem label="现金金额" value={shown(balance)} autoFontSize={false} style={styles.detail} />
        <DataItem label="冻结资金" value={shown(frozenFund)} autoFontSize={false} style={styles.detail} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { padding: 16, borderRadius: 8 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  emoji: { width: 30, fontSize: 20, lineHeight: 24, textAlign: 'center' },
  name: { fontSize: 14, fontWeight: '700' },
  total: { ...globalFont.numberMedium, marginVertical: 12, fontSize: 20, lineHeight: 28 },
  details: { flexDirection: 'row' },
  detail: { width: '50%' },
});
