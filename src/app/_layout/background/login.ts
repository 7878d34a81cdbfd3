import { setupHeartbeat, triggerImmediateHeartbeat } from '@/services/realtime/heartbeat';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import { renewTradeLogins } from '@/services/session';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import type { Remover } from '@/utils/types';

/** Starts what belongs to a login at the start of the app and after each login, and ends it with the login. */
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
  const removers = [setupHeartbeat(), keepTradeLogins(), loadProfile()];
  return () => {
    for (const remove of removers) remove();
  };
}

/** What a user needs on every page, beside the profile. */
export function loadStartData(): void {
  const app = useAppStore.getState();
  void app.getBankListHandle();
  void app.getLatestVersionHandle();
  void app.getInstrumentMapHandle();
  void app.getSystemConfigHandle();
}

/** The server names its users: without the profile there are no notifications, so it is asked for until it is there. */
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
