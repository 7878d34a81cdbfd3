import { Toast } from '@/components/Toast';
import { dismissTradePassword } from '@/features/tradePassword/askTradePassword';
import { removePickedFiles } from '@/platform/localFile';
import { LOGIN_EXPIRED_TEXT, setFailureNotifier, TRADE_LOGIN_EXPIRED_TEXT } from '@/services/http/failures';
import {
  clearStorage,
  followOtherTabs,
  forcedLogout,
  loginFlags,
  onLoginExpired,
  onSessionEnded,
} from '@/services/session';
import type { LoginOwner } from '@/services/session/types';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { removerOf } from '@/utils/removerOf';
import { sleepMs } from '@/utils/sleep';
import type { Remover } from '@/utils/types';
import { goToAccounts, goToLogin } from './navigationRef';

/** Connects session and HTTP client with toasts and navigation. Call it once at start-up. */
export function connectSession(): Remover {
  setFailureNotifier(Toast.fail);
  const disconnect = removerOf([
    onSessionEnded(forgetUser),
    onSessionEnded(removePickedFiles),
    onLoginExpired(showWayToNewLogin),
    followOtherTabs(),
    loginFlags.subscribe('multipleLogin', endForcedLogin),
    loginFlags.subscribe('modifyAccountInBackend', endForcedLogin),
  ]);
  endForcedLogin(forcedLogout() !== null);
  return disconnect;
}

/** Runs after every kind of logout, so that the next login loads everything again. */
function forgetUser() {
  const { setLoginStatus, hidePasswordSaveAlert } = useGlobalStore.getState();
  setLoginStatus(false);
  hidePasswordSaveAlert(); // otherwise the next user could save this one's password
  useAppStore.getState().resetAppState();
}

/** The server has ended the login. Clears the data; the dialog then leads to the login page. */
function endForcedLogin(isForced: boolean) {
  if (!isForced) return;
  dismissTradePassword(); // it would cover the dialog that says so
  clearStorage().catch((error) => console.error('The ended login could not be cleared away:', error));
}

async function showWayToNewLogin(owner: LoginOwner): Promise<void> {
  if (owner !== 'capital') {
    if (!useGlobalStore.getState().loginStatus) return; // the app's own login has ended meanwhile
    Toast.fail(TRADE_LOGIN_EXPIRED_TEXT);
    goToAccounts();
    return;
  }
  Toast.fail(LOGIN_EXPIRED_TEXT);
  await sleepMs(500); // time to read the toast
  goToLogin();
}
