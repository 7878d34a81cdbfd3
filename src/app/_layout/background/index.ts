/*
 * Starts the parts of the background work in the order of one list and combines their cleanups
 * into a single remover. The scheduler comes first, so it is already started when `followLogin`
 * adds its tasks.
 */
import { keepUploadingLogs } from '@/services/observability/clientLog/upload';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import { webSocketManager } from '@/services/realtime/webSocketManager';
import { announceChanges } from '@/stores/realtime/announceChanges';
import { followFunds } from '@/stores/realtime/followFunds';
import { followNotifications } from '@/stores/realtime/notifications';
import { removerOf } from '@/utils/removerOf';
import type { Remover } from '@/utils/types';
import { showConnectionStatus } from './connectionStatus';
import { followAppState } from './foreground';
import { followLogin } from './login';
import { describeTrackedUser, followDebugSwitch } from './observability';
import { loadPagesInAdvance } from './pages';
import { followRecovery } from './recovery';
import { followServers } from './servers';

/** Background work without a UI. Each function starts one part and returns its cleanup. */
const companions: readonly (() => Remover)[] = [
  startScheduler,
  followLogin,
  followAppState,
  showConnectionStatus,
  followServers,
  () => webSocketManager.initialize(),
  followNotifications,
  announceChanges,
  followFunds,
  followRecovery,
  keepUploadingLogs,
  describeTrackedUser,
  followDebugSwitch,
  loadPagesInAdvance,
];

/** Starts all background work. A part that throws doesn't stop the others. */
export function startBackgroundWork(): Remover {
  // Only errors thrown by the call itself end up in this `catch`. Work that a part does later, in
  // a timer or a promise, has to handle its own failures, as `loadPagesInAdvance` does.
  const removers = companions.map((start) => {
    try {
      return start();
    } catch (error) {
      console.error('Work in the background did not start:', error);
      // Keeps a gap in the list: a part that failed to start has no cleanup to run.
      return undefined;
    }
  });
  return removerOf(removers);
}

function startScheduler(): Remover {
  globalTaskScheduler.start();
  return () => globalTaskScheduler.stop();
}
