import { isDevOrTestApp } from '@/config/buildSettings';
import { connectDiagnostics } from '@/services/transport/diagnosticTools';
import { startClientLog } from './clientLog';
import { setRecordingActive } from './debugConsole';
import { enterHttpInFlight, leaveHttpInFlight } from './inFlight';

/**
 * Watches from now on for what goes wrong. Call it before anything else; it is small, because the first page waits for
 * it. Error tracking follows with the server's configuration.
 */
export function startObservability(): void {
  startClientLog();
  if (isDevOrTestApp) setRecordingActive(true);
  connectDiagnostics({ enterHttpInFlight, leaveHttpInFlight });
}
