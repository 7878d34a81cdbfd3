import type { IncomingHttpHeaders } from 'node:http';

/** A recorded request. */
export interface RecordedRequest {
  method: string;
  /** The full path without the query. */
  path: string;
  query: unknown;
  headers: IncomingHttpHeaders;
  body: unknown;
  /** The decrypted credentials of the body, by field name. */
  decrypted?: Record<string, string | undefined>;
  /** Null until a response was sent; stays null when the connection was dropped. */
  status: number | null;
  /** Arrival, in epoch milliseconds. */
  time: number;
}

/** Changes the next responses of one path. */
export interface Rule {
  path: string;
  method?: string;
  /** The number of responses; by default all until the rules are deleted. */
  times?: number;
  /** Without `status` and `body`, delays the real response. */
  delayMs?: number;
  status?: number;
  /** A text goes out as it is, anything else as JSON. */
  body?: unknown;
  /** Closes the connection without a response. */
  drop?: boolean;
}

/** The app polls all day, and only recent requests are of interest. */
const KEPT_REQUESTS = 5000;

export class Traffic {
  requests: RecordedRequest[] = [];
  rules: Rule[] = [];

  record(request: RecordedRequest) {
    this.requests.push(request);
    if (this.requests.length > KEPT_REQUESTS) this.requests.shift();
  }

  /** The oldest matching rule with responses left; decrements their number. */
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
