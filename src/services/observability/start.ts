import { isDevOrTestApp } from '@/config/buildSettings';
import { connectDiagnostics } from '@/services/transport/diagnosticTools';
import { startClientLog } from './clientLog';
import { setRecordingActive } from './debugConsole';
import { watchStart } from './errorTracking';
import { enterHttpInFlight, leaveHttpInFlight } from './inFlight';

/**
 * Starts to log errors. Call it before anything else, and keep it small: the first page waits for it. The error tracker
 * loads later, when the stored or the server's configuration asks for it.
 */
export function startObservability(): void {
  startClientLog();
  if (isDevOrTestApp) setRecordingActive(true);
  watchStart();
  connectDiagnostics({ enterHttpInFlight, leaveHttpInFlight });
}
