/*
 * Withdraws money from the trade account whose page was open, to the capital account in the same
 * currency. Account, business and currency form one source, from which both the limit of the
 * amount and the shown withdrawable funds are calculated, so they agree. For accounts with their
 * own margin, the customer also chooses whether the money comes from margin or profits. Submission
 * goes through the shared payment steps, which get the account figures and the capital account ids
 * as the data to rely on.
 */
import { useNavigation } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { FormCard } from '@/components/FormCard';
import { FormRow } from '@/components/FormRow';
import { useForm } from '@/components/hooks/useForm';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { SelectModal } from '@/components/SelectModal';
import { type Currency, CurrencyText, capitalAccountName } from '@/config/currencies';
import { goToDrawCapitalLogScreen } from '@/navigation/goTo';
import { useRoute } from '@/navigation/useRoute';
import { transferFromTradeAccountApi } from '@/services/http/api/capital';
import type { Amount } from '@/services/http/api/records';
import { useUpToDate } from '@/stores/account/hooks';
import { useGlobalStore } from '@/stores/global';
import { formatMoney, isPositive } from '@/utils/number';
import { NotedLabel } from '../../components/NotedLabel';
import { settlementObstacle } from '../../components/obstacles';
import { usePageAccount } from '../../components/usePageAccount';
import { CurrencyList } from '../CurrencyList';
import { AccountTransferDisplay } from '../payment/AccountTransferDisplay';
import { amountMistake } from '../payment/amounts';
import { CurrencyPicker } from '../payment/CurrencyPicker';
import { PaymentAmountInput } from '../payment/PaymentAmountInput';
import { PaymentPage } from '../payment/PaymentPage';
import { RetryLink } from '../payment/RetryLink';
import { usePayment } from '../payment/usePayment';
import { currenciesOf, currencyFor, hasOwnMargin } from '../tradeAccountRules';
import { useCapitalAccounts } from '../useCapitalAccounts';
import { drawableCash, drawableFrom, maximumOf, type Nature, transferOutBody } from './transfer';

const ID = 'trade.drawcapital';
/**
 * Serves both the picker and the split amounts below, so the two keep the same names and order.
 */
const NATURES: { label: string; value: Nature }[] = [
  { label: '保证金', value: 'MARGIN_ACCOUNT' },
  { label: '盈亏', value: 'SETTLEMENT_ACCOUNT' },
];

