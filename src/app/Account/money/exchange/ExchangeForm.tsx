/*
 * Lets the customer exchange an amount between two currencies, with a reference rate, an estimate
 * of the proceeds and the balances before and after. The form's `from`, `to` and `amount` drive
 * everything: they select the rate, and together with it form `exchange`, from which the estimate,
 * the later balances and the request are made. Nothing derived is stored, so the figures on the
 * page can't disagree with the input. A press goes through `submit`, which enforces the pause,
 * looks for a mistake and hands the request to `usePayment`.
 */
import { useNavigation } from '@react-navigation/native';
import { useRef } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { FormCard } from '@/components/FormCard';
import { FormRow } from '@/components/FormRow';
import { useForm } from '@/components/hooks/useForm';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { Link } from '@/components/Link';
import { Loading } from '@/components/Loading';
import { globalFont } from '@/components/styles';
import { Toast } from '@/components/Toast';
import { Currency, CurrencyText } from '@/config/currencies';
import { goToExchangeLogScreen } from '@/navigation/goTo';
import { addCapitalTransferApi } from '@/services/http/api/capital';
import type { Amount } from '@/services/http/api/records';
import { useGlobalStore } from '@/stores/global';
import { chinaNow } from '@/utils/chinaTime';
import { monotonicNow } from '@/utils/monotonicTime';
import { type DecimalValue, formatAmount, formatMoney, isPositive, readDecimal } from '@/utils/number';
import { CurrencyList } from '../CurrencyList';
import { amountMistake } from '../payment/amounts';
import { PaymentAmountInput } from '../payment/PaymentAmountInput';
import { PaymentPage } from '../payment/PaymentPage';
import { usePayment } from '../payment/usePayment';
import type { CapitalAccounts } from '../useCapitalAccounts';
import { useExchangeRate } from '../useExchangeRate';
import { CurrencySide } from './CurrencySide';
import { balanceAfter, type ExchangeAccount, estimate, exchangeBody, shownRate } from './exchange';

const ID = 'capital.exchange';
/** The minimum time between two submissions, to prevent duplicates. */
const PAUSE_MS = 1500;

interface ExchangeFormProps {
  /** The accounts to exchange between, one per currency. */
  accounts: readonly ExchangeAccount[];
  /** Set it when `accounts` are the capital accounts. */
  capital?: CapitalAccounts;
  /** The title of the card with the balances. */
  fundsTitle: string;
  /** The balances, if they differ from the exchangeable amounts in `accounts`. */
  funds?: Partial<Record<Currency, DecimalValue>>;
}

