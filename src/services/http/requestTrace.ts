import { isRefreshing } from '@/services/session/refresh';
import { type SlowRequestFacts, diagnosticTools as tools } from '@/services/transport/diagnosticTools';
import { type Refusal, refusalText } from './failures';
import type { FetchOptions } from './types';

const SLOW_MS = 5_000;
const STUCK_MS = 10_000;
/** Throttles the reports of requests without response: when the network is down, all of them fail. */
const TRANSPORT_REPORT_INTERVAL_MS = 30_000;

let lastTransportReport = Number.NEGATIVE_INFINITY;

/** Reports one request to the diagnostic tools. The client calls the methods in this order. */
export class RequestTrace {
  private readonly method: string;
  private readonly startTime = Date.now();
  private readonly debugConsole = tools.getGlobalDebugConsole();
  /** The log upload isn't logged: otherwise each failed upload would add to the log. */
  private readonly isLogUpload: boolean;
  private url = '';
  private record = '';
  private timers: ReturnType<typeof setTimeout>[] = [];
  private stuckReported = false;
  private transportFailed = false;
  private facts: Omit<SlowRequestFacts, 'phase'>;

  constructor(
    private readonly endpoint: string,
    private readonly options: FetchOptions,
  ) {
    this.method = options.method ?? 'GET';
    this.isLogUpload = endpoint.includes('/qelTrsManager/v1/log/pushLog');
    this.facts = {
      endpoint,
      method: this.method,
      requestStartTime: this.startTime,
      fetchInvokeTime: 0,
      inFlightSnapshot: { inFlightTotal: 0, inFlightSameHost: 0, inFlightPeak: 0 },
      inFlightPeak: 0,
      tokenRefreshBlocking: isRefreshing(),
      waitedForRefreshMs: 0,
      hadRetry: false,
    };
  }

  /** Before sending, or after a 401. */
  async duringRefresh<Outcome>(refresh: Promise<Outcome>): Promise<Outcome> {
    const start = Date.now();
    this.facts.tokenRefreshBlocking = true;
    const outcome = await refresh;
    this.facts.waitedForRefreshMs += Date.now() - start;
    return outcome;
  }

  sending(url: string): void {
    this.url = url;
    const { endpoint, method } = this;
    this.record =
      this.debugConsole?.addNetworkRequest({ endpoint, url, method, ...shownToTesters(this.options) }) ?? '';
    const inFlightSnapshot = tools.enterHttpInFlight(url);
    Object.assign(this.facts, {
      fetchInvokeTime: Date.now(),
      inFlightSnapshot,
      inFlightPeak: inFlightSnapshot.inFlightPeak,
    });
    if (this.isLogUpload) return; // a slow one must not become an issue of its own
    this.timers = [
      setTimeout(() => tools.reportHttpSlowInFlight({ ...this.facts, phase: 'inflight' }), SLOW_MS),
      setTimeout(() => {
        this.stuckReported = tools.reportHttpSlowStuck({ ...this.facts, phase: 'stuck' });
      }, STUCK_MS),
    ];
  }

  /** Response headers have arrived, at the first or the second attempt. */
  answered(): void {
    this.facts.fetchResolvedTime = Date.now();
  }

  /** An error response, at the first or the second attempt. */
  refused({ status, statusText }: Refusal): void {
    const { endpoint, method, url, isLogUpload } = this;
    const { hadRetry } = this.facts;
    if (!isLogUpload) {
      if (!hadRetry && (status === 404 || status >= 500)) {
        const error = new Error(`HTTP ${status}: ${statusText}`);
        tools.networkError(`HTTP请求失败 - ${status}`, error, { endpoint, status, url, method });
      }
      if (status >= 500) tools.bumpHttp5xxAggregate(endpoint, status, method);
      if (status >= 400 && status < 500) tools.reportHttp4xxStatus(status, { endpoint, method });
    }
  }

  /** A 401 that a new token doesn't cure. */
  staysUnauthorized(): void {
    tools.reportPostSwitchAuthFailure(this.endpoint);
  }

  retrying(): void {
    this.facts.hadRetry = true;
  }

  /** No response. */
  failed(error: unknown, aborted: boolean): void {
    const { endpoint, method, url } = this;
    this.transportFailed = aborted || this.facts.fetchInvokeTime > 0;
    if (!aborted && !this.isLogUpload && Date.now() - lastTransportReport > TRANSPORT_REPORT_INTERVAL_MS) {
      tools.networkError('网络请求失败', toError(error), { endpoint, url, method, debounced: true });
      tools.reportHttpTransportFailure(error, { endpoint, method });
      lastTransportReport = Date.now();
    }
    this.show({ error: toError(error).message });
  }

  /** What the debug console shows in the end. */
  showSuccess(status: number, data: unknown): void {
    this.show({ status, ...(this.debugConsole?.recordResponse && { response: data }) });
  }

  showRefusal(refusal: Refusal): void {
    this.show({ status: refusal.status, error: refusalText(refusal) });
  }

  private show(fields: { status?: number; response?: unknown; error?: string }): void {
    if (this.record) this.debugConsole?.updateNetworkRequest(this.record, { ...fields, duration: this.duration() });
  }

  /** Called for every outcome. */
  ended(): void {
    const { endpoint, facts } = this;
    for (const timer of this.timers) clearTimeout(timer);
    if (facts.fetchInvokeTime) tools.leaveHttpInFlight(this.url);
    if (tools.isSpeedTestExcludedEndpoint(endpoint)) return;
    const duration = this.duration();
    tools.reportPostSwitchBusinessRequest(endpoint);
    tools.reportSlowRequest({ endpoint, duration });
    if (duration >= SLOW_MS && facts.fetchInvokeTime && !this.stuckReported && !this.transportFailed) {
      tools.reportHttpSlowCompleted({ ...facts, phase: 'completed', totalMs: duration });
    }
  }

  private duration(): number {
    return Date.now() - this.startTime;
  }
}

const toError = (error: unknown) => (error instanceof Error ? error : new Error(String(error)));

/** Body and options of a request as the debug console shows them: without credentials. */
const shownToTesters = ({
  body,
  method: _method,
  session: _session,
  secondFactor: _secondFactor,
  endedLoginToken: _endedLoginToken,
  ...options
}: FetchOptions) => ({
  payload: body instanceof FormData ? '[FormData]' : body,
  options,
});
