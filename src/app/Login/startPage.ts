import { fetchEncryptionPubkey } from '@/services/http/encryption';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import { webSocketManager } from '@/services/realtime/webSocketManager';
import { emitterStore } from '@/services/session';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';

/** Goes on without a login, and nobody would start it again. */
const LOG_UPLOAD_TASK = 'log-upload';

/**
 * Stops what an earlier login left running and gets ready for the next one. Runs whenever the login page comes on
 * screen, also from a page that it has opened itself.
 */
export function startLoginPage(): void {
  void fetchEncryptionPubkey({ forceRefresh: true });
  emitterStore.reset();
  for (const { id } of globalTaskScheduler.getAllTasks()) {
    if (id !== LOG_UPLOAD_TASK) globalTaskScheduler.removeTask(id);
  }
  webSocketManager.cleanup();
  useGlobalStore.getState().setLoginStatus(false);
  const app = useAppStore.getState();
  app.updateHeartbeatStatus({ isOnline: true, lastCheckTime: 0, consecutiveFailures: 0 });
  void app.getSystemConfigHandle('login');
}
