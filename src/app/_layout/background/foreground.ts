import { currentAppState, onAppStateChange } from '@/platform/appState';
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
  globalTaskScheduler.setAppState(currentAppState() === 'active');
  return onAppStateChange((next) => {
    globalTaskScheduler.setAppState(next === 'active');
    if (next !== 'active') return;
    void renewTradeLogins(); // before anything tests them: an expired login is ended, unless it is being renewed
    returnToForeground().catch((error) => console.error('Foreground request failed:', error));
  });
}

async function returnToForeground() {
  const session = sessionNumber();
  if (!(await getCapitalToken())) return;
  void reportForegroundApi({ isQuiet: true });
  void useAppStore.getState().getLatestVersionHandle({ isQuiet: true });
  useAppStore.getState().updateHeartbeatStatus({ lastCheckTime: 0 });
  await sleepMs(ACCOUNT_TEST_DELAY_MS);
  if (session !== sessionNumber()) return;
  await useAccountStore.getState().getHasLoginTradeAccountsHandle({ isQuiet: true });
}
