/*
 * Shows the withdrawal form and sends the request. The form holds just a currency and an amount;
 * the currency selects the capital account, the choice of cards and the maximum that the server
 * calculates. The mistakes and the load states of these go into `usePayment`, which gets the
 * finished request from `submit` and calls `send` with a proof. The balances listed below the form
 * are for information: the limit for the amount is the server's maximum, not the balance.
 */
import { useNavigation } from '@react-navigation/native';
import { StyleSheet, Text, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { FormCard } from '@/components/FormCard';
import { FormRow } from '@/components/FormRow';
import { useForm } from '@/components/hooks/useForm';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { Link } from '@/components/Link';
import { Loading } from '@/components/Loading';
import { globalFont } from '@/components/styles';
import { Toast } from '@/components/Toast';
import { Currency, CurrencyText, capitalAccountName } from '@/config/currencies';
import { goToAddBankScreen, goToDrawOrSaveCapitalLogScreen } from '@/navigation/goTo';
import { addOutCapitalApi } from '@/services/http/api/capital';
import type { Amount } from '@/services/http/api/records';
import { useGlobalStore } from '@/stores/global';
import { formatMoney, isPositive } from '@/utils/number';
import { NotedLabel } from '../../components/NotedLabel';
import { TipsCard } from '../../components/Tips';
import { CurrencyList } from '../CurrencyList';
import { AccountTransferDisplay } from '../payment/AccountTransferDisplay';
import { amountMistake } from '../payment/amounts';
import { BankCardPicker, useCardChoice } from '../payment/BankCardPicker';
import { withdrawalBody } from '../payment/bankTransfer';
import { CurrencyPicker } from '../payment/CurrencyPicker';
import { PaymentAmountInput } from '../payment/PaymentAmountInput';
import { PaymentPage } from '../payment/PaymentPage';
import { usePayment } from '../payment/usePayment';
import { useCapitalAccounts } from '../useCapitalAccounts';
import { type Drawable, useDrawable } from './useDrawable';

/**
 * Prefix of the test ids on this page. The tests look up the full ids, such as
 * `capital.withdraw.input.amount`, so a change here has to be made there too.
 */
const ID = 'capital.withdraw';
/**
 * The order of these values is the order of the rows in the list of balances.
 */
const CURRENCIES = Object.values(Currency);

/** Withdraws money from a capital account to one of the customer's bank cards. */
export function DrawAccountCapital() {
  const navigation = useNavigation();
  const quietColor = useQuietColor();
  const capital = useCapitalAccounts();
  // Both ids are empty while no account is known. The page then hides the links to the records and
  // to adding a card, and `useDrawable` asks the server nothing, because an empty `partyCode`
  // gives no question.
  const { partyId = '', partyCode = '', balanceIn } = capital;
  const form = useForm({ currency: 'HKD' as Currency, paymentAmount: '' as Amount });
  const { currency, paymentAmount } = form.values;
  const drawable = useDrawable(partyCode, currency);
  const choice = useCardChoice(capital, currency);
  const { card } = choice;
  // The maximum is undefined while it loads and when the server gives no estimate. This check
  // alone can't tell such a case from an amount within the limit, so `isLimitKnown` is passed to
  // the payment separately.
  const { firstMistake, mistakeIn } = form.check({
    paymentAmount: amountMistake(paymentAmount, {
      missing: '提取金额不能为空',
      maximum: drawable.maximum,
      tooMuch: '提取金额不能大于最大可提预估金额',
    }),
  });
  // The order of the reasons matters: first a missing account in this currency, then a missing
  // card, then the amount. `typedMistake` is the amount's alone. Among the figures, `idsIn` counts
  // as loaded as soon as the account is in the store, even if its balance failed to load, because
  // the request needs the account's ids and not its balance.
  const payment = usePayment('withdrawal', {
    mistake: capital.mistakeIn(currency) ?? (card ? firstMistake : '请选择收款银行'),
    typedMistake: firstMistake,
    figures: [capital.idsIn(currency), drawable, choice],
    isLimitKnown: drawable.maximum !== undefined,
  });
  // Empties the amount whenever the page gets the focus, for example on the way back from the
  // records. The chosen currency stays.
  useOnFocus(() => form.preset({ paymentAmount: '' }));

  // Shared by the link at the top of the page and the link on the result page, so that both open
  // the same list of outgoing payments.
  const records = { partyId, paymentDirection: 'OUT' } as const;
  // A currency without an account is refused with the reason, and the current one stays. A real
  // change also empties the amount, since the maximum belongs to one currency: 100 typed for HKD
  // is gone after a switch to USD, but stays if HKD is chosen again.
  const chooseCurrency = (chosen: Currency) => {
    const mistake = capital.mistakeIn(chosen);
    if (mistake) Toast.info(mistake);
    else if (chosen !== currency) form.preset({ currency: chosen, paymentAmount: '' });
  };
  // The body is built at the press, before the password is asked for. What is sent later is
  // therefore what the customer saw then, even if the page has rendered again with newer data. The
  // `?? {}` leaves `accountId` undefined instead of throwing when there is no account.
  const submit = () => {
    const { accountId } = capital.accountIn(currency) ?? {};
    const body = withdrawalBody({ amount: paymentAmount, card, partyId, accountId, currency, partyCode });
    payment.submit({
      password: { account: 'capital', title: '提取资金', capitalName: capitalAccountName(currency) },
      // Only the proof is added at the time of sending; body and result texts come from the same
      // render and so agree with each other.
      send: (proof) => addOutCapitalApi(body, proof),
      result: {
        title: '出金申请已提交',
        contentList: [
          { title: '提取资金', value: formatMoney(paymentAmount, currency) },
          { title: '提取账户', value: capitalAccountName(currency) },
          { title: '收款银行', value: card?.bankName ?? '' },
        ],
        linkText: '提取资金记录',
        linkName: 'DrawOrSaveCapitalLogScreen',
        linkParams: records,
      },
    });
  };

  // The button is disabled only because of the amount. With a missing card or an unknown maximum
  // it can still be pressed, and the payment then gives the reason. The bank name tells an empty
  // list of cards from one that isn't loaded, which shows as '--'.
  return (
    <PaymentPage
      testID={ID}
      title="提取资金"
      recordsLabel="查看提取资金记录"
      onOpenRecords={partyId ? () => goToDrawOrSaveCapitalLogScreen(navigation, records) : undefined}
      payment={payment}
      capital={capital}
      buttonTitle="确认提取"
      buttonLabel="确认提取资金"
      disabled={!isPositive(paymentAmount) || Boolean(mistakeIn('paymentAmount'))}
      onSubmit={submit}
    >
      <FormCard>
        <AccountTransferDisplay
          currency={currency}
          direction="capital-to-bank"
          bankName={card?.bankName ?? (choice.cards?.length === 0 ? '暂无银行卡' : '--')}
        />
        <FormRow label="提取币种">
          <CurrencyPicker value={currency} onChange={chooseCurrency} />
        </FormRow>
        <FormRow label="收款银行" mistake={choice.mistake}>
          <BankCardPicker {...choice} />
        </FormRow>
        <FormRow label="提取金额" mistake={mistakeIn('paymentAmount')}>
          <PaymentAmountInput
            testID={`${ID}.input.amount`}
            placeholder="请输入提取金额"
            value={paymentAmount}
            onChange={(amount) => form.change({ paymentAmount: amount })}
            currency={currency}
            all={{ balance: drawable.maximum, label: '填入全部可提金额', testID: `${ID}.link.all` }}
          />
        </FormRow>
        <MaximumBox drawable={drawable} currency={currency} />
      </FormCard>
      {partyId !== '' && (
        <Link
          testID={`${ID}.link.addbank`}
          accessibilityRole="link"
          accessibilityLabel="添加银行卡"
          handlePress={() => goToAddBankScreen(navigation, { partyId, currency })}
          style={styles.addBank}
        >
          添加银行卡 ›
        </Link>
      )}
      <FormCard
        title={
          <NotedLabel
            text="以下为各币种可提明细"
            color={quietColor}
            note="最大可提预估=提取账户现金可提-负债账户现金可提*折扣率，若其他币种存在资金欠款，则会按照参考汇率扣减当前提取币种实际可提金额"
            testID={`${ID}.button.info`}
            accessibilityLabel="查看最大可提预估说明"
          />
        }
      >
        <CurrencyList
          list={CURRENCIES.map((one) => ({
            currency: one,
            label: `${CurrencyText[one]}可提`,
            content: formatMoney(balanceIn(one), one, 'truncate'),
          }))}
        />
      </FormCard>
      <TipsCard lines={TIPS} />
    </PaymentPage>
  );
}

/**
 * Gets the page's own `drawable` instead of asking again, so a refresh here also renews the
 * maximum that the amount is checked against and that the link for the full amount fills in.
 */
function MaximumBox({ drawable, currency }: { drawable: Drawable; currency: Currency }) {
  // A missing rate and a missing maximum are separate facts: the server can report the first while
  // `maximum` is undefined, and the warning then stands below an amount without a figure.
  const { maximum, isRateMissing, isLoading, reload } = drawable;
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <View style={[styles.maximum, { backgroundColor: colors.secondBackground }]}>
      <View style={styles.line}>
        {/* leaves more space for the amount */}
        <Text maxFontSizeMultiplier={1.1} style={{ color: quietColor }}>
          最大可提预估：
        </Text>
        {isLoading ? (
          <Loading />
        ) : (
          <FittedText testID={`${ID}.maximum`} style={[styles.amount, { color: colors.text }]}>
            {formatMoney(maximum, currency, 'truncate')}
          </FittedText>
        )}
        <Link testID={`${ID}.button.refresh`} accessibilityLabel="刷新最大可提预估" handlePress={() => void reload()}>
          刷新
        </Link>
      </View>
      {isRateMissing && (
        <View style={styles.line}>
          <Icon name="info-circle" size={14} color={colors.warning} />
          <Text style={[styles.warning, { color: colors.warning }]}>当前汇率缺失，请联系客户经理确认</Text>
        </View>
      )}
    </View>
  );
}

/**
 * The last text explains why the maximum can differ from the balance that the list shows for the
 * same currency.
 */
const TIPS = [
  '1. 出金申请时间：\n交易日上午11点前申请，记为T日；\n交易日上午11点后申请，记为T+1日。',
  '2. 转出时效：\n等值200万HKD以内：T+2个交易日转出；\n超过等值200万HKD以上，T+3个交易日转出。',
  '3. 特殊情况：\n出金日为周末或节假日，顺延至下一交易日；\n周末或节假日提交申请，顺延至下一交易日开始计算。',
  '4. 最大可提预估结果为覆盖欠款金额后可提金额。若当前某一币种余额存在欠款，则提取币种的可提金额不为当前提取币种的现金余额，会考虑实际资金账户欠款后进行预估，请以实际到账金额为准。',
];

/**
 * The amount takes the width left between its label and the refresh link. The minimum height
 * applies to the line whether it holds the spinner or the amount.
 */
const styles = StyleSheet.create({
  addBank: { textAlign: 'right' },
  maximum: { marginTop: 8, paddingHorizontal: 12, borderRadius: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 36 },
  amount: { ...globalFont.numberRegular, flex: 1, textAlign: 'right' },
  warning: { flex: 1, fontSize: 12 },
});
