import { ensureAppHeartbeatTask, triggerImmediateHeartbeat } from '@/services/realtime/heartbeat';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import type { Remover } from '@/utils/types';

/** Loads what a logged-in user needs on every page: at the start of the app, and after each login. */
export function followLogin(): Remover {
  if (useGlobalStore.getState().loginStatus) loadForUser();
  return useGlobalStore.subscribe(({ loginStatus }, previous) => {
    if (!loginStatus || previous.loginStatus) return;
    useAccountStore.getState().resetAccountState();
    loadForUser();
    ensureAppHeartbeatTask(); // the login page has ended it
    void triggerImmediateHeartbeat();
  });
}

export function loadForUser() {
  const app = useAppStore.getState();
  void app.getBankListHandle();
  void app.getLatestVersionHandle();
  void app.getInstrumentMapHandle();
  void app.getSystemConfigHandle('appContext');
  void app.initUserInfo();
}
