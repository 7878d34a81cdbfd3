/*
 * A form that sets a trade password with a code sent to the phone number that serves as the user
 * name. The number comes from the store and can't be typed here; it is used to request the code,
 * to look it up and in the hint. Pressing the button checks the entries, encrypts the new
 * password, sends it with the code, and resets the navigation to the account list on success.
 */
import { useNavigation } from '@react-navigation/native';
import { StyleSheet, Text } from 'react-native';
import { Button } from '@/components/Button';
import { FormPage } from '@/components/FormPage';
import { useMerged } from '@/components/hooks/useMerged';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { ScrollForm } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { encryptFields } from '@/components/requests/encryptFields';
import { tellFailure } from '@/components/requests/tellFailure';
import { StandStill } from '@/components/StandStill';
import { Toast } from '@/components/Toast';
import { NewPasswordFields } from '@/features/credentials/NewPasswordFields';
import { SafetyInput } from '@/features/credentials/SafetyInput';
import { countAsUsed } from '@/features/credentials/sentCodes';
import { useCodes } from '@/features/credentials/useCodes';
import { findCodeMistake } from '@/features/credentials/useOwnContact';
import { resetToAccountList } from '@/navigation/goTo';
import { emptyPassword, findTradeRuleMistake, findTradeTypingMistake } from '@/services/credentials/newPassword';
import { fullNumber, parsePhoneNumber } from '@/services/credentials/phoneNumber';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { initTradePasswordApi } from '@/services/http/api/security';
import { verdictOf } from '@/services/http/verdict';
import { sessionNumber } from '@/services/session';
import { useAppStore } from '@/stores/app';

/**
 * Sets the trade password of a customer whose user name is a phone number, or changes that of an account.
 * Unused, and stays: the app opens `EditTradePassword`.
 */
export function ContractEditTradePassword({ accountDetail }: { accountDetail?: TradeAccountRecord }) {
  const navigation = useNavigation();
  const quietColor = useQuietColor();
  const username = useAppStore((state) => state.userInfo.username ?? '');
  // A user name that can't be parsed as a phone number is taken whole as a +86 number. A missing
  // user name gives an empty number in the same way.
  const phone = parsePhoneNumber(username) ?? { countryCode: '+86', phoneNumber: username };
  const codes = useCodes();
  // Codes are found by full number, so this must be built from the same `phone` that `SafetyInput`
  // gets, or the code it obtains wouldn't be found here.
  const code = codes.codeFor(fullNumber(phone));
  const [passwords, changePasswords] = useMerged(emptyPassword);

  // Only the first mistake is shown: missing or wrong typing, then the password rules, then the
  // code. `send` is declared further down, which works because this function runs on a press,
  // after the render has assigned it.
  const { run: submit, pending } = usePendingAction(() => {
    const mistake =
      findTradeTypingMistake(passwords) ?? findTradeRuleMistake(passwords) ?? findCodeMistake('phone', code);
    return mistake ? Toast.show(mistake) : send();
  });

  const send = async () => {
    // Taken before the encryption is awaited, so that the request names the session in which the
    // button was pressed.
    const session = sessionNumber();
    const encrypted = await encryptFields({ payPassword: passwords.newPassword });
    // Without encrypted fields nothing is sent, so the password never leaves in plain form.
    if (!encrypted) return undefined;
    const proof = { smsCaptcha: code.code, smsCaptchaId: code.codeId };
    const result = await initTradePasswordApi({ ...encrypted, ...proof, username }, { session });
    // Only the verdict 'done' is a success. Any other outcome leaves the code unmarked and the
    // form open for another try.
    if (verdictOf(result.data) === 'done') {
      countAsUsed(code.codeId);
      return resetToAccountList(navigation);
    }
    // `void` drops the toast's return value. The fallback text is used when the answer has no
    // message or there is no answer.
    return result.data?.msg ? void Toast.fail(result.data.msg, 3) : tellFailure(result, '修改密码失败');
  };

  return (
    <FormPage title={accountDetail ? '修改交易密码' : '初始化交易密码'}>
      <ScrollForm contentContainerStyle={styles.content}>
        <Text style={[styles.hint, { color: quietColor }]}>请使用 {fullNumber(phone)} 获取手机验证码</Text>
        <StandStill when={pending}>
          <SafetyInput phone={phone} type="CHANGE_PAY_PASSWORD" codes={codes} mb={16} />
          <NewPasswordFields value={passwords} onChange={changePasswords} isTradePassword />
        </StandStill>
        <Button title="确定" onPress={submit} loading={pending} style={styles.submit} />
      </ScrollForm>
    </FormPage>
  );
}

const styles = StyleSheet.create({
  content: { padding: 16, paddingTop: 24 },
  hint: { marginBottom: 12, fontSize: 14, lineHeight: 20 },
  submit: { marginTop: 16 },
});
