/*
 * Shows the contract terms of the trade account held in the account store, as one card of rows and
 * a second card with the contract's dates. `ContractManagement` builds the rows of the first card
 * anew on each render: single amounts are picked with `valueIn` in the account's own currency,
 * while the interest figures go through `byCurrency`, which gives a row to each supported currency
 * that has an entry. Missing texts and dates appear as "--".
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { FieldsCard, type FieldsCardItem } from '@/components/FieldsCard';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { globalFont } from '@/components/styles';
import type { AmountByCurrency } from '@/services/http/api/records';
import { useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { useGlobalStore } from '@/stores/global';
import { formatAmount, readDecimal } from '@/utils/number';
import { NotedLabel } from '../../components/NotedLabel';
import { valueIn } from '../../TradeAccount/Card/fundFigures';
import { byCurrency, type CurrencyAmount } from './byCurrency';

/** The terms of the selected trade account's contract, with the interest on its financing. */
export function ContractManagement() {
  const colors = useGlobalStore((state) => state.colors);
  const account = useAccountStore((state) => state.trsAccountDetail);
  // Without fund details the amounts read below are undefined. The sections per currency then keep
  // their headings but have no rows.
  const { accountCurrency: currency, swapFundDetail: funds = {} } = account;
  useUpToDate('accountDetail');

  // Variable leverage hides both the margin and the purchasing power; any other mode, even an
  // undefined one, shows them.
  const hasMargin = account.swapMarginMode !== 'VARIABLE_LEVERAGE';
  const inAccountCurrency = (amounts: AmountByCurrency | undefined) => formatAmount(valueIn(amounts, currency));
  const perCurrency = (amounts: AmountByCurrency | undefined, toText: (amount: CurrencyAmount['amount']) => string) =>
    byCurrency(amounts, account.supportedCurrencies).map((row) => ({
      label: <CurrencyLabel currency={row.currency} />,
      value: toText(row.amount),
    }));

  // The array's order is the order on the screen. An entry with only a label is the heading of the
  // rows spread in after it. Rates arrive as fractions: 0.06 is multiplied by 100 and shown as
  // "6.00 %", and a rate for which `readDecimal` returns nothing becomes "0.00 %".
  const terms: FieldsCardItem[] = [
    ...(hasMargin ? [{ label: '保证金额度', value: inAccountCurrency(funds.marginAmount) }] : []),
    { label: <NotedLabel text="账户币种" note="用于交易账户风控及其他申请额度币种" />, value: currency ?? '--' },
    { label: '账户期限', value: account.accountDurationStr ?? '--' },
    { type: 'custom', content: <View style={[styles.line, { backgroundColor: colors.border }]} /> },
    ...(hasMargin ? [{ label: '授权购买力', value: inAccountCurrency(funds.authorizedBalanceAmount) }] : []),
    {
      label:
        account.interestAccrualType === 'FINANCING' ? (
          '当前计息金额'
        ) : (
          <NotedLabel text="当前计息金额" note="非实时更新，以日终更新后数据为准" />
        ),
    },
    ...perCurrency(funds.interestAccrual, (amount) => formatAmount(amount)),
    { label: '融资利率•年化' },
    ...perCurrency(funds.annualizedRate, (rate) => `${readDecimal(rate)?.times(100).toFixed(2) ?? '0.00'} %`),
    { label: '已扣利息' },
    ...perCurrency(funds.realizedInterestIncome, (amount) => readDecimal(amount)?.dp(2).toFixed(2) ?? '0.00'),
  ];
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader isBack leftComponent="我的合约" />
      <ScrollView contentContainerStyle={styles.cards}>
        <View style={[styles.account, { backgroundColor: colors.background }]}>
          <Text style={[styles.name, { color: colors.text }]}>{account.label || account.partyName}</Text>
        </View>
        <FieldsCard list={terms} />
        <FieldsCard
          list={[
            { label: '首次签约日期', value: account.initialContractDate ?? '--' },
            { label: '合约结束日期', value: account.expireContractDate ?? '--' },
          ]}
        />
      </ScrollView>
    </View>
  );
}

/**
 * A component of its own, because a hook can't be called in the callback that maps the amounts to
 * rows.
 */
function CurrencyLabel({ currency }: { currency: string }) {
  const color = useQuietColor();
  return <Text style={[styles.currency, { color }]}>{currency}</Text>;
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  cards: { gap: 12, padding: 12 },
  account: { padding: 16, borderRadius: 8 },
  name: { ...globalFont.numberRegular, fontSize: 16, lineHeight: 22 },
  line: { height: StyleSheet.hairlineWidth, marginVertical: 8 },
  currency: { ...globalFont.numberRegular, paddingLeft: 16 },
});
