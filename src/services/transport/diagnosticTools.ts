import type { Remover } from '@/utils/types';

/** The debug console, as far as requests are concerned. */
export interface DebugConsole {
  /** Whether the tester wants to see answers, too. */
  recordResponse: boolean;
  /** Returns the id of the new record. */
  addNetworkRequest(record: {
    endpoint: string;
    url: string;
    method: string;
    payload: unknown;
    options: Record<string, unknown>;
  }): string;
  updateNetworkRequest(
    id: string,
    fields: { status?: number; duration?: number; response?: unknown; error?: string },
  ): void;
}

/** Numbers of pending requests. */
export interface HttpInFlightSnapshot {
  inFlightTotal: number;
  inFlightSameHost: number;
  inFlightPeak: number;
}

/** What is known of a slow request at the moment it is reported. Times are epoch ms. */
export interface SlowRequestFacts {
  endpoint: string;
  method: string;
  phase: 'inflight' | 'stuck' | 'completed';
  requestStartTime: number;
  /** 0 until the request was sent. */
  fetchInvokeTime: number;
  fetchResolvedTime?: number;
  inFlightSnapshot: HttpInFlightSnapshot;
  inFlightPeak: number;
  tokenRefreshBlocking: boolean;
  waitedForRefreshMs: number;
  hadRetry: boolean;
  /** Once the request has ended. */
  totalMs?: number;
}

type RequestName = { endpoint: string; method: string };

/** Callbacks that observe requests. One that throws doesn't change the outcome of a request. */
export interface DiagnosticTools {
  /** Nothing while the console isn't recording. */
  getGlobalDebugConsole(): DebugConsole | null | undefined;

  /** Writes an entry of the client log. */
  networkError(message: string, error: Error, context: Record<string, unknown>): void;

  /** Counts a pending request, by URL. */
  enterHttpInFlight(url: string): HttpInFlightSnapshot;
  leaveHttpInFlight(url: string): void;
  reportHttpSlowInFlight(facts: SlowRequestFacts): void;
  /** True when reported: then nothing more is said about this request's slowness. */
  reportHttpSlowStuck(facts: SlowRequestFacts): boolean;
  reportHttpSlowCompleted(facts: SlowRequestFacts): void;
  reportHttp4xxStatus(status: number, request: RequestName): void;
  bumpHttp5xxAggregate(endpoint: string, status: number, method: string): void;
  reportHttpTransportFailure(error: unknown, request: RequestName, tags?: Record<string, string>): void;

  /** Endpoints whose duration doesn't count for the choice of server. */
  isSpeedTestExcludedEndpoint(endpoint: string): boolean;
  reportPostSwitchBusinessRequest(endpoint: string): void;
  reportPostSwitchAuthFailure(endpoint: string): void;
  reportSlowRequest(request: { endpoint: string; duration: number }): void;
}

const noop = () => {};
const nothingInFlight: HttpInFlightSnapshot = { inFlightTotal: 0, inFlightSameHost: 0, inFlightPeak: 0 };

const noopTools: DiagnosticTools = {
  getGlobalDebugConsole: () => null,
  networkError: noop,
  enterHttpInFlight: () => nothingInFlight,
  leaveHttpInFlight: noop,
  reportHttpSlowInFlight: noop,
  reportHttpSlowStuck: () => false,
  reportHttpSlowCompleted: noop,
  reportHttp4xxStatus: noop,
  bumpHttp5xxAggregate: noop,
  reportHttpTransportFailure: noop,
  isSpeedTestExcludedEndpoint: () => false,
  reportPostSwitchBusinessRequest: noop,
  reportPostSwitchAuthFailure: noop,
  reportSlowRequest: noop,
};

export const diagnosticTools: DiagnosticTools = { ...noopTools };

/** Registers callbacks; each module registers its own. The remover puts no-ops in their place. */
export function connectDiagnostics(tools: Partial<DiagnosticTools>): Remover {
  const names = Object.keys(tools) as (keyof DiagnosticTools)[];
  const connect = (from: (name: keyof DiagnosticTools) => unknown) =>
    void Object.assign(diagnosticTools, Object.fromEntries(names.map((name) => [name, from(name)])));
  connect((name) => withoutThrowing(tools[name] as Tool, noopTools[name] as Tool));
  return () => connect((name) => noopTools[name]);
}

type Tool = (...facts: unknown[]) => unknown;

/** Catches what a callback throws, so that no request fails because of it. */
const withoutThrowing =
  (tool: Tool, silent: Tool): Tool =>
  (...facts) => {
    try {
      return tool(...facts);
    } catch (error) {
      console.error('A diagnostic tool failed:', error);
      return silent(...facts);
    }
  };
