/*
 * Passes the app's state to the task scheduler and refreshes logins and data on the return to the
 * app. `follow` runs at the start and at each change, while `returnToForeground` needs a reported
 * change to active and a capital token.
 */
import { type AppStateStatus, currentAppState, onAppStateChange } from '@/platform/appState';
import { reportForegroundApi } from '@/services/http/api/system';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import { getCapitalToken, renewTradeLogins, sessionNumber } from '@/services/session';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { sleepMs } from '@/utils/sleep';
import type { Remover } from '@/utils/types';

/** After returning to the app, the phone's network needs a moment to reconnect. */
const ACCOUNT_TEST_DELAY_MS = 1000;

export function followAppState(): Remover {
  const follow = (state: AppStateStatus) => {
    globalTaskScheduler.setAppState(state === 'active');
    if (state === 'active') void renewTradeLogins();
  };
  follow(currentAppState()); // Android may have recreated the window, and reported the return before this one listened
  return onAppStateChange((next) => {
    follow(next);
    if (next !== 'active') return;
    returnToForeground().catch((error) => console.error('Foreground request failed:', error));
  });
}

async function returnToForeground() {
  // Taken before the first wait, so that a login that changed during the token check or the delay
  // is noticed below and the account test is dropped.
  const session = sessionNumber();
  if (!(await getCapitalToken())) return;
  // Neither request is awaited: a slow answer doesn't postpone the account test.
  void reportForegroundApi({ isQuiet: true });
  void useAppStore.getState().getLatestVersionHandle({ isQuiet: true });
  useAppStore.getState().updateHeartbeatStatus({ lastCheckTime: 0 });
  await sleepMs(ACCOUNT_TEST_DELAY_MS);
  if (session !== sessionNumber()) return;
  await useAccountStore.getState().getHasLoginTradeAccountsHandle();
}
