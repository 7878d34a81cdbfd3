import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { askQuestion } from '@/components/CustomAlert/askQuestion';
import { useOnForeground } from '@/components/hooks/useOnForeground';
import { encryptFields } from '@/components/requests/encryptFields';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { afterPause, keepTradeLogin } from '@/features/credentials/passwordOffers';
import { goToEditTradePasswordScreen, resetToAccountList } from '@/navigation/goTo';
import { inFront, type Swipeable, withoutSwipeBack } from '@/navigation/leaving';
import type { LoginAccountParams } from '@/navigation/routes';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { trsLoginApi } from '@/services/http/api/authentication';
import { BusinessType } from '@/services/http/api/security';
import { fetchEncryptionPubkey } from '@/services/http/encryption';
import { isTurnedAway } from '@/services/http/verdict';
import { filterHasLoggedInTradeAccounts, sessionNumber, startTradeLogin } from '@/services/session';
import type { TokenInfo } from '@/services/session/types';
import { useAccountStore } from '@/stores/account';
import { reloadPart } from '@/stores/account/hooks';

/** Waits until the transition to the account page has ended. */
const KEEP_LOGIN_MS = 1500;

const LOGIN_FAILED = '登录失败，请稍后重试';

/** The trade accounts that the user can log in to, and the login request. */
export function useTradeLogin({ accountList = [], option, currentTabIndex }: LoginAccountParams) {
  const navigation = useNavigation();
  const accounts = useOfferedAccounts(withAccount(accountList, option));
  useOnForeground(() => void fetchEncryptionPubkey({ forceRefresh: true })); // the server may have started anew, with another key

  const logIn = ({ loginName, password }: { loginName: string; password: string }) => {
    const account = accounts.find(({ partyName }) => partyName === loginName);
    if (!account) return Toast.show('请选择交易账户');
    return password ? logInTo(account, password) : Toast.show('请输入密码');
  };

  const logInTo = async (account: TradeAccountRecord, password: string) => {
    const loginName = account.partyName;
    const session = sessionNumber();
    /** Changes nothing once the user has left the page or the app's own login has ended. */
    const isWanted = () => session === sessionNumber() && navigation.isFocused();
    const answer = await sendLogin(account, password);
    if (!answer) return;
    await inFront(navigation);
    if (!isWanted()) return;
    useAccountStore.getState().selectTradeAccount(account);

    const showAccount = () => resetToAccountList(navigation, { index: currentTabIndex });
    const isPasswordWanted = answer.payPasswordExpired && (await askForTradePassword(navigation));
    if (!isWanted()) return; // the dialog also closes together with its page
    if (isPasswordWanted) {
      goToEditTradePasswordScreen(navigation, {
        title: '初始化交易账户交易密码',
        username: loginName,
        businessType: BusinessType.CHANGE_TRS_PAY_PASSWORD,
        loginPassword: password, // that page offers to save it
        callback: showAccount,
        account: account.partyCode,
      });
      return;
    }
    showAccount();
    void afterPause(KEEP_LOGIN_MS, () => keepTradeLogin({ loginName, password }));
  };
  return { accounts, logIn };
}

/** Logs in and stores the tokens. Resolves to undefined after an error message. */
async function sendLogin({ partyCode, partyName }: TradeAccountRecord, password: string) {
  const session = sessionNumber();
  const encrypted = await encryptFields({ username: partyName, password });
  if (!encrypted) return undefined;
  const result = await trsLoginApi(encrypted, { session });
  const answer = result.data;
  if (session !== sessionNumber()) return undefined; // the app's own login has ended meanwhile
  if (isTurnedAway(answer) || !answer?.token) {
    if (answer?.msg) Toast.show(answer.msg);
    else tellLoadFailure(result, LOGIN_FAILED);
    void fetchEncryptionPubkey({ forceRefresh: true }); // with an outdated key, even the right password is refused
    return undefined;
  }
  try {
    await startTradeLogin(partyCode, answer as TokenInfo);
    return answer;
  } catch (error) {
    console.error('The login of the trade account could not be kept:', error);
    Toast.fail(LOGIN_FAILED);
    return undefined;
  }
}

/** For a trade account without a trade password. Swiping back is disabled while the dialog is open. */
async function askForTradePassword(navigation: Swipeable): Promise<boolean> {
  const isWanted = await withoutSwipeBack(navigation, () =>
    askQuestion({
      title: '提示',
      content: '此交易账户尚未初始化支付密码，是否前往初始化支付密码',
      answers: [
        { text: '取消', style: 'cancel' },
        { text: '确定', style: 'primary', value: true },
      ],
    }),
  );
  return isWanted === true;
}

/** Adds the selected account in case the list doesn't have it. */
const withAccount = (list: TradeAccountRecord[], picked: TradeAccountRecord | undefined) =>
  picked && !list.some(({ partyName }) => partyName === picked.partyName) ? [picked, ...list] : list;

/** The user's trade accounts that aren't logged in; until the list is loaded, those from the page's parameters. */
function useOfferedAccounts(known: TradeAccountRecord[]): TradeAccountRecord[] {
  const all = useAccountStore((state) => state.trsAccountList);
  const [offered, setOffered] = useState(known);
  const isFocused = useIsFocused();
  useEffect(() => void reloadPart('tradeAccounts'), []);

  useEffect(() => {
    if (!isFocused) return undefined;
    void fetchEncryptionPubkey({ forceRefresh: true });
    if (all.length === 0) return undefined;
    let isNewest = true;
    void filterHasLoggedInTradeAccounts(all).then((loggedIn) => {
      if (isNewest) setOffered(all.filter((account) => !loggedIn.includes(account)));
    });
    return () => {
      isNewest = false;
    };
  }, [all, isFocused]);
  return offered;
}
