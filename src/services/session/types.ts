import type { Id } from '@/utils/id';
/** Whose login: the app user's, or that of one trade account. */
export type LoginOwner = 'capital' | { partyCode: Id };

/** The server's response to a login, stored unchanged. */
export interface TokenInfo {
  token: string;
  refreshToken?: string;
  /** End of the access token in epoch seconds. */
  expiredAt?: number | string | null;
  refreshExpiredAt?: number | string | null;
  /** Set by the app: stays the same when the tokens are refreshed, and differs from the owner's next login. */
  loginId?: string;
  /** Ours: the phone number or e-mail address used for the login to the app. */
  loginName?: string;
  /**
   * Set by the app: the token had already expired on arrival, so the phone's clock is ahead and only the server knows
   * the real expiry.
   */
  isEndUnknown?: boolean;
  [field: string]: unknown;
}

/** What names a trade account: to the server, to its owner and in records. */
export interface TradeAccountSelection {
  partyCode?: Id;
  partyName?: string;
  partyId?: Id;
  accountName?: string;
}

export type RefreshFailure =
  | 'multipleLogin' // logged in on another device
  | 'modifyAccount' // changed in the back office
  | 'expired' // the refresh token is good no more
  | 'refused' // the same, unless a gateway has refused it: only `refreshShared` tells
  | 'denied' // the same for a trade account, in plain text
  | 'invalidData' // an answer without a complete set of tokens
  | 'networkError' // no usable answer; the login may still be good
  | 'loginEnded'; // the user has logged out or in again meanwhile, so ignore the response

export type RefreshOutcome =
  | { success: true; token: string }
  | { success: false; reason: RefreshFailure /** Of the server's answer, when there was one. */; status?: number };
