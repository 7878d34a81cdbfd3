/*
 * Shows the exchange form of one trade account, with its current funds and the funds expected
 * afterwards. The accounts come from the route, while later balances and the available funds come
 * from the account store. useExchange holds the form and turns these into the limit, the rate and
 * the estimate. The limit is taken from the account balances but the two fund cards from the
 * available funds, so their figures can differ.
 */
import { useNavigation } from '@react-navigation/native';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { CurrencyIcon } from '@/components/CurrencyIcon';
import { CustomHeader } from '@/components/CustomHeader';
import { FormCard } from '@/components/FormCard';
import { FormRow } from '@/components/FormRow';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { ScrollForm } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { Link } from '@/components/Link';
import { EARLIER_UNDER_WAY } from '@/components/requests/underWay';
import { SelectModal } from '@/components/SelectModal';
import { StandStill } from '@/components/StandStill';
import { CURRENCY_OPTIONS, Currency, CurrencyImageMap, CurrencyText } from '@/config/currencies';
import { useRoute } from '@/navigation/useRoute';
import { useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { useGlobalStore } from '@/stores/global';
import { isSameId } from '@/utils/id';
import { formatAmount, formatMoney } from '@/utils/number';
import { PaymentAmountInput } from '../payment/PaymentAmountInput';
import { Note, Rate, SwapButton } from './fields';
import { rateText, useExchange } from './useExchange';

const CURRENCIES = Object.values(Currency);

/** Exchanges one currency for another, within the selected trade account. */
export function TrsExchangeScreen() {
  const navigation = useNavigation();
  // Without accounts the party id is empty, which hides the link to the records and makes the hook
  // report the accounts as unknown once nothing typed is wrong.
  const { accountList = [] } = useRoute<'TrsExchangeScreen'>().params;
  const { swapFundDetail, capitalAccounts = [] } = useAccountStore((state) => state.trsAccountDetail);
  // Undefined until the store has the fund details, which the cards below tell apart from a
  // currency that is absent from them.
  const funds = swapFundDetail?.available;
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // Neither toRate nor sendingText is passed, so the published rate keeps all its decimals and no
  // loading toast appears while the exchange is sent.
  const exchange = useExchange({
    accounts: accountList,
    balanceIn: (currency) => {
      const opened = accountList.find((account) => account.currency === currency);
      // The route's account gives the id to look for in the store. If the route has no account in
      // this currency, whatever is found here is ignored by the next line.
      const latest = capitalAccounts.find(({ accountId }) => isSameId(accountId, opened?.accountId));
      // The store wins over the route: 2000 from the route and 1500 in the store give 1500. A
      // currency without an account or a balance counts as 0, not as unknown.
      return (opened && (latest ?? opened).balance) || 0;
    },
    source: useUpToDate('accountDetail'),
  });
  const { form, payment, partyId, rate, received, exchangeable } = exchange;
  const { from, to, amount } = form.values;
  // A forecast needs all three. With an amount but no rate, the sold balance would fall while the
  // bought one stood still, because the estimate is then 0.
  const isEstimated = funds !== undefined && amount !== '' && rate !== undefined;

  // EARLIER_UNDER_WAY is spread after title and loading, so it can replace those, but before
  // onPress and style, which stay as written. While the funds are unknown the current card lists
  // all currencies, later only those the funds contain. In the forecast a currency absent from the
  // funds starts at 0.
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader
        isBack
        leftComponent="货币兑换"
        rightComponent={
          partyId !== '' && (
            <Link name="ExchangeLogScreen" params={{ partyId }} navigation={navigation}>
              <Text style={{ color: colors.text }}>记录</Text>
            </Link>
          )
        }
      />
      <ScrollForm style={styles.page} contentContainerStyle={styles.cards}>
        <FormCard title="兑换方向">
          <StandStill when={payment.pending}>
            <View style={styles.direction}>
              <CurrencySelect value={from} onChange={exchange.chooseSold} />
              <SwapButton onPress={exchange.swap} />
              <CurrencySelect value={to} onChange={exchange.chooseBought} />
            </View>
            <Text style={{ color: quietColor }}>{`可兑换金额：${formatMoney(exchangeable, from, 'truncate')}`}</Text>
            <FormRow
              label={
                <View style={styles.currency}>
                  <CurrencyIcon picture={CurrencyImageMap[from]} />
                  <Text style={[styles.name, { color: colors.text }]}>{CurrencyText[from]}</Text>
                </View>
              }
            >
              <PaymentAmountInput
                placeholder="请输入兑换金额"
                value={amount}
                onChange={(typed) => form.change({ amount: typed })}
                all={{ balance: exchangeable, text: '全部兑换', label: '填入全部可兑换金额' }}
              />
            </FormRow>
            <FormRow label="参考汇率">
              <Rate
                text={rate ? rateText(rate) : '暂未公布'}
                isLoading={exchange.isRateLoading}
                onRefresh={exchange.refreshRate}
              />
            </FormRow>
            <FormRow label="预计兑入" value={`${rate ? formatAmount(received) : '--'} ${to}`} />
            <Note />
          </StandStill>
          <Button
            title="申请兑换"
            loading={payment.pending}
            {...(payment.isEarlierUnderWay && EARLIER_UNDER_WAY)}
            onPress={exchange.submit}
            style={styles.button}
          />
        </FormCard>
        <FormCard title="当前资金">
          {CURRENCIES.filter((currency) => !funds || currency in funds).map((currency) => (
            <FormRow key={currency} label={currency} value={formatAmount(funds?.[currency])} />
          ))}
        </FormCard>
        <FormCard title="兑换后资金">
          {CURRENCIES.map((currency) => (
            <FormRow
              key={currency}
              label={currency}
              value={isEstimated ? formatAmount(exchange.balanceAfter(currency, funds[currency] ?? 0)) : '--'}
            />
          ))}
        </FormCard>
      </ScrollForm>
    </View>
  );
}

interface CurrencySelectProps {
  value: Currency;
  onChange: (currency: Currency) => void;
}

/**
 * Keeps no choice of its own: the picked currency goes to the hook and comes back as the value. On
 * the sold side the hook also empties the amount, which was meant in the previous currency; on the
 * bought side the amount stays.
 */
const CurrencySelect = ({ value, onChange }: CurrencySelectProps) => (
  <View style={styles.select}>
    <CurrencyIcon picture={CurrencyImageMap[value]} />
    <View>
      <SelectModal option={CURRENCY_OPTIONS} value={value} onChange={onChange} />
    </View>
  </View>
);

/**
 * Both selects have flex 1, so they share the remaining width equally and the swap button stays in
 * the middle.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  cards: { gap: 12, padding: 12 },
  direction: { flexDirection: 'row', alignItems: 'center', paddingBottom: 16 },
  select: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
  currency: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { fontSize: 16, lineHeight: 22 },
  button: { marginTop: 16 },
});
