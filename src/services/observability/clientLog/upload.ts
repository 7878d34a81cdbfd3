/*
 * Sends the log entries waiting on the phone to the server, through a scheduled task with a
 * five-minute check interval or directly on request. Both ways share one promise, so a single
 * upload runs at a time. An upload fetches the entries, joins them with the user, device and
 * client information read at that moment, pushes them in one request and tells the stored log the
 * outcome.
 */
import { OTHER_INFO_STORAGE_KEY, USER_INFO_STORAGE_KEY } from '@/config/storageKeys';
import { getDeviceId } from '@/platform/deviceId';
import { readJson } from '@/platform/storage';
import { pushLogApi } from '@/services/http/api/system';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import type { Remover } from '@/utils/types';
import { entriesSent, entriesToSend } from './storedLog';
import { type LogSender, toUploadRecord } from './uploadRecord';

export const keepUploadingLogs = (): Remover =>
  globalTaskScheduler.addTask({
    id: 'log-upload',
    checkInterval: 5 * 60_000,
    category: 'log',
    priority: 8,
    canRunAtBackground: true,
    executor: async () => {
      try {
        const count = await uploadLogsImmediately();
        if (count > 0) console.log(`日志上传成功: ${count} 条`);
      } catch (error) {
        console.error('日志上传任务执行失败:', error); // the next run sends the same entries
      }
    },
  });

let uploading: Promise<number> | undefined;
const config = { enableUpload: true };

/** Without uploads the entries stay on the phone. */
export const updateConfig = (changes: Partial<typeof config>): void => void Object.assign(config, changes);

export const getUploadStatus = () => ({ isUploading: uploading !== undefined });

/** Resolves to how many entries the server has taken; those are no longer on the phone. Rejects when it took none. */
export function uploadLogsImmediately(): Promise<number> {
  // Callers that come during an upload get the same promise, so the same entries aren't pushed
  // twice in parallel. It is cleared after a failure too; otherwise later calls would keep getting
  // the old rejection.
  uploading ??= upload().finally(() => {
    uploading = undefined;
  });
  return uploading;
}

async function upload(): Promise<number> {
  if (!config.enableUpload) return 0;
  const entries = await entriesToSend();
  if (entries.length === 0) return 0;
  let isTaken = false;
  try {
    const sender = await describeSender();
    const records = entries.map((entry) => toUploadRecord(entry, sender));
    const { success, message } = await pushLogApi(records, { isQuiet: true });
    if (!success) throw new Error(message || '服务器无响应');
    isTaken = true;
  } finally {
    // Also reached when reading the sender or the push throws, then with false; the error still
    // goes on to the caller.
    await entriesSent(isTaken);
  }
  return entries.length;
}

async function describeSender(): Promise<LogSender> {
  const [{ username }, deviceId, clientInformation] = await Promise.all([
    readJson<{ username?: string }>(USER_INFO_STORAGE_KEY, {}),
    getDeviceId(),
    readJson<Record<string, unknown>>(OTHER_INFO_STORAGE_KEY, {}),
  ]);
  return { username, deviceId, clientInformation };
}
