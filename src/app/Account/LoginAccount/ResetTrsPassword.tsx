/*
 * Sets a new login password for one trade account, confirmed by a code received by phone or email.
 * Submitting checks the input first, then encrypts the name and password and sends them to the
 * endpoint for the chosen kind of contact. After success the page closes, and the new password
 * goes to offerResetPassword a moment later. After a refusal the page stays open with its input.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { FormSheet } from '@/components/FormPage';
import { useMerged } from '@/components/hooks/useMerged';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { encryptFields } from '@/components/requests/encryptFields';
import { tellFailure } from '@/components/requests/tellFailure';
import { sendTracked } from '@/components/requests/underWay';
import { StandStill } from '@/components/StandStill';
import { SubAccountSelect } from '@/components/SubAccountSelect';
import { Toast } from '@/components/Toast';
import { NewPasswordFields } from '@/features/credentials/NewPasswordFields';
import { ContactCode, ContactHint, ContactSubmit } from '@/features/credentials/OwnContact';
import { afterPause, offerResetPassword } from '@/features/credentials/passwordOffers';
import { countAsUsed } from '@/features/credentials/sentCodes';
import { findCodeMistake, useOwnContact } from '@/features/credentials/useOwnContact';
import { emptyPassword, findRuleMistake, findTypingMistake } from '@/services/credentials/newPassword';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { editPasswordByEmailApi, resetTrsPasswordApi } from '@/services/http/api/security';
import { getSmsCodeForForgotTrsPasswordApi } from '@/services/http/api/verification';
import { fetchEncryptionPubkey } from '@/services/http/encryption';
import { verdictOf } from '@/services/http/verdict';
import { sessionNumber } from '@/services/session';
import { accountTitle } from '@/stores/account';

/**
 * Milliseconds from closing the page to the offer, so that the two don't coincide.
 */
const OFFER_MS = 1000;

/** Resets the forgotten login password of a trade account. */
export function ResetTrsPassword({ account }: { account: TradeAccountRecord }) {
  const { partyName } = account;
  const navigation = useNavigation();
  const contact = useOwnContact();
  // Contains the account's name to keep requests for different accounts apart. The submit button
  // gets the same subject as sendTracked.
  const subject = `login password ${partyName}`;
  const [passwords, changePasswords] = useMerged(emptyPassword);
  // Renews the key once when the page opens, because a password encrypted with an outdated key is
  // refused.
  useEffect(() => void fetchEncryptionPubkey({ forceRefresh: true }), []);

  // Reports one mistake at a time: typing mistakes first, then the code, then the password rules.
  // The function reset is declared further down, which works because this callback runs only after
  // the render has finished.
  const { run: submit, pending } = usePendingAction(() => {
    const untyped = findTypingMistake(passwords);
    if (untyped) return Toast.fail(untyped);
    const mistake = findCodeMistake(contact.kind, contact.code) ?? findRuleMistake(passwords);
    return mistake ? Toast.show(mistake) : sendTracked({ subject, session: sessionNumber() }, reset);
  });

  const reset = async () => {
    const { kind, email, code } = contact;
    // Read before the first await, so the request stays bound to the app login under which the
    // user submitted, even if that login ends during encryption.
    const session = sessionNumber();
    const encrypted = await encryptFields({ username: partyName, newPassword: passwords.newPassword });
    if (!encrypted) return;
    const request = { ...encrypted, businessType: 'CHANGE_TRS_LOGIN_PASSWORD' } as const;
    const result =
      kind === 'phone'
        ? await resetTrsPasswordApi({ ...request, smsCaptchaId: code.codeId, smsCaptchaCode: code.code }, { session })
        : await editPasswordByEmailApi(
            { ...request, email, emailCaptchaId: code.codeId, emailCaptchaCode: code.code },
            { session },
          );
    const { data } = result;
    // Missing data must not pass for success either. The server's own message takes precedence
    // over the general one.
    if (verdictOf(data) !== 'done') {
      if (data?.msg) Toast.fail(data.msg);
      else tellFailure(result, '修改密码失败');
      return;
    }
    // Reached only after success; a refused attempt doesn't mark the code as used.
    countAsUsed(code.codeId);
    // The user may have opened another page during the request, and going back would then close
    // that one instead.
    if (navigation.isFocused()) navigation.goBack();
    // Not awaited, so the submit action ends without the pause. It also runs when the user has
    // already left the page.
    void afterPause(OFFER_MS, () => offerResetPassword({ loginName: partyName, password: passwords.newPassword }));
  };

  return (
    <FormSheet style={styles.page}>
      <StandStill when={pending}>
        <ContactHint contact={contact} emailHint="邮箱获取验证码" />
        <SubAccountSelect
          disabled
          iconName="user"
          options={[{ label: accountTitle(account), value: partyName }]}
          value={partyName}
        />
        <ContactCode
          contact={contact}
          type="CHANGE_TRS_LOGIN_PASSWORD"
          sms={{
            type: 'OTHER',
            enableCaptcha: true,
            onGetSmsCode: (smsCaptchaId) =>
              getSmsCodeForForgotTrsPasswordApi({ userName: partyName, businessType: 'CHANGE_PASSWORD', smsCaptchaId }),
          }}
        />
        <NewPasswordFields value={passwords} onChange={changePasswords} />
      </StandStill>
      <ContactSubmit {...{ contact, pending, subject }} onSubmit={submit} />
    </FormSheet>
  );
}

const styles = StyleSheet.create({ page: { padding: 16, paddingTop: 24 } });
