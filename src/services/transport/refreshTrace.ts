/*
 * Follows one token refresh: calling traceRefresh starts the clock and opens a console record,
 * which the returned callbacks complete with the outcome.
 */
import { diagnosticTools as tools } from './diagnosticTools';
import type { TextAnswer } from './timedGet';

/** Reports the refresh of a token to the diagnostic tools. A response with tokens is never shown. */
export function traceRefresh(endpoint: string, url: string) {
  const start = Date.now();
  // Held for the whole refresh, so the record's id goes back to the console that issued it.
  const debugConsole = tools.getGlobalDebugConsole();
  const options = { headers: { 'Content-Type': 'application/json' } };
  const record = debugConsole?.addNetworkRequest({ endpoint, url, method: 'GET', payload: null, options });
  const show = (fields: { status?: number; response?: unknown; error?: string }) =>
    record && debugConsole?.updateNetworkRequest(record, { ...fields, duration: Date.now() - start });

  return {
    answered({ status, ok, text }: TextAnswer): void {
      // With recording on, a 401 shows its text, but a 200 only status and duration, as its text
      // may hold tokens.
      show({ status, ...(debugConsole?.recordResponse && !ok && { response: text }) });
    },
    failed(error: unknown): void {
      show({ error: error instanceof Error ? error.message : String(error) });
      tools.reportHttpTransportFailure(error, { endpoint, method: 'GET' }, { http_phase: 'refresh_token' });
    },
  };
}
