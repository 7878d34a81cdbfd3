import { randomBytes } from 'node:crypto';
import type { Clock } from './clock';
import type { Directory, Party, User } from './directory';
import { refuse } from './refusal';

const ACCESS_SECONDS = 2 * 3600;
const REFRESH_SECONDS = 7 * 86_400;
const SECOND_FACTOR_SECONDS = 30 * 60;

/** One login of one party on one device, with all tokens that ever came from it. */
export interface Login {
  party: Party;
  user: User;
  ended: boolean;
  /** Set when the session must end on the device for a reason the app tells its user. */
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
  /** How it was earned: with the trade password, or with a code sent to the customer. */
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

/** Every login and its tokens. A refresh token is good for one use. */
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

  /** As `authenticate`, but undefined for a bad token. */
  find(token: unknown): Login | undefined {
    const known = typeof token === 'string' ? this.access.get(token) : undefined;
    return known && this.isGood(known) ? known.login : undefined;
  }

  /** Exchanges a refresh token for a new pair. The old access token stays valid for requests under way. */
  refresh(refreshToken: string | undefined): TokenPair {
    const known = refreshToken === undefined ? undefined : this.refreshes.get(refreshToken);
    if (known) this.checkForcedLogout(known.login);
    if (!known || !this.isGood(known)) refuse(401, '登录已失效');
    known.void = true;
    return this.issue(known.login);
  }

  /** Refuses with 498 or 499 when the back office ended this login. Only the heartbeat and the refresh say so. */
  checkForcedLogout(login: Login) {
    if (login.forcedLogout) refuse(login.forcedLogout, { msg: FORCED_LOGOUT_TEXT[login.forcedLogout] });
  }

  /** The login of an access token that may meanwhile be void: the heartbeat must still learn why. */
  loginBehind(token: string | undefined): Login | undefined {
    return token === undefined ? undefined : this.access.get(token)?.login;
  }

  /** The end of a capital login takes the user's trade logins with it. */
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

  /** For tests: ends access tokens only, whole logins, or whole logins with a reason the user is told. */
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

  /** Undefined when the token is unknown or has run out. */
  secondFactor(token: unknown): SecondFactor | undefined {
    const known = typeof token === 'string' ? this.secondFactors.get(token) : undefined;
    return known && known.expiresAt > Date.now() ? known : undefined;
  }

  /** A changed trade password voids what the old one opened. */
  dropSecondFactors(party: Party) {
    for (const [token, factor] of this.secondFactors) if (factor.party === party) this.secondFactors.delete(token);
  }

  private isGood({ login, expiresAt, void: isVoid }: Token) {
    return !isVoid && !login.ended && expiresAt > Date.now();
  }

  private issue(login: Login): TokenPair {
    const pair = { token: randomToken(), refreshToken: randomToken() };
    // Tokens live by real time: a market clock that a test has set must not end logins.
    // The app compares the announced end with its own clock, which the test may have set along.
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
