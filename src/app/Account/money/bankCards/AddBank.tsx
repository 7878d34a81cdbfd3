/*
 * Collects the details of a bank card and a proof document, and sends them as one request. All
 * entries live in one form state, which the fields, the bank selector and the upload change
 * through `change`; `check` derives the mistakes from it on each render. Submitting runs in a
 * fixed order: field mistakes, the proof, the confirmation of the holder's name, then the tracked
 * request. Each step can end the submission, and the page closes only after a success.
 */
import { useNavigation } from '@react-navigation/native';
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { CustomMultipleTagPicker } from '@/components/CustomMultipleTagPicker';
import { FormCard } from '@/components/FormCard';
import { useForm } from '@/components/hooks/useForm';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Input, type InputProps } from '@/components/Input';
import { useShownWhole } from '@/components/PageScroll';
import { tellFailure } from '@/components/requests/tellFailure';
import { sendTracked, useIsEarlierUnderWay } from '@/components/requests/underWay';
import { SelectField } from '@/components/SelectModal/SelectField';
import { SendingPage } from '@/components/SendingPage';
import { Spin } from '@/components/Spin';
import { Toast } from '@/components/Toast';
import { CurrencyText } from '@/config/currencies';
import { ProofUpload } from '@/features/upload/ProofUpload';
import { goToBankSelectorScreen } from '@/navigation/goTo';
import { useClosePage } from '@/navigation/useReplacePage';
import { useRoute } from '@/navigation/useRoute';
import { addAccountBankApi } from '@/services/http/api/bankCards';
import { sessionNumber } from '@/services/session';
import { bankNameOf } from '@/stores/app';
import { foreignLettersMistake } from '@/utils/latinName';
import { digitsIn } from '@/utils/number';
import { LabelledField } from '../../components/LabelledField';
import { cardCurrencies } from './cardTexts';
import { useHolderName } from './useHolderName';

const ID = 'bank.add';
/**
 * Names the request for `sendTracked` and `useIsEarlierUnderWay`. It contains no party or account,
 * so a card still being sent from an earlier visit counts for this page whatever party it is for.
 */
const SUBJECT = 'bankCard';
const LOCATION = '中国香港';
const FAILED = '添加银行卡失败，请稍后重试';

