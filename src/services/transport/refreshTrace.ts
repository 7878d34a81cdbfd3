import { diagnosticTools as tools } from './diagnosticTools';
import type { TextAnswer } from './timedGet';

/** Tells the diagnostic tools how the refresh of a token fares. Its answer is never shown when it holds tokens. */
export function traceRefresh(endpoint: string, url: string) {
  const start = Date.now();
  const debugConsole = tools.getGlobalDebugConsole();
  const options = { headers: { 'Content-Type': 'application/json' } };
  const record = debugConsole?.addNetworkRequest({ endpoint, url, method: 'GET', payload: null, options });
  const show = (fields: { status?: number; response?: unknown; error?: string }) =>
    record && debugConsole?.updateNetworkRequest(record, { ...fields, duration: Date.now() - start });

  return {
    answered({ status, ok, text }: TextAnswer): void {
      show({ status, ...(debugConsole?.recordResponse && !ok && { response: text }) });
    },
    failed(error: unknown): void {
      show({ error: error instanceof Error ? error.message : String(error) });
      tools.reportHttpTransportFailure(error, { endpoint, method: 'GET' }, { http_phase: 'refresh_token' });
    },
  };
}
