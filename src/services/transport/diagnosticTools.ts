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

/** How many requests are on their way. */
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

/** Those who want to know how requests fare. None of them may fail or change the outcome of a request. */
export interface DiagnosticTools {
  /** Nothing while the console isn't recording. */
  getGlobalDebugConsole(): DebugConsole | null | undefined;

  /** Writes an entry of the client log. */
  networkError(message: string, error: Error, context: Record<string, unknown>): void;

  /** Counts a request in, by the address it goes to. */
  enterHttpInFlight(url: string): HttpInFlightSnapshot;
  leaveHttpInFlight(url: string): void;
  reportHttpSlowInFlight(facts: SlowRequestFacts): void;
  /** True when reported: then nothing more is said about this request's slowness. */
  reportHttpSlowStuck(facts: SlowRequestFacts): boolean;
  reportHttpSlowCompleted(facts: SlowRequestFacts): void;
  reportHttp4xxStatus(status: number, request: RequestName): void;
  bumpHttp5xxAggregate(endpoint: string, status: number, method: string): void;
  reportHttpTransportFailure(error: unknown, request: RequestName, tags?: Record<string, string>): void;

  /** The choice of server: some endpoints say nothing about how well a server serves. */
  isSpeedTestExcludedEndpoint(endpoint: string): boolean;
  reportPostSwitchBusinessRequest(endpoint: string): void;
  reportPostSwitchAuthFailure(endpoint: string): void;
  reportSlowRequest(request: { endpoint: string; duration: number }): void;
}

const nobody = () => {};
const nothingInFlight: HttpInFlightSnapshot = { inFlightTotal: 0, inFlightSameHost: 0, inFlightPeak: 0 };

const silentTools: DiagnosticTools = {
  getGlobalDebugConsole: () => null,
  networkError: nobody,
  enterHttpInFlight: () => nothingInFlight,
  leaveHttpInFlight: nobody,
  reportHttpSlowInFlight: nobody,
  reportHttpSlowStuck: () => false,
  reportHttpSlowCompleted: nobody,
  reportHttp4xxStatus: nobody,
  bumpHttp5xxAggregate: nobody,
  reportHttpTransportFailure: nobody,
  isSpeedTestExcludedEndpoint: () => false,
  reportPostSwitchBusinessRequest: nobody,
  reportPostSwitchAuthFailure: nobody,
  reportSlowRequest: nobody,
};

export const diagnosticTools: DiagnosticTools = { ...silentTools };

/** Each tool is connected by the module it belongs to. The remover brings back the silence. */
export function connectDiagnostics(tools: Partial<DiagnosticTools>): Remover {
  const names = Object.keys(tools) as (keyof DiagnosticTools)[];
  const connect = (from: (name: keyof DiagnosticTools) => unknown) =>
    void Object.assign(diagnosticTools, Object.fromEntries(names.map((name) => [name, from(name)])));
  connect((name) => harmless(tools[name] as Tool, silentTools[name] as Tool));
  return () => connect((name) => silentTools[name]);
}

type Tool = (...facts: unknown[]) => unknown;

/** A request that went well must not fail because of a tool that watches it. */
const harmless =
  (tool: Tool, silent: Tool): Tool =>
  (...facts) => {
    try {
      return tool(...facts);
    } catch (error) {
      console.error('A diagnostic tool failed:', error);
      return silent(...facts);
    }
  };