/** Transfers money from a trade account back to a capital account. */
export function DrawCapital() {
  const navigation = useNavigation();
  // A route without a module type means SWAP, as for transfers in.
  const { moduleType: business = 'SWAP' } = useRoute<'DrawCapital'>().params;
  const account = usePageAccount();
  const { partyId = '', partyCode = '', partyName = '--', accountDisplayName } = account;
  const capital = useCapitalAccounts();
  // The account's own figures, which decide the limit. Their reload is offered when no limit can
  // be calculated.
  const figures = useUpToDate('accountDetail');

  // The nature starts as margin and keeps that value when its picker is hidden. The limit and the
  // request body receive it together with the account and business, also for accounts without
  // their own margin.
  const form = useForm({
    currency: undefined as Currency | undefined,
    nature: 'MARGIN_ACCOUNT' as Nature,
    amount: '' as Amount,
  });
  const { nature, amount } = form.values;
  // Falls back in steps: the choice if offered, the account's currency if offered, the first
  // offered one, then CNY when nothing is offered. The rest of the screen can therefore count on a
  // currency.
  const currency = currencyFor(account, business, form.values.currency) ?? 'CNY';
  // May be missing while the capital accounts load or if none has this currency. The page then
  // gets the capital data to show its state; otherwise it gets none, since the balance doesn't
  // matter for a withdrawal.
  const receiver = capital.accountIn(currency);
  const source = { account, business, currency };
  // Depends on the nature, so switching between margin and profits can turn an accepted amount
  // into a mistake without any typing.
  const maximum = maximumOf(source, nature);
  const { firstMistake, mistakeIn } = form.check({
    amount: amountMistake(amount, {
      missing: '提取金额不能为空',
      maximum,
      tooMuch: '提取金额不能大于可提取金额',
      zero: '提取金额不能为0',
    }),
  });
  // The key contains the account code, which keeps payments of different accounts apart. An
  // undefined maximum means the limit is unknown, which differs from a limit of 0.
  const payment = usePayment(`transferOut ${partyCode}`, {
    mistake: firstMistake ?? capital.mistakeIn(currency),
    typedMistake: firstMistake,
    figures: [capital.idsIn(currency), figures],
    isLimitKnown: maximum !== undefined,
  });

  // Shared by the header link and the result page, so both open the log for this account and
  // currency.
  const records = { partyId, currency, accountDisplayName, partyName, moduleType: business };
  const submit = () => {
    // Built at the press from the values on screen, so a change of the form during the password
    // step doesn't alter the request. The empty receiver id stands for a missing capital account,
    // which is left to the checks before sending.
    const body = transferOutBody({ ...source, amount, nature, receiverId: receiver?.partyId ?? '' });
    payment.submit({
      // Checked for the trade account that pays, by its party id.
      findObstacle: () => settlementObstacle(partyId),
      password: { account: { partyCode, partyName }, title: '提取资金', desc: '请输入该交易户交易密码' },
      // The trade account's code goes along with the proof from the password step, which exists
      // only by then.
      send: (proof) => transferFromTradeAccountApi(body, { account: partyCode, ...proof }),
      // A withdrawal can be accepted while its financing change fails; that error is shown as a
      // notice.
      noticeIn: ({ financingQuotaError }) => financingQuotaError,
      result: {
        title: '交易账户提现申请已提交',
        contentList: [
          { title: '提现账户', value: `交易账户(${partyName})` },
          { title: '到账账户', value: capitalAccountName(currency) },
          { title: '提现金额', value: formatMoney(amount, currency, 'truncate') },
        ],
        linkText: '交易账户提现记录',
        linkName: 'DrawCapitalLogScreen',
        linkParams: records,
      },
    });
  };

  return (
    <PaymentPage
      testID={ID}
      title="提取资金"
      recordsLabel="查看交易账户提现记录"
      onOpenRecords={() => goToDrawCapitalLogScreen(navigation, records)}
      payment={payment}
      capital={receiver ? undefined : capital}
      buttonTitle="申请提取"
      buttonLabel="申请交易账户提取"
      isButtonLasting
      disabled={!isPositive(amount) || Boolean(mistakeIn('amount'))}
      onSubmit={submit}
    >
      <FormCard>
        <AccountTransferDisplay currency={currency} direction="trade-to-capital" moduleType={business} />
        <FormRow label="交易账户" value={partyName} />
        <FormRow label="到账账户">
          <CurrencyPicker
            value={currency}
            onChange={(chosen) => form.change({ currency: chosen })}
            currencies={currenciesOf(account, business)}
            labelOf={(one) => CurrencyText[one]}
          />
        </FormRow>
        {hasOwnMargin(account, business) && (
          <FormRow label="提取资金性质">
            <SelectModal
              direction="row-reverse"
              textSize={16}
              option={NATURES}
              value={nature}
              onChange={(chosen) => form.change({ nature: chosen })}
            />
          </FormRow>
        )}
        <FormRow label="提取金额" mistake={mistakeIn('amount')}>
          <PaymentAmountInput
            testID={`${ID}.input.amount`}
            accessibilityLabel="请输入提取金额"
            placeholder="请输入金额"
            value={amount}
            onChange={(typed) => form.change({ amount: typed })}
            currency={currency}
            all={{ balance: maximum, label: '填入全部可提取金额', testID: `${ID}.link.all` }}
          />
        </FormRow>
        {maximum === undefined && figures.state !== 'loading' ? (
          <FormRow label="可提金额">
            <RetryLink onRetry={figures.reload} />
          </FormRow>
        ) : (
          <DrawableFunds {...source} />
        )}
      </FormCard>
    </PaymentPage>
  );
}

const CASH_NOTE =
  '现金可提=账户现金余额-浮亏-保证金占用*提取线，若其他币种存在资金不足，则会按参考汇率扣减当前币种可提金额';

/** The amounts that can be withdrawn in the chosen currency. */
function DrawableFunds(source: Parameters<typeof drawableCash>[0]) {
  // Takes the same source as the limit, so the amounts follow the chosen currency at once.
  const { account, business, currency } = source;
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // Cuts surplus decimals instead of rounding, so the text never promises more than can be
  // withdrawn: with two decimals, 10.999 shows as 10.99.
  const shown = (amount?: Amount) => formatMoney(amount, currency, 'truncate');
  const hasMargin = hasOwnMargin(account, business);
  // Both parts are listed whichever nature is chosen, so the customer can compare them before
  // switching. Accounts without their own margin get the cash line alone.
  const parts = hasMargin
    ? NATURES.map(({ label, value }) => ({
        currency,
        label: `${label}可提：`,
        content: shown(drawableFrom(value, source)),
      }))
    : [];
  const cash = (
    <NotedLabel
      text="现金可提："
      color={quietColor}
      note={CASH_NOTE}
      testID={`${ID}.button.cashinfo`}
      accessibilityLabel="查看现金可提说明"
    />
  );
  // Separates the cash line from the parts, so it is left out when there are none. It is passed as
  // a child of the cash entry to sit between the two.
  const divider = hasMargin && <View style={[styles.divider, { borderColor: colors.border }]} />;
  return (
    <View style={[styles.funds, { backgroundColor: colors.secondBackground }]}>
      <CurrencyList
        showImg={false}
        list={[{ currency, label: cash, content: shown(drawableCash(source)), children: divider }, ...parts]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  funds: { marginTop: 8, padding: 12, borderRadius: 4 },
  divider: { marginTop: 12, borderBottomWidth: StyleSheet.hairlineWidth },
});
