import { CommonActions, type NavigationAction } from '@react-navigation/native';
import { Toast } from '@/components/Toast';
import { LOGIN_EXPIRED_TEXT, setFailureNotifier, TRADE_LOGIN_EXPIRED_TEXT } from '@/services/http/failures';
import { onLoginExpired } from '@/services/session';
import type { LoginOwner } from '@/services/session/types';
import { resetToAccountList } from '@/utils/navigation';
import { sleepMs } from '@/utils/sleep';
import type { Remover } from '@/utils/types';

interface NavigationHandle {
  isReady(): boolean;
  dispatch(action: NavigationAction): void;
}

let navigation: NavigationHandle | null = null;

/** The navigation container hands itself over as soon as it is ready, for code that runs outside any screen. */
export const setGlobalNavigation = (handle: NavigationHandle | null): void => {
  navigation = handle;
};

/** Lets session and HTTP client, which know nothing of screens, speak to the user. Call it once at start-up. */
export function connectSession(): Remover {
  setFailureNotifier(Toast.fail);
  return onLoginExpired(showWayToNewLogin);
}

async function showWayToNewLogin(owner: LoginOwner): Promise<void> {
  if (owner !== 'capital') {
    Toast.fail(TRADE_LOGIN_EXPIRED_TEXT);
    return resetToAccountList(await readyNavigation(), { index: 1 });
  }
  Toast.fail(LOGIN_EXPIRED_TEXT);
  await sleepMs(500); // time to read why the page changes
  await resetToLogin();
}

/** Nothing of the ended login stays below the login page, where a swipe back would reach it. */
export async function resetToLogin(): Promise<void> {
  const handle = await readyNavigation();
  handle?.dispatch(CommonActions.reset({ index: 0, routes: [{ name: 'Login' }] }));
}

async function readyNavigation(): Promise<NavigationHandle | null> {
  for (let attempt = 0; attempt < 6; attempt += 1) {
    if (navigation?.isReady()) return navigation;
    await sleepMs(100);
  }
  console.warn('[Navigation] The way to a new login could not be shown: no navigation is ready');
  return null;
}
