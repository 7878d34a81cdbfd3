import { connectDiagnostics } from '@/services/http/diagnosticTools';
import { startClientLog } from './clientLog';
import { enterHttpInFlight, leaveHttpInFlight } from './inFlight';

export { keepUploadingLogs, LogManager } from './clientLog';
export { applySentryFromSystemVariable, applySentryUserContext } from './errorTracking';

/** Watches from now on for what goes wrong. Call it first, once; the server's configuration decides on the rest. */
export function startObservability(): void {
  startClientLog();
  connectDiagnostics({ enterHttpInFlight, leaveHttpInFlight });
}
