import { isDevOrTestApp } from '@/config/buildSettings';
import { connectDiagnostics } from '@/services/transport/diagnosticTools';
import { startClientLog } from './clientLog';
import { setRecordingActive } from './debugConsole';
import { watchStart } from './errorTracking';
import { enterHttpInFlight, leaveHttpInFlight } from './inFlight';

/**
 * Watches from now on for what goes wrong. Call it before anything else; it is small, because the first page waits for
 * it. Error tracking itself follows when the stored or the server's configuration asks for it.
 */
export function startObservability(): void {
  startClientLog();
  if (isDevOrTestApp) setRecordingActive(true);
  watchStart();
  connectDiagnostics({ enterHttpInFlight, leaveHttpInFlight });
}
