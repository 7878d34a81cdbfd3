/*
 * Submits a new trade password from `PasswordForm`, which collects and checks the entries.
 * `change` encrypts the password, adds the proof for a phone or an e-mail code, and sends both. On
 * success it marks the code as used, schedules an offer to save the login if a login password was
 * passed, and then leaves the page.
 */
import { useNavigation } from '@react-navigation/native';
import { encryptFields } from '@/components/requests/encryptFields';
import { tellFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { afterPause, offerTradeLogin } from '@/features/credentials/passwordOffers';
import { countAsUsed } from '@/features/credentials/sentCodes';
import { leaveLater } from '@/navigation/leaving';
import type { RouteSecrets } from '@/navigation/routeSecrets';
import { initTradePasswordApi } from '@/services/http/api/security';
import { verdictOf } from '@/services/http/verdict';
import { sessionNumber } from '@/services/session';
import type { PasswordOwner } from './owner';
import { type EntriesListener, type PasswordChange, PasswordForm } from './PasswordForm';

interface EditTradePasswordProps extends Partial<PasswordOwner>, RouteSecrets, EntriesListener {
  /** Called after a success instead of going back. */
  callback?: () => void;
}

/**
 * The page is left after 1000 ms and the offer follows at 2500 ms, so the offer appears 1500 ms
 * later, when the next page is already showing.
 */
const LEAVE_MS = 1000;
const OFFER_MS = 2500;

/**
 * Sets or changes the six-digit trade password that confirms payments. After the login of a trade account,
 * `loginPassword` is passed so that this page can offer to save that login.
 */
export function EditTradePassword({
  businessType = 'CHANGE_PASSWORD',
  username,
  account,
  loginPassword,
  callback,
  onEntries,
}: EditTradePasswordProps) {
  const navigation = useNavigation();

  const change = async ({ contact: { kind, email, code }, password, loginName }: PasswordChange) => {
    // The session is read before the first await, so a change of user during the encryption can't
    // put the request under the new user's session.
    const options = { account, session: sessionNumber() };
    const encrypted = await encryptFields({ payPassword: password });
    if (!encrypted) return;
    // A phone code is sent with its id alone, whereas an e-mail code also needs the address it
    // went to.
    const proof =
      kind === 'phone'
        ? { smsCaptcha: code.code, smsCaptchaId: code.codeId }
        : { email, emailCaptcha: code.code, emailCaptchaId: code.codeId };
    const result = await initTradePasswordApi({ ...encrypted, ...proof, businessType, username: loginName }, options);
    const { data } = result;
    if (verdictOf(data) !== 'done') {
      if (data?.msg) Toast.fail(data.msg, 3);
      else tellFailure(result, '修改密码失败');
      return;
    }
    countAsUsed(code.codeId);
    Toast.success('交易密码修改成功');
    // The offer concerns the login, not the trade password just set: it saves the `loginPassword`
    // passed in, under the `username` passed in. It isn't awaited, since it is due only after the
    // page is left.
    if (loginPassword && username) {
      void afterPause(OFFER_MS, () => offerTradeLogin({ loginName: username, password: loginPassword }));
    }
    // Awaited, so that the form's `onSubmit` doesn't settle before this has.
    await leaveLater(navigation, callback ?? navigation.goBack, LEAVE_MS);
  };

  return <PasswordForm isTradePassword {...{ businessType, username, account, onEntries }} onSubmit={change} />;
}
