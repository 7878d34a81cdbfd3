/*
 * Shows the form for logging in to a trade account, with a key for saved logins and a way to reset
 * a forgotten password. Typed and saved logins both go through the same run, which hands them to
 * logIn of useTradeLogin; that hook validates them, sends the request and opens the next page. The
 * chosen account and the password entry are separate state, and the visible password is derived
 * from both.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '@/components/Button';
import { FormPage } from '@/components/FormPage';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { ScrollForm } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { QuestionLine } from '@/components/QuestionLine';
import { StandStill } from '@/components/StandStill';
import { SubAccountSelect } from '@/components/SubAccountSelect';
import { Toast } from '@/components/Toast';
import { noPassword, passwordFor } from '@/features/credentials/filledPassword';
import { LoginHistoryKey } from '@/features/credentials/LoginHistoryKey';
import { PasswordInput } from '@/features/credentials/PasswordInput';
import { goToCommonScreen } from '@/navigation/goTo';
import { useRoute } from '@/navigation/useRoute';
import { authenticateWithBiometric, getBiometricAuthToastMessage } from '@/services/credentials/biometricCheck';
import type { LoginHistoryEntry } from '@/services/credentials/savedLogins';
import { accountTitle } from '@/stores/account';
import { Polygons } from './Polygons';
import { ResetTrsPassword } from './ResetTrsPassword';
import { useTradeLogin } from './useTradeLogin';

/** The login page for trade accounts. */
export function LoginAccount() {
  const navigation = useNavigation();
  const { params } = useRoute<'LoginTrsAccount'>();
  // The account passed as option wins over the first one of the list. With neither, the name is
  // empty and logging in only shows a message.
  const [loginName, setLoginName] = useState((params.option ?? params.accountList?.[0])?.partyName ?? '');
  const [entry, setEntry] = useState(noPassword);
  // A saved password belongs to the account named in savedFor. With Saved1234 saved for trsB, the
  // field shows it for trsB, but turns empty once trsC is chosen.
  const password = passwordFor(loginName, entry);
  const { accounts, logIn } = useTradeLogin(params);
  const { run, pending } = usePendingAction(logIn);

  // The biometric check comes before any change to the form, so a failed check leaves the account
  // and password as they were and sends nothing.
  const logInWithSaved = async (saved: LoginHistoryEntry) => {
    const check = await authenticateWithBiometric();
    if (!check.success) {
      Toast.fail(getBiometricAuthToastMessage(check.errorCode));
      return;
    }
    // Passed to run directly, because the state set below only takes effect with the next render:
    // loginName and password still hold the old values here. The state is set all the same, to
    // show which login is being sent.
    const login = { loginName: saved.value, password: saved.password ?? '' };
    setLoginName(login.loginName);
    setEntry({ password: login.password, savedFor: login.loginName });
    void run(login);
  };
  const openReset = () => {
    // Searches only the accounts on offer. The chosen name can be missing there, when nothing is
    // chosen or when the loaded list has replaced the accounts from the parameters.
    const account = accounts.find(({ partyName }) => partyName === loginName);
    if (account)
      goToCommonScreen(navigation, { title: '重置交易账号密码', content: <ResetTrsPassword account={account} /> });
    else Toast.show('请选择交易账号');
  };

  return (
    <FormPage title="登录交易账号">
      <Polygons />
      <ScrollForm contentContainerStyle={styles.form}>
        {/* live, to show the saved login that is being sent */}
        <StandStill when={pending} isLive>
          <SubAccountSelect
            options={accounts.map((account) => ({
              label: accountTitle(account),
              value: account.partyName,
              accountStatus: account.accountStatus,
            }))}
            value={loginName || undefined}
            onChange={setLoginName}
            placeholder="请选择交易账号"
          />
          <PasswordInput
            value={password}
            onChangeText={(text) => setEntry({ password: text, savedFor: '' })}
            placeholder="请输入交易账户密码"
            extra={
              <LoginHistoryKey
                type="trs"
                loginNames={accounts.map(({ partyName }) => partyName)}
                onSelect={(saved) => void logInWithSaved(saved)}
              />
            }
          />
        </StandStill>
        <QuestionLine question="忘记密码？" answer="点击修改" onPress={openReset} style={styles.forgot} />
        <Button title="登录" onPress={() => void run({ loginName, password })} loading={pending} />
      </ScrollForm>
    </FormPage>
  );
}

const styles = StyleSheet.create({
  form: { padding: 16, paddingTop: 24, paddingBottom: 32 },
  forgot: { alignSelf: 'flex-end', marginBottom: 32 },
});