/** Exchanges one currency of an account for another. Shows the reference rate. */
export function ExchangeForm({ accounts, capital, fundsTitle, funds }: ExchangeFormProps) {
  const navigation = useNavigation();
  const payment = usePayment();
  // Minus infinity lets the first press through, since the time passed is then infinite. It is a
  // ref so that a second press sees the new value even before the next render.
  const lastPress = useRef(Number.NEGATIVE_INFINITY);
  // Changing or swapping `from` also empties `amount`, because the amount is in that currency and
  // limited by its balance. Changing `to` keeps it.
  const form = useForm({ from: 'HKD' as Currency, to: 'USD' as Currency, amount: '' as Amount });
  const { from, to, amount } = form.values;
  const conversion = useExchangeRate({ affectedModule: 'CURRENCY_EXCHANGE', from, to });
  const rate = shownRate(conversion.rate);
  const exchange = { from, to, amount, rate };
  const received = estimate(exchange);

  // Empty without accounts; the page then offers no records button.
  const partyId = accounts[0]?.partyId ?? '';
  // What the cards show. The limit for the amount comes from `accounts` even when `funds` is
  // given, so a customer may see more money here than can be exchanged.
  const balances = funds ?? Object.fromEntries(accounts.map(({ currency, balance }) => [currency, balance]));
  const exchangeable = accounts.find(({ currency }) => currency === from)?.balance || 0;
  // The whole balance may be exchanged: with 100 available, 100 passes and 100.01 is too much. An
  // unreadable balance counts as 0, and an unreadable amount is not too much, as `amountMistake`
  // judges it.
  const isTooMuch = readDecimal(amount)?.gt(readDecimal(exchangeable) ?? 0) ?? false;
  // Equal currencies are recorded as a mistake of `to`. No row shows it; it reaches the customer
  // through `firstMistake` on submission.
  const { firstMistake, mistakeIn } = form.check({
    amount: amountMistake(amount, { missing: '兑换金额不能为空', zero: '兑换金额不能小于或等于0' }),
    to: from === to ? '兑出和兑入币种不能相同' : undefined,
  });

  // The first hit counts: the form's mistakes, then the excess, then the missing rate. The button
  // isn't disabled without a rate, so this check is what keeps an exchange without one from being
  // sent.
  const findMistake = () => {
    if (firstMistake) return firstMistake;
    if (isTooMuch) return '兑换金额超过可兑换金额';
    return rate ? undefined : '参考汇率暂未公布';
  };

  // The pause counts from the last accepted press: after one at 10000 ms, a press at 11499 is
  // refused and one at 11500 passes. A refused press doesn't extend it. An accepted press starts
  // it even if a mistake is then found.
  const submit = () => {
    const now = monotonicNow();
    if (now - lastPress.current < PAUSE_MS) return void Toast.show('请勿频繁点击');
    lastPress.current = now;
    return payment.submit({
      mistake: findMistake(),
      // `exchange` is the one on the page at the press, including its rate, while the date is read
      // when the request is made.
      send: (proof) => addCapitalTransferApi(exchangeBody(exchange, { accounts, today: chinaNow().date }), proof),
      result: {
        title: '货币兑换申请已提交',
        contentList: [
          { title: '兑换方向', value: `${CurrencyText[from]} —> ${CurrencyText[to]}` },
          { title: '兑出金额', value: formatMoney(amount, from) },
          { title: '参考汇率', value: allDecimals(rate) },
          { title: '预计兑入', value: formatMoney(received, to) },
        ],
        linkText: '货币兑换记录',
        linkName: 'ExchangeLogScreen',
        linkParams: { partyId },
      },
    });
  };

  // With a balance of zero there is no message, though the button stays disabled through
  // `isTooMuch`. The balance is truncated, not rounded, so the message never promises more than
  // there is: with two decimals, 100.996 reads 100.99.
  const shortage =
    isTooMuch && !readDecimal(exchangeable)?.isZero()
      ? `可兑资金不足，可兑换资金：${formatMoney(exchangeable, from, 'truncate')}`
      : undefined;
  return (
    <PaymentPage
      testID={ID}
      title="货币兑换"
      recordsLabel="查看货币兑换记录"
      onOpenRecords={partyId ? () => goToExchangeLogScreen(navigation, { partyId }) : undefined}
      payment={payment}
      capital={capital}
      buttonTitle="申请兑换"
      buttonLabel="提交货币兑换申请"
      disabled={!isPositive(amount) || isTooMuch}
      onSubmit={submit}
    >
      <FormCard>
        <View style={styles.direction}>
          <CurrencySide
            label="兑出"
            testID={`${ID}.selector.out.open`}
            value={from}
            onChange={(currency) => form.preset({ from: currency, amount: '' })}
          />
          <SwapButton onPress={() => form.preset({ from: to, to: from, amount: '' })} />
          <CurrencySide
            label="兑入"
            testID={`${ID}.selector.in.open`}
            value={to}
            onChange={(currency) => form.change({ to: currency })}
          />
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
            text={rate ? `1${CurrencyText[from]}=${allDecimals(rate)}${CurrencyText[to]}` : '暂未公布'}
            isLoading={conversion.isLoading}
            onRefresh={conversion.refresh}
          />
        </FormRow>
        <FormRow label="预计兑入" value={`${rate ? formatAmount(received) : '--'} ${to}`} />
        <Note text="到账金额以实际换汇结果为准" />
      </FormCard>
      <FormCard title={fundsTitle}>
        <CurrencyList
          list={CURRENCIES.filter((currency) => currency in balances).map((currency) => ({
            currency,
            label: CurrencyText[currency],
            content: formatMoney(balances[currency] ?? 0, currency, 'truncate'),
          }))}
        />
      </FormCard>
      <FormCard title="兑换后资金">
        <CurrencyList
          list={CURRENCIES.map((currency) => {
            // Starts from the displayed balances, not the exchangeable ones; a currency without a
            // balance is passed as `undefined`. The result is replaced by '--' while the estimate
            // is zero or there are no accounts.
            const after = balanceAfter(exchange, { currency, balance: balances[currency] });
            return {
              currency,
              label: CurrencyText[currency],
              content: received.isZero() || accounts.length === 0 ? '--' : formatMoney(after, currency, 'truncate'),
            };
          })}
        />
      </FormCard>
    </PaymentPage>
  );
}

/**
 * Fixes the order of both balance lists. The first list leaves out currencies without a balance,
 * the second shows them all.
 */
const CURRENCIES = Object.values(Currency);

/**
 * Without an argument, `toFixed` keeps every decimal and avoids exponents: 0.00000012 stays as it
 * is instead of becoming 1.2e-7. A missing rate gives '--'.
 */
const allDecimals = (rate?: number) => readDecimal(rate)?.toFixed() ?? '--';

/**
 * Exchanges the two sides in one change of the form, so there is no moment at which both have the
 * same currency.
 */
function SwapButton({ onPress }: { onPress: () => void }) {
  const color = useGlobalStore((state) => state.colors.textLink);
  return (
    <Pressable
      testID={`${ID}.button.swap`}
      accessibilityRole="button"
      accessibilityLabel="交换兑出与兑入币种"
      hitSlop={12}
      onPress={onPress}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <Icon name="swap" size={24} color={color} />
    </Pressable>
  );
}

/**
 * While a rate is loading, the spinner takes the place of the refresh link, so a second refresh
 * can't be started from here. The text stays visible meanwhile.
 */
function Rate({ text, isLoading, onRefresh }: { text: string; isLoading: boolean; onRefresh: () => void }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={styles.rate}>
      <FittedText testID={`${ID}.rate`} style={[styles.rateText, { color: colors.text }]}>
        {text}
      </FittedText>
      {isLoading ? (
        <Loading />
      ) : (
        <Link testID={`${ID}.link.refreshrate`} accessibilityLabel="刷新参考汇率" handlePress={onRefresh}>
          刷新
        </Link>
      )}
    </View>
  );
}

function Note({ text }: { text: string }) {
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  const color = useQuietColor();
  return <Text style={[styles.note, { backgroundColor, color }]}>{text}</Text>;
}

/**
 * `note` needs `overflow: 'hidden'` because iOS otherwise doesn't clip a text's background to its
 * rounded corners.
 */
const styles = StyleSheet.create({
  direction: { flexDirection: 'row', alignItems: 'center', paddingBottom: 16 },
  pressed: { opacity: 0.4 },
  rate: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  rateText: { ...globalFont.numberRegular, flex: 1, fontSize: 16, textAlign: 'right' },
  note: { marginTop: 8, padding: 8, borderRadius: 4, fontSize: 12, textAlign: 'center', overflow: 'hidden' },
});
