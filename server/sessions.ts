import { randomBytes } from 'node:crypto';
import type { Clock } from './clock';
import type { Directory, Party, User } from './directory';
import { refuse } from './refusal';

const ACCESS_SECONDS = 2 * 3600;
const REFRESH_SECONDS = 7 * 86_400;
const SECOND_FACTOR_SECONDS = 30 * 60;

/** One login of a party on one device, with all its tokens. */
export interface Login {
  party: Party;
  user: User;
  ended: boolean;
  /** Set when the session was ended for a reason that the app shows to the user. */
  forcedLogout?: 498 | 499;
}

interface Token {
  login: Login;
  expiresAt: number;
  void: boolean;
}

interface SecondFactor {
  party: Party;
  user: User;
  /** Whether it was obtained with the trade password or with a verification code. */
  by: 'payPassword' | 'code';
  expiresAt: number;
}

export interface TokenPair {
  token: string;
  refreshToken: string;
  expiredAt: number;
  refreshExpiredAt: number;
}

const FORCED_LOGOUT_TEXT = {
  498: '您的账户信息已变更，请重新登录',
  499: '您的账号已在其他设备登录',
};

/** All logins and their tokens. A refresh token can be used only once. */
export class Sessions {
  private logins: Login[] = [];
  private access = new Map<string, Token>();
  private refreshes = new Map<string, Token>();
  private secondFactors = new Map<string, SecondFactor>();

  constructor(
    private clock: Clock,
    private directory: Directory,
  ) {}

  logIn(party: Party): TokenPair {
    const login: Login = { party, user: this.directory.userOf(party), ended: false };
    this.logins.push(login);
    return this.issue(login);
  }

  /** The login behind an access token; 401 when the token is unknown, expired or void. */
  authenticate(token: string | undefined): Login {
    const known = token === undefined ? undefined : this.access.get(token);
    if (!known || !this.isGood(known)) refuse(401, '登录已失效');
    return known.login;
  }

  /** Like `authenticate`, but returns undefined for an invalid token. */
  find(token: unknown): Login | undefined {
    const known = typeof token === 'string' ? this.access.get(token) : undefined;
    return known && this.isGood(known) ? known.login : undefined;
  }

  /**
   * Exchanges a refresh token for new tokens. The old access token stays valid, for requests that are still running.
   */
  refresh(refreshToken: string | undefined): TokenPair {
    const known = refreshToken === undefined ? undefined : this.refreshes.get(refreshToken);
    if (known) this.checkForcedLogout(known.login);
    if (!known || !this.isGood(known)) refuse(401, '登录已失效');
    known.void = true;
    return this.issue(known.login);
  }

  /** Refuses with 498 or 499 after a forced logout. Only the heartbeat and the refresh report it. */
  checkForcedLogout(login: Login) {
    if (login.forcedLogout) refuse(login.forcedLogout, { msg: FORCED_LOGOUT_TEXT[login.forcedLogout] });
  }

  /** The login of an access token, even an invalid one: the heartbeat must still report a forced logout. */
  loginBehind(token: string | undefined): Login | undefined {
    return token === undefined ? undefined : this.access.get(token)?.login;
  }

  /** Ends a login; with a capital login also the user's trade logins. */
  end(login: Login) {
    login.ended = true;
    if (login.party.kind !== 'capital') return;
    for (const other of this.logins) {
      if (other.user === login.user && other.party.kind === 'trade') other.ended = true;
    }
  }

  endAll(user: User) {
    for (const login of this.logins) if (login.user === user) login.ended = true;
  }

  /** For tests: expires access tokens, ends logins, or forces a logout with a reason. */
  disturb(
    action: 'expire' | 'revoke' | 'otherDevice' | 'accountChanged',
    concerned: (party: Party) => boolean = () => true,
  ) {
    for (const token of this.access.values()) {
      if (!concerned(token.login.party)) continue;
      if (action === 'expire') token.void = true;
      if (action === 'revoke') token.login.ended = true;
      if (action === 'otherDevice') token.login.forcedLogout = 499;
      if (action === 'accountChanged') token.login.forcedLogout = 498;
    }
  }

  createSecondFactor(party: Party, by: SecondFactor['by']): string {
    const token = randomToken();
    this.secondFactors.set(token, {
      party,
      user: this.directory.userOf(party),
      by,
      expiresAt: Date.now() + SECOND_FACTOR_SECONDS * 1000,
    });
    return token;
  }

  /** Undefined when the token is unknown or has expired. */
  secondFactor(token: unknown): SecondFactor | undefined {
    const known = typeof token === 'string' ? this.secondFactors.get(token) : undefined;
    return known && known.expiresAt > Date.now() ? known : undefined;
  }

  /** Invalidates the second factors after a change of the trade password. */
  dropSecondFactors(party: Party) {
    for (const [token, factor] of this.secondFactors) if (factor.party === party) this.secondFactors.delete(token);
  }

  private isGood({ login, expiresAt, void: isVoid }: Token) {
    return !isVoid && !login.ended && expiresAt > Date.now();
  }

  private issue(login: Login): TokenPair {
    const pair = { token: randomToken(), refreshToken: randomToken() };
    // Tokens expire in real time, so that a test that sets the market's clock doesn't end logins. The app compares the
    // expiry with its own clock, which the test may have set as well.
    const shownNow = Math.max(Date.now(), this.clock.now());
    this.access.set(pair.token, { login, void: false, expiresAt: Date.now() + ACCESS_SECONDS * 1000 });
    this.refreshes.set(pair.refreshToken, { login, void: false, expiresAt: Date.now() + REFRESH_SECONDS * 1000 });
    return {
      ...pair,
      expiredAt: Math.floor(shownNow / 1000) + ACCESS_SECONDS,
      refreshExpiredAt: Math.floor(shownNow / 1000) + REFRESH_SECONDS,
    };
  }
}

const randomToken = () => randomBytes(32).toString('base64url');
