import { onUncaughtError, onUnhandledRejection } from '@/platform/uncaughtErrors';
import { connectDiagnostics } from '@/services/transport/diagnosticTools';
import { createEntry, type LogMetadata, type Occurrence, setUserId } from './entry';
import type { LogType } from './logTypes';
import { addEntry } from './storedLog';

/** Never throws: logging an error must not cause another one. */
async function record(occurrence: Occurrence): Promise<void> {
  try {
    await addEntry(createEntry(occurrence));
  } catch (error) {
    console.error('保存日志失败:', error);
  }
}

const recorder =
  (type: LogType) =>
  (message: string, error?: unknown, metadata?: LogMetadata): void =>
    void record({ type, message, error, metadata });

/** Goes nowhere: the log leaves the phone, so it holds only what is needed to find a fault. */
const unrecorded = (_message: string, _metadata?: LogMetadata): void => {};

/** The app's own record of failures and a few user actions. It stays on the phone until the server has it. */
export const LogManager = {
  setUserId,
  debug: unrecorded,
  info: unrecorded,
  warn: unrecorded,
  error: recorder('runtime_error'),
  networkError: recorder('network_error'),
  crash: recorder('crash'),
  userAction: (message: string, metadata?: LogMetadata): void =>
    void record({ type: 'user_action', message, metadata }),
};

/** From now on logs uncaught errors, unhandled rejections and failures that the HTTP client reports. */
export function startClientLog(): void {
  connectDiagnostics({ networkError: LogManager.networkError });
  onUncaughtError(({ error, ...place }) => LogManager.error('未捕获的脚本错误', error, place));
  onUnhandledRejection((reason) => LogManager.error('未处理的Promise拒绝', reason));
}
