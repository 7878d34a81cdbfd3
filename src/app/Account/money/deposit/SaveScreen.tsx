/*
 * Collects the paying card, the amount and the receipt of a transfer already made, and reports
 * them to the broker. The currency and the receiving account come from the route, the customer's
 * accounts from `useCapitalAccounts`, and the typed values live in `useForm`. Each render works
 * out the mistakes and passes them to `usePayment`. A press on the button calls `submit`, which
 * gives `payment.submit` the password prompt's details, the request and the content of the result
 * page.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FormCard } from '@/components/FormCard';
import { FormRow } from '@/components/FormRow';
import { useForm } from '@/components/hooks/useForm';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Link } from '@/components/Link';
import type { StoredFile } from '@/components/requests/uploadFile';
import { Spin } from '@/components/Spin';
import { CurrencyText, capitalAccountName } from '@/config/currencies';
import { ProofUpload } from '@/features/upload/ProofUpload';
import { goToAddBankScreen, goToDrawOrSaveCapitalLogScreen } from '@/navigation/goTo';
import { useRoute } from '@/navigation/useRoute';
import { addOutCapitalApi } from '@/services/http/api/capital';
import type { Amount } from '@/services/http/api/records';
import { chinaNow } from '@/utils/chinaTime';
import { formatMoney, isPositive } from '@/utils/number';
import { TipsCard } from '../../components/Tips';
import { bankTitle } from '../bankCards/useBankCards';
import { amountMistake } from '../payment/amounts';
import { BankCardPicker, cardTitle, useCardChoice } from '../payment/BankCardPicker';
import { depositBody } from '../payment/bankTransfer';
import { PaymentAmountInput } from '../payment/PaymentAmountInput';
import { PaymentPage } from '../payment/PaymentPage';
import { usePayment } from '../payment/usePayment';
import { useCapitalAccounts } from '../useCapitalAccounts';

/**
 * Prefix of the test IDs on this page, for example 'capital.deposit.input.amount'.
 */
const ID = 'capital.deposit';

/** The form to report a bank transfer to the broker, with a receipt as proof. */
export function SaveScreen() {
  const navigation = useNavigation();
  const { currency, inBankDetail: receiver } = useRoute<'SaveScreen'>().params;
  const quietColor = useQuietColor();
  // Set by `ProofUpload`. While it is true, the spinner shows and the button is disabled, so the
  // form can't be sent before the new receipt is in `form.values`.
  const [isUploading, setUploading] = useState(false);
  const capital = useCapitalAccounts();
  // `partyId` falls back to '', which the page treats as unknown: the records button and the link
  // for adding a card are left out.
  const { partyId = '', partyCode } = capital;
  const form = useForm({ paymentAmount: '' as Amount, proof: undefined as StoredFile | undefined });
  const { paymentAmount, proof } = form.values;
  const account = capital.accountIn(currency);
  const choice = useCardChoice(capital, currency);
  const { card } = choice;
  const { firstMistake, mistakeIn } = form.check({
    paymentAmount: amountMistake(paymentAmount, { missing: '存入金额不能为空' }),
    proof: proof ? undefined : '请添加存入凭证',
  });
  // Problems are ranked: first the capital account's, then a missing card, then the form's own.
  // With no card and no receipt, for example, `mistake` asks for the card. `typedMistake` holds
  // the form's mistake alone, whatever the state of the account or the card.
  const payment = usePayment('deposit', {
    mistake: capital.mistakeIn(currency) ?? (card ? firstMistake : '请选择扣款银行'),
    typedMistake: firstMistake,
    figures: [capital.idsIn(currency), choice],
  });

  // Shared by the header's button and the link on the result page, so both open the same list of
  // incoming payments.
  const records = { partyId, paymentDirection: 'IN' } as const;
  const receiverTitle = bankTitle(receiver.beneficiaryBankName, receiver.beneficiaryAccount);
  const submit = () => {
    // Taken from the render in which the button was pressed, so the request carries the values
    // that the customer saw then.
    const deposit = { amount: paymentAmount, card, partyId, accountId: account?.accountId, receiver, proof };
    payment.submit({
      password: { account: 'capital', title: '存入资金', capitalName: partyCode },
      send: (options) => {
        // The time is read when the request is made, not when the button is pressed, as the
        // password may be asked for in between. Date and time are joined with a space.
        const { date, time } = chinaNow();
        return addOutCapitalApi(depositBody({ ...deposit, time: `${date} ${time}` }), options);
      },
      result: {
        title: '入金申请已提交',
        contentList: [
          { title: '存入资金', value: formatMoney(paymentAmount, currency) },
          { title: '存入账户', value: capitalAccountName(currency) },
          { title: '扣款银行', value: card ? cardTitle(card) : '' },
          { title: '收款银行', value: receiverTitle },
        ],
        linkText: '存入资金记录',
        linkName: 'DrawOrSaveCapitalLogScreen',
        linkParams: records,
      },
    });
  };

  // The button is disabled during an upload and for an amount that is not positive or has a
  // mistake. A missing card or receipt leaves it enabled, since those are reported through the
  // mistakes given to `usePayment`. `capital` is passed just while the account for this currency
  // is missing; once it is there, the page gets `undefined`.
  return (
    <Spin loading={isUploading} text="上传中...">
      <PaymentPage
        testID={ID}
        title="存入资金"
        recordsLabel="查看存入资金记录"
        onOpenRecords={partyId ? () => goToDrawOrSaveCapitalLogScreen(navigation, records) : undefined}
        payment={payment}
        capital={account ? undefined : capital}
        buttonTitle="确认存入"
        disabled={isUploading || !isPositive(paymentAmount) || Boolean(mistakeIn('paymentAmount'))}
        onSubmit={submit}
      >
        <FormCard
          title="选择银行"
          titleExtra={
            partyId !== '' && (
              <Link handlePress={() => goToAddBankScreen(navigation, { partyId, currency })}>添加银行卡 ›</Link>
            )
          }
        >
          <FormRow label="扣款银行" mistake={choice.mistake}>
            <BankCardPicker {...choice} />
          </FormRow>
          <FormRow label="收款银行" value={receiverTitle} />
        </FormCard>
        <FormCard title="存入金额">
          <FormRow label="存入金额" mistake={mistakeIn('paymentAmount')}>
            <PaymentAmountInput
              testID={`${ID}.input.amount`}
              placeholder={`输入金额 (${CurrencyText[currency]})`}
              value={paymentAmount}
              onChange={(amount) => form.change({ paymentAmount: amount })}
              currency={currency}
            />
          </FormRow>
        </FormCard>
        <FormCard title="存入凭证">
          <View style={styles.proof}>
            <ProofUpload
              testID={`${ID}.button.proof`}
              text="添加凭证"
              style={styles.box}
              isWithPDF
              value={proof?.id}
              onChange={(file) => form.change({ proof: file })}
              setLoading={setUploading}
            />
            <Text style={[styles.note, { color: quietColor }]}>
              图片中需包含您的转账记录的详细信息，如：汇款人姓名、账户号码、汇款金额、汇款日期、收款账号、参考编号/银行备查号/银行流水号等。
            </Text>
          </View>
        </FormCard>
        <TipsCard
          lines={['1.若通知金额与存入凭证转账金额不一致，会影响到账速度', '2.若存入多笔资金，请针对每笔资金分别通知']}
        />
      </PaymentPage>
    </Spin>
  );
}

const styles = StyleSheet.create({
  proof: { gap: 8 },
  box: { height: 120 },
  note: { fontSize: 12, lineHeight: 18 },
});
