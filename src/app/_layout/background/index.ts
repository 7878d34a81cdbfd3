import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import { webSocketManager } from '@/services/realtime/webSocketManager';
import { useAppStore } from '@/stores/app';
import { followNotifications } from '@/stores/realtime/notifications';
import type { Remover } from '@/utils/types';
import { followAppState } from './foreground';
import { followHeartbeat } from './heartbeat';
import { followLogin } from './login';
import { followRecovery } from './recovery';
import { followServers } from './servers';

/** What the app does without a screen, each until its remover is called. */
const companions: readonly (() => Remover)[] = [
  startScheduler,
  restoreConfiguration,
  followLogin,
  followAppState,
  followHeartbeat,
  followServers,
  () => webSocketManager.initialize(),
  followNotifications,
  followRecovery,
];

/** Starts all of it. One that fails doesn't keep the others from working. */
export function startBackgroundWork(): Remover {
  const removers = companions.map((start) => {
    try {
      return start();
    } catch (error) {
      console.error('Work in the background did not start:', error);
      return undefined;
    }
  });
  return () => {
    for (const remove of removers) remove?.();
  };
}

function startScheduler(): Remover {
  globalTaskScheduler.start();
  return () => globalTaskScheduler.stop();
}

/** At once, because the choice of pages depends on it; a new one follows with the login. */
function restoreConfiguration(): Remover {
  void useAppStore.getState().initSystemConfig();
  return () => {};
}
