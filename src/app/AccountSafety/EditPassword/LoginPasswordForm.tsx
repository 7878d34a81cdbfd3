/*
 * Submits a new login password from `PasswordForm`, either for the app itself or for a trade
 * account. `change` encrypts the entries and calls the phone or the e-mail endpoint, depending on
 * how the code was obtained. After a success it offers to save the new password and leaves the
 * page, and `businessType` decides which offer is made and how long each step waits.
 */
import { useNavigation } from '@react-navigation/native';
import { encryptFields } from '@/components/requests/encryptFields';
import { tellFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { afterPause, offerAppPassword, offerTradeLogin } from '@/features/credentials/passwordOffers';
import { countAsUsed } from '@/features/credentials/sentCodes';
import { leaveLater } from '@/navigation/leaving';
import { editPasswordApi, editPasswordByEmailApi } from '@/services/http/api/security';
import { verdictOf } from '@/services/http/verdict';
import { sessionNumber } from '@/services/session';
import { isOwnPassword, type PasswordOwner } from './owner';
import { type EntriesListener, type PasswordChange, PasswordForm } from './PasswordForm';

interface LoginPasswordFormProps extends PasswordOwner, EntriesListener {
  /** Called after a success instead of going back. */
  callback?: () => void;
}

/** Changes the login password of the app or of a trade account. */
export function LoginPasswordForm({ businessType, username, account, callback, onEntries }: LoginPasswordFormProps) {
  const navigation = useNavigation();

  const change = async ({ contact, password, loginName }: PasswordChange) => {
    const { kind, phone, email, code } = contact;
    const options = { account, session: sessionNumber() };
    // The login name is encrypted along with the password because the e-mail request sends it that
    // way; the phone request sends it plain.
    const encrypted = await encryptFields({ password, loginName });
    if (!encrypted) return;
    // The endpoints name the same values differently: the new password is `passwordNew` for the
    // phone and `newPassword` for the e-mail, and the typed code is `smsCaptcha` or
    // `emailCaptchaCode`.
    const result =
      kind === 'phone'
        ? await editPasswordApi(
            {
              type: 'loginPassword',
              passwordNew: encrypted.password,
              smsCaptcha: code.code,
              smsCaptchaId: code.codeId,
              businessType,
              username: loginName,
            },
            options,
          )
        : await editPasswordByEmailApi(
            {
              email,
              emailCaptchaId: code.codeId,
              emailCaptchaCode: code.code,
              newPassword: encrypted.password,
              businessType,
              username: encrypted.loginName,
            },
            options,
          );
    const { data } = result;
    // Anything but 'done' keeps the page and its entries, and leaves the code unmarked.
    if (verdictOf(data) !== 'done') {
      if (data?.msg) Toast.fail(data.msg);
      else tellFailure(result, '修改密码失败，请稍后重试');
      return;
    }
    countAsUsed(code.codeId);
    Toast.success('登录密码修改成功');
    const isOwn = isOwnPassword(businessType);
    // For the app's own password, offer and leaving are both due after 500 ms. For a trade account
    // the page is left at 1000 ms and the offer comes at 1500 ms. The offers get the plain
    // password, as typed, not the encrypted one.
    void afterPause(isOwn ? 500 : 1500, () =>
      isOwn
        ? offerAppPassword({ kind, phone, email, subInfo: data?.subInfo, password })
        : offerTradeLogin({ loginName, password }),
    );
    await leaveLater(navigation, callback ?? navigation.goBack, isOwn ? 500 : 1000);
  };

  return <PasswordForm {...{ businessType, username, account, onEntries }} onSubmit={change} />;
}
