/*
 * Lets a customer set a new login password with a code sent to their phone or email. The route
 * decides which contact is used and prefills it; useContactValues holds the contacts and their
 * codes, and the passwords are kept beside them. Submitting first checks the form locally, then
 * send passes it to resetPassword, which encrypts and sends it. Only a verdict of 'done' uses up
 * the code, shows the success toast, leaves the page and starts the offer to save the password.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '@/components/Button';
import { FormPage } from '@/components/FormPage';
import { useMerged } from '@/components/hooks/useMerged';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { ScrollForm } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { tellFailure } from '@/components/requests/tellFailure';
import { StandStill } from '@/components/StandStill';
import { Toast } from '@/components/Toast';
import { EmailCodeLogin } from '@/features/credentials/EmailCodeLogin';
import { NewPasswordFields } from '@/features/credentials/NewPasswordFields';
import { PhoneCodeLogin } from '@/features/credentials/PhoneCodeLogin';
import { afterPause, offerAppPassword } from '@/features/credentials/passwordOffers';
import { countAsUsed } from '@/features/credentials/sentCodes';
import { useContactValues } from '@/features/credentials/useContactValues';
import { leaveLater } from '@/navigation/leaving';
import { useRoute } from '@/navigation/useRoute';
import { useInsets } from '@/platform/useInsets';
import { emptyPassword, findTypingMistake } from '@/services/credentials/newPassword';
import { fullNumber, type PhoneNumber, validatePhoneNumber } from '@/services/credentials/phoneNumber';
import { judgeEmailUsedApi, judgePhoneUsedApi } from '@/services/http/api/authentication';
import { getCaptchaSmsCodeByForgotPasswordApi } from '@/services/http/api/verification';
import { prefetchEncryptionPubkey } from '@/services/http/encryption';
import { verdictOf } from '@/services/http/verdict';
import { findMistake, type ResetForm, resetPassword } from './resetRequest';

const LEAVE_MS = 500;
/**
 * Longer than LEAVE_MS by 1000 ms. Both waits are started together, so the offer is due about a
 * second after the page is due to close.
 */
const OFFER_MS = 1500;
/**
 * Shown when no clear answer arrived: the server may have changed the password although the app
 * never heard of it.
 */
const MAY_BE_CHANGED_TEXT = '未收到修改结果，密码可能已修改，请先尝试用新密码登录';

/** The page to reset the login password of the app. */
export function ForgotPasswordScreen() {
  // The kind comes from the route and has no setter here, so the page handles one kind of contact
  // from start to end.
  const { verificationType: kind, onSuccess, ...known } = useRoute<'ForgotPassword'>().params;
  const navigation = useNavigation();
  const { bottom } = useInsets();
  const { countryCode, phoneNumber } = known.phone;
  const { values, change, codes, codeOf } = useContactValues({
    phone: { countryCode, phoneNumber },
    email: { email: known.email },
  });
  const { phone } = values;
  const { email } = values.email;
  const [passwords, changePasswords] = useMerged(emptyPassword);
  // Asks for the key ahead of the submit, which needs it for encryption. The function is the
  // effect itself, so it must return nothing or a cleanup function.
  useEffect(prefetchEncryptionPubkey, []);

  // Typing mistakes come first, since findMistake expects both passwords to be typed. The promise
  // of send is returned so that the hook can follow it; pending then drives the button's spinner
  // and StandStill.
  const { run: submit, pending } = usePendingAction(() => {
    const form = { kind, phone, email, sentCode: codeOf(kind), passwords };
    const untyped = findTypingMistake(passwords);
    if (untyped) return Toast.fail(untyped);
    const mistake = findMistake(form);
    return mistake ? Toast.info(mistake) : send(form);
  });

  const send = async (form: ResetForm) => {
    const result = await resetPassword(form);
    // Null means that encryption failed and a toast has already said so, hence no second message.
    if (!result) return;
    const answer = result.data;
    if (verdictOf(answer) !== 'done') {
      // A message from the server wins over the general text, because it can name the actual
      // reason.
      if (answer?.msg) Toast.info(answer.msg);
      else tellFailure(result, '修改密码失败，请稍后重试', { mayBeDoneText: MAY_BE_CHANGED_TEXT });
      return;
    }
    // Reached only after success, so a refused attempt doesn't count the code as used here.
    countAsUsed(form.sentCode.codeId);
    Toast.success('修改密码成功', 0.8);
    // Collects plain values now, so that the later offer doesn't depend on this page still being
    // open.
    const changed = { kind, phone, email, subInfo: answer?.subInfo, password: passwords.newPassword };
    // Not awaited: the page leaves without waiting for the customer's reply to the offer.
    void afterPause(OFFER_MS, () => offerAppPassword(changed));
    // Awaited, so the submit action isn't over before leaveLater is.
    await leaveLater(
      navigation,
      () => {
        // The page goes back first, so the callback runs when this page has already been asked to
        // close.
        navigation.goBack();
        onSuccess(phone);
      },
      LEAVE_MS,
    );
  };

  // StandStill covers the fields but not the button, which shows the pending state itself. The
  // phone variant passes its own request for the code, with the country code included in the
  // number.
  return (
    <FormPage title="重置密码">
      <ScrollForm contentContainerStyle={[styles.content, { paddingBottom: bottom + 32 }]}>
        <StandStill when={pending}>
          {kind === 'phone' ? (
            <PhoneCodeLogin
              type="OTHER"
              value={phone}
              onChange={(changes) => change('phone', changes)}
              codes={codes}
              onBlur={() => void checkPhone(phone)}
              onGetSmsCode={(smsCaptchaId) =>
                getCaptchaSmsCodeByForgotPasswordApi({
                  phoneNumber: fullNumber(phone),
                  businessType: 'CHANGE_PASSWORD',
                  smsCaptchaId,
                })
              }
              enableCaptcha
              showSavedLoginPicker={false}
              mb={16}
            />
          ) : (
            <EmailCodeLogin
              type="CHANGE_PASSWORD"
              email={email}
              onChange={(address) => change('email', { email: address })}
              codes={codes}
              onBlur={() => void checkEmail(email)}
              showSavedLoginPicker={false}
            />
          )}
          <NewPasswordFields value={passwords} onChange={changePasswords} />
        </StandStill>
        <Button title="确定" onPress={submit} loading={pending} style={styles.submit} />
      </ScrollForm>
    </FormPage>
  );
}

/** On blur: shows a toast if the phone number isn't registered. */
async function checkPhone(phone: PhoneNumber) {
  // Leaving an empty field says nothing; the submit reports it instead.
  if (!phone.phoneNumber) return;
  if (!validatePhoneNumber(phone)) {
    Toast.info('请输入正确的手机号');
    return;
  }
  const { data: isRegistered } = await judgePhoneUsedApi({ phone: fullNumber(phone) });
  // Compares with false on purpose: a failed lookup leaves no boolean, and undefined must not be
  // read as "not registered".
  if (isRegistered === false) Toast.info('当前手机号未注册');
}

/**
 * Unlike checkPhone, this looks up any text that isn't empty, without checking its format first.
 */
async function checkEmail(email: string) {
  if (!email) return;
  const { data: isRegistered } = await judgeEmailUsedApi({ email });
  if (isRegistered === false) Toast.info('当前邮箱未注册');
}

const styles = StyleSheet.create({ content: { padding: 16, paddingTop: 24 }, submit: { marginTop: 16 } });
