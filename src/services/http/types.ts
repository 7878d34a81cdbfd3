/** What every server call resolves to. A call never throws. */
export interface ApiResult<Data = unknown> {
  /** True for every failure, a 404 and a request without answer included. */
  error: boolean;
  success: boolean;
  /** The body as the service shapes it; null on failure, and when the body could not be read. */
  data: Data | null;
  /** The server's own text of a refusal; absent when no answer came. */
  message?: string;
  /** Of a refusal. */
  status?: number;
  /**
   * A failure that the user hasn't heard of. The client leaves 404 and 409 to the caller, and on pages for logged-in users
   * also a request without answer.
   */
  isUntold?: boolean;
  headers?: Headers;
}

type QueryValue = string | number | boolean | null | undefined;

export interface FetchOptions {
  /** Query parameters are added only when this is exactly "GET". */
  method?: string;
  /** Multipart forms go out as they are, anything else as JSON text. */
  body?: unknown;
  params?: Record<string, QueryValue | QueryValue[]>;
  /** A caller's "Authorization" decides whose login the request belongs to. */
  headers?: Record<string, string>;
  /** A public endpoint: no token is added or refreshed. */
  passToken?: boolean;
  signal?: AbortSignal;
  /** Another server than the one in use by the time the request goes out. */
  baseUrl?: string;
  /** The user has moved on and hears of no failure. */
  isQuiet?: boolean;
}

/** One endpoint of the API catalogue as a function. */
export type ApiCall<Body, Answer> = (body: Body, options?: FetchOptions) => Promise<ApiResult<Answer>>;
