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
   * The client has shown no toast for this failure: it leaves 404 and 409 to the caller, and on pages for logged-in users
   * also a request without response. While a forced logout shows, it tells of none.
   */
  noToastShown?: boolean;
  /** Sent under a login without getting a response, so the server may have done it. Don't call it failed; ask to check. */
  mayBeDone?: boolean;
  /** Not done, because the login that it belongs to has ended: not sent any more, or refused for that. */
  lostLogin?: boolean;
  headers?: Headers;
}

/**
 * Whose login the server asks for: the app user's ("capital"), one trade account's ("trade"), whichever of the two the
 * question concerns ("either"), or none ("public"). With "capitalWithFactor" the app user asks, and the trade account
 * concerned consents with its second factor.
 */
export type Access = 'capital' | 'trade' | 'either' | 'capitalWithFactor' | 'public';

/** What a caller may say about one request. */
export interface CallOptions {
  signal?: AbortSignal;
  /** Another server than the one in use by the time the request goes out. */
  baseUrl?: string;
  /** No toast on failure. */
  isQuiet?: boolean;
  /** Earned by a code; it takes the place of the one that the trade password has earned. */
  secondFactor?: string;
  /**
   * The `sessionNumber()` under which the user began what this request goes on with. Under another one it isn't sent: the
   * next customer on this phone must not finish the work of the one before.
   */
  session?: number;
  /** Of a login that the app has ended already: goes out as it is and is never renewed. */
  endedLoginToken?: string;
}

/** For a request on behalf of a trade account. */
export interface AccountOptions extends CallOptions {
  /** The account's party code. Token and second factor are those of its login when the request goes out. */
  account: string;
}

type QueryValue = string | number | boolean | null | undefined;

export interface FetchOptions extends CallOptions, Partial<AccountOptions> {
  /** Query parameters are added only when this is exactly "GET". */
  method?: string;
  /** Multipart forms go out as they are, anything else as JSON text. */
  body?: unknown;
  params?: Record<string, QueryValue | QueryValue[]>;
  /** "capital" by default. */
  access?: Access;
  /** Those of the API catalogue always have one. */
  timeoutMs?: number;
}

/** One endpoint of the API catalogue as a function. */
export type ApiCall<Body, Answer> = (body: Body, options?: CallOptions) => Promise<ApiResult<Answer>>;
