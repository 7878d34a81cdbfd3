import { setupHeartbeat, triggerImmediateHeartbeat } from '@/services/realtime/heartbeat';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import { renewTradeLogins } from '@/services/session';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { removerOf } from '@/utils/removerOf';
import type { Remover } from '@/utils/types';

/** Starts the background work of a login when the app starts and after each login, and stops it at the logout. */
export function followLogin(): Remover {
  let end = useGlobalStore.getState().loginStatus ? startLoginWork() : undefined;
  const stopFollowing = useGlobalStore.subscribe(({ loginStatus }, previous) => {
    if (loginStatus === previous.loginStatus) return;
    end?.();
    end = loginStatus ? startLoginWork() : undefined;
    if (loginStatus) void triggerImmediateHeartbeat();
  });
  return () => {
    stopFollowing();
    end?.();
  };
}

function startLoginWork(): Remover {
  loadStartData();
  return removerOf([setupHeartbeat(), keepTradeLogins(), loadProfile()]);
}

/** Data for all pages, apart from the profile. The user hasn't asked for it, so failures show no toast. */
export function loadStartData(): void {
  const app = useAppStore.getState();
  void app.getBankListHandle({ isQuiet: true });
  void app.getLatestVersionHandle({ isQuiet: true });
  void app.getInstrumentMapHandle({ isQuiet: true });
  void app.getSystemConfigHandle();
}

/** Retries until the profile is loaded: notifications need the user name from it. */
function loadProfile(): Remover {
  const load = async () => {
    if (await useAppStore.getState().initUserInfo()) remove();
  };
  const remove = globalTaskScheduler.addTask({
    id: 'user-profile',
    checkInterval: 10_000,
    category: 'app-login',
    executor: load,
  });
  void load();
  return remove;
}

const keepTradeLogins = (): Remover =>
  globalTaskScheduler.addTask({
    id: 'hasLoginTradeAccountTask',
    checkInterval: 20_000,
    jitterMs: 500,
    priority: 3,
    category: 'app-tradeAccount',
    executor: renewTradeLogins,
  });
