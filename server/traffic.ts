import type { IncomingHttpHeaders } from 'node:http';

/** One request as it arrived. */
export interface RecordedRequest {
  method: string;
  /** Whole, and without the query. */
  path: string;
  query: unknown;
  headers: IncomingHttpHeaders;
  body: unknown;
  /** The credentials of the body in clear, under the members' own names. */
  decrypted?: Record<string, string | undefined>;
  /** Null while no response was sent, and for good when the connection was dropped. */
  status: number | null;
  /** Arrival, in epoch milliseconds. */
  time: number;
}

/** Changes the next responses of one path. */
export interface Rule {
  path: string;
  method?: string;
  /** How many responses; without it all until the rules are deleted. */
  times?: number;
  /** With nothing else, the real response is delayed. */
  delayMs?: number;
  status?: number;
  /** A text goes out as it is, anything else as JSON. */
  body?: unknown;
  /** Closes the connection without a response. */
  drop?: boolean;
}

/** An app polls all day long; nobody reads further back. */
const KEPT_REQUESTS = 5000;

export class Traffic {
  requests: RecordedRequest[] = [];
  rules: Rule[] = [];

  record(request: RecordedRequest) {
    this.requests.push(request);
    if (this.requests.length > KEPT_REQUESTS) this.requests.shift();
  }

  /** The oldest rule that matches and has responses left; it counts as used. */
  takeRule(method: string, path: string): Rule | undefined {
    const rule = this.rules.find(
      (candidate) =>
        candidate.path === path &&
        (!candidate.method || candidate.method.toUpperCase() === method) &&
        (candidate.times === undefined || candidate.times > 0),
    );
    if (rule?.times !== undefined) rule.times--;
    return rule;
  }
}
