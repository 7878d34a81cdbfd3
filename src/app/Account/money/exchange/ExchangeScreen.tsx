/*
 * Lays out the exchange form for capital accounts and leaves its rules and submission to
 * useExchange. The accounts and balances from useCapitalAccounts go two ways: into the hook, which
 * derives the limit and the amount received, and into the page frame and the fund lists. What the
 * customer types or picks goes back through the hook's functions, and the next render shows the
 * new result.
 */
import { useNavigation } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { FormCard } from '@/components/FormCard';
import { FormRow } from '@/components/FormRow';
import { Currency, CurrencyText } from '@/config/currencies';
import { goToExchangeLogScreen } from '@/navigation/goTo';
import { formatAmount, formatMoney, isPositive } from '@/utils/number';
import { CurrencyList } from '../CurrencyList';
import { PaymentAmountInput } from '../payment/PaymentAmountInput';
import { PaymentPage } from '../payment/PaymentPage';
import { useCapitalAccounts } from '../useCapitalAccounts';
import { CurrencySide } from './CurrencySide';
import { shownRate } from './exchange';
import { Note, Rate, SwapButton } from './fields';
import { rateText, useExchange } from './useExchange';

const ID = 'capital.exchange';
/**
 * The order here is the order of the rows in both fund cards.
 */
const CURRENCIES = Object.values(Currency);

/** Exchanges one currency for another, between the customer's capital accounts. */
export function ExchangeScreen() {
  const navigation = useNavigation();
  const capital = useCapitalAccounts();
  const { accounts, accountIn, balanceIn } = capital;
  // shownRate cuts the rate to 8 decimals, 0.123456789 to 0.12345678. The hook uses that same
  // number for the text, the estimate and the request, so the rate sent is the rate on the screen.
  // The capital object also serves as the source that keeps the balances up to date.
  const exchange = useExchange({ accounts, balanceIn, source: capital, toRate: shownRate, sendingText: '兑换中...' });
  const { form, mistakeIn, partyId, rate, received, exchangeable, isTooMuch } = exchange;
  const { from, to, amount } = form.values;

  // Names the limit only when there is something to exchange: 3000 typed against a balance of 2000
  // gives the message, against 0 it gives none, though the button is disabled in both cases. The
  // form's own mistake about the amount takes precedence below.
  const shortage =
    isTooMuch && isPositive(exchangeable)
      ? `可兑资金不足，可兑换资金：${formatMoney(exchangeable, from, 'truncate')}`
      : undefined;
  // A missing rate does not disable the button; the press goes to submit, which deals with it. The
  // first fund card lists only the currencies that have an account, the second lists them all and
  // shows "--" while the estimate is zero, as it is without an amount or a rate.
  return (
    <PaymentPage
      testID={ID}
      title="货币兑换"
      recordsLabel="查看货币兑换记录"
      onOpenRecords={partyId ? () => goToExchangeLogScreen(navigation, { partyId }) : undefined}
      payment={exchange.payment}
      capital={capital}
      buttonTitle="申请兑换"
      buttonLabel="提交货币兑换申请"
      disabled={!isPositive(amount) || isTooMuch}
      onSubmit={exchange.submit}
    >
      <FormCard>
        <View style={styles.direction}>
          <CurrencySide label="兑出" testID={`${ID}.selector.out.open`} value={from} onChange={exchange.chooseSold} />
          <SwapButton testID={`${ID}.button.swap`} onPress={exchange.swap} />
          <CurrencySide label="兑入" testID={`${ID}.selector.in.open`} value={to} onChange={exchange.chooseBought} />
        </View>
        <FormRow label="兑换金额" mistake={mistakeIn('amount') ?? shortage}>
          <PaymentAmountInput
            testID={`${ID}.input.amount`}
            accessibilityLabel="请输入兑换金额"
            placeholder="请输入金额"
            value={amount}
            onChange={(typed) => form.change({ amount: typed })}
            currency={from}
            all={{ balance: exchangeable, label: '填入全部可兑换金额', testID: `${ID}.link.all` }}
          />
        </FormRow>
        <FormRow label="参考汇率">
          <Rate
            testID={`${ID}.rate`}
            refreshTestID={`${ID}.link.refreshrate`}
            text={rate ? `1${CurrencyText[from]}=${rateText(rate)}${CurrencyText[to]}` : '暂未公布'}
            isLoading={exchange.isRateLoading}
            onRefresh={exchange.refreshRate}
          />
        </FormRow>
        <FormRow label="预计兑入" value={`${rate ? formatAmount(received) : '--'} ${to}`} />
        <Note />
      </FormCard>
      <FormCard title="可兑换资金">
        <CurrencyList
          list={CURRENCIES.filter((currency) => accountIn(currency)).map((currency) => ({
            currency,
            label: CurrencyText[currency],
            content: formatMoney(balanceIn(currency), currency, 'truncate'),
          }))}
        />
      </FormCard>
      <FormCard title="兑换后资金">
        <CurrencyList
          list={CURRENCIES.map((currency) => ({
            currency,
            label: CurrencyText[currency],
            content: received.isZero()
              ? '--'
              : formatMoney(exchange.balanceAfter(currency, balanceIn(currency)), currency, 'truncate'),
          }))}
        />
      </FormCard>
    </PaymentPage>
  );
}

const styles = StyleSheet.create({ direction: { flexDirection: 'row', alignItems: 'center', paddingBottom: 16 } });
