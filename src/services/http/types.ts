import type { Id } from '@/utils/id';

/** What every server call resolves to. A call never throws. */
export interface ApiResult<Data = unknown> {
  /** True for every failure, a 404 and a request without answer included. */
  error: boolean;
  success: boolean;
  /** The body as the service shapes it; null on failure, and when the body could not be read. */
  data: Data | null;
  /** Done, or there is nothing: the body was empty, `null` or the word "success", and not merely unreadable. */
  isEmpty?: boolean;
  /** The server's own text of a refusal; absent when no answer came. */
  message?: string;
  /** The HTTP status of an error response. */
  status?: number;
  /**
   * The client has shown no toast for this failure: it leaves 404 and 409 to the caller, and on pages for logged-in
   * users also a request without response. During a forced logout it shows none at all.
   */
  noToastShown?: boolean;
  /**
   * Sent without getting a clear response: none, a web page, or a server error that may have come afterwards. The server
   * may have done it, so don't call it failed; ask to check.
   */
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
  /** Second-factor token earned with a verification code; sent in place of the one earned with the trade password. */
  secondFactor?: string;
  /**
   * For a request that continues earlier work: the `sessionNumber()` under which the user began it. After a logout or
   * another login it isn't sent, so the next customer on this phone can't finish the previous one's work.
   */
  session?: number;
  /** The token of a login that has already ended in the app: sent as it is, never refreshed. */
  endedLoginToken?: string;
}

/** `isQuiet` for requests that the app sends by itself: no loading state, and no toast on failure. */
export type QuietRequest = Pick<CallOptions, 'isQuiet'>;

/** For a request on behalf of a trade account. */
export interface AccountOptions extends CallOptions {
  /** The account's party code. Token and second factor are those of its login when the request goes out. */
  account: Id;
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