/** Adds a bank card of the customer, with a document as proof. */
export function AddBank() {
  const navigation = useNavigation();
  const closePage = useClosePage();
  // The currency only preselects the picker, with HKD if the route names none; the customer can
  // change it.
  const { partyId, currency = 'HKD' } = useRoute<'AddBank'>().params;
  const quietColor = useQuietColor();
  const [isUploading, setUploading] = useState(false);
  // A counter instead of a flag, because `ShownWhole` reacts to changes. Each refused submission,
  // 0 to 1 and then 1 to 2, scrolls to the proof again, while a flag would stay true after the
  // first. The initial 0 is falsy and scrolls nothing.
  const [proofDemands, setProofDemands] = useState(0);
  const form = useForm({
    bankAccount: '',
    bankName: '',
    bankCode: '',
    bankAccountName: '',
    swiftCode: '',
    currencies: [currency],
    credentialAttachmentId: '',
  });
  const { values, change } = form;
  // Trimmed for the check and the request, so that blanks alone count as empty. The field keeps
  // the text as typed.
  const swiftCode = values.swiftCode.trim();
  // `undefined` means that a field is valid. The proof is not among these fields: it is checked
  // separately on submission, with a toast and a scroll instead of a message at a field.
  const { firstMistake, mistakeIn } = form.check({
    bankAccount: values.bankAccount ? undefined : '请输入银行账户',
    bankName: values.bankName ? undefined : '请选择银行',
    bankAccountName: holderMistake(values.bankAccountName),
    swiftCode: swiftCode ? undefined : '请输入SWIFT Code',
    currencies: values.currencies.length > 0 ? undefined : '请选择币种',
  });

  const setHolderName = (bankAccountName: string) => change({ bankAccountName });
  // The hook writes through the same setter as the text field, so a converted name appears in the
  // field and is validated like a typed one.
  const holder = useHolderName({ name: values.bankAccountName, onChange: setHolderName });
  const { run: submit, pending } = usePendingAction(async () => {
    change(values); // shows the validation messages of all fields
    if (firstMistake) return Toast.fail(firstMistake);
    const { credentialAttachmentId } = values;
    if (!credentialAttachmentId) {
      setProofDemands((count) => count + 1);
      return Toast.fail('请上传银行账户凭证');
    }
    // Taken before the first `await`. If it were read after the confirmation, a login in the
    // meantime would make the card look as if the new user had sent it.
    const session = sessionNumber();
    const bankAccountName = await holder.confirm();
    // Without a confirmed name the submission ends here, and the page stays open with its entries.
    if (bankAccountName === undefined) return undefined;
    // The order matters: the confirmed name and the trimmed code come after `...values` and
    // replace the raw entries. The attachment's name is made from its id, so the id "7" gives
    // "银行卡凭据7".
    const card = {
      ...values,
      partyId,
      bankAccountName,
      swiftCode,
      bankAccountLocation: LOCATION,
      credentialAttachmentName: `银行卡凭据${credentialAttachmentId}`,
      enabled: true as const,
    };
    const result = await sendTracked({ subject: SUBJECT, session }, () => addAccountBankApi(card, { session }));
    // The page stays open after a failure, so the entries are kept for another attempt.
    if (!result.success) return tellFailure(result, FAILED);
    // the page below may only list the cards of another currency
    Toast.success(`银行卡已添加，币种：${values.currencies.map((currency) => CurrencyText[currency]).join('、')}`);
    return closePage();
  });
  const isEarlierUnderWay = useIsEarlierUnderWay(SUBJECT, { pending });
  const selectBank = () =>
    goToBankSelectorScreen(navigation, {
      // Code and name are set together, because only the name is validated while both are sent.
      onSelect: (bank) => change({ bankCode: bank.strBankCode, bankName: bankNameOf(bank) }),
    });

  return (
    <Spin loading={isUploading} text="上传中...">
      <SendingPage
        testID={ID}
        title="添加银行卡"
        buttonTitle="提交"
        disabled={isUploading}
        // live, to show the holder's name in Latin letters
        sending={{ pending, isLive: true, isEarlierUnderWay }}
        onSubmit={() => void submit()}
      >
        <FormCard title="添加银行卡">
          <Text style={[styles.hint, { color: quietColor }]}>
            请添加您本人的银行卡账户，不接受绑定他人或联名银行账户
          </Text>
          <LabelledField label="银行账号" mistake={mistakeIn('bankAccount')}>
            <TextBox
              name="account"
              inputMode="numeric"
              placeholder="请输入银行账户"
              value={values.bankAccount}
              onChange={(text) => change({ bankAccount: digitsIn(text) })}
            />
          </LabelledField>
          <LabelledField label="银行名称" mistake={mistakeIn('bankName')}>
            <SelectField
              isSimple={false}
              value={values.bankName !== ''}
              extra={values.bankName || '请选择银行'}
              selectorStyle={styles.choice}
              onPress={selectBank}
            />
          </LabelledField>
          <ShownWhole occasion={holder.note}>
            <LabelledField label="持有人名称(英文字母)" mistake={mistakeIn('bankAccountName') ?? holder.note}>
              <TextBox
                name="holder"
                placeholder="持有人名称(姓氏和名字之间需空格)"
                value={values.bankAccountName}
                onChange={setHolderName}
                onBlur={holder.finish}
              />
            </LabelledField>
          </ShownWhole>
          <LabelledField label="银行账户所在地区">
            <TextBox name="location" disabled value={LOCATION} />
          </LabelledField>
          <LabelledField label="SWIFT Code" mistake={mistakeIn('swiftCode')}>
            <TextBox
              name="swift"
              placeholder="请输入SWIFT Code"
              autoCapitalize="characters"
              value={values.swiftCode}
              onChange={(text) => change({ swiftCode: text })}
            />
          </LabelledField>
          <LabelledField label="币种 (多选)" mistake={mistakeIn('currencies')}>
            <CustomMultipleTagPicker
              options={cardCurrencies}
              lineCount={3}
              value={values.currencies}
              onChange={(currencies) => change({ currencies })}
            />
          </LabelledField>
        </FormCard>
        <ShownWhole occasion={proofDemands}>
          <FormCard title="银行账户凭证">
            <Text style={[styles.hint, { color: quietColor }]}>需要包含银行账户、姓名、建议使用银行月结单</Text>
            <ProofUpload
              testID={`${ID}.proof`}
              text="添加凭证"
              isWithPDF
              value={values.credentialAttachmentId}
              onChange={({ id }) => change({ credentialAttachmentId: id })}
              setLoading={setUploading}
            />
          </FormCard>
        </ShownWhole>
      </SendingPage>
    </Spin>
  );
}

/**
 * Foreign letters are reported first. After that the name needs at least one Latin letter or a
 * common Chinese character, so an empty name or "123" is refused. The pattern lets Chinese
 * characters pass because `useHolderName` converts them to Latin letters.
 */
const holderMistake = (name: string): string | undefined =>
  foreignLettersMistake(name) ?? (/[a-z\u4E00-\u9FA5]/i.test(name) ? undefined : '持有人名称(英文字母)');

/** Scrolls into view when `occasion` changes to a truthy value. */
const ShownWhole = ({ occasion, children }: { occasion: unknown; children: ReactNode }) => (
  <View ref={useShownWhole({ occasion })}>{children}</View>
);

/**
 * The props given by a field come last and override the defaults, as `autoCapitalize` could. The
 * name completes the test id: "holder" becomes "bank.add.input.holder", which the tests look up.
 */
const TextBox = ({ name, ...input }: InputProps & { name: string }) => (
  <Input isSimple={false} autoCorrect={false} autoComplete="off" testID={`${ID}.input.${name}`} {...input} />
);

const styles = StyleSheet.create({
  hint: { marginBottom: 8, fontSize: 13, lineHeight: 20 },
  choice: { paddingHorizontal: 12 }, // aligned with the text fields
});
