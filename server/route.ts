import type { Context } from './context';
import type { Party, User } from './directory';
import { refuse } from './refusal';
import type { Login } from './sessions';

/**
 * Which token a path requires. "public" ignores tokens, "optional" reads one if it is there, "either" accepts a capital
 * or a trade login, "trade" requires a trade account's login.
 */
export type Access = 'public' | 'optional' | 'capital' | 'trade' | 'either';

export interface UploadedFile {
  name: string;
  type: string;
  content: Buffer;
}

/** One request, as passed to a handler. */
export interface Call<Body = Record<string, unknown>> {
  context: Context;
  /** Credentials are already decrypted. An absent body is {}. A multipart form has `file: UploadedFile`. */
  body: Body;
  params: Record<string, string>;
  query: Record<string, string | string[] | undefined>;
  /** The second-factor token; may be there even if the path doesn't need it. */
  tfaToken?: string;
  /** The bearer token as sent. */
  bearer?: string;
  /** The server's address as the app knows it, "localhost:3000". */
  host: string;
  login?: Login;
  /** The calling customer. Not available on public paths. */
  user: User;
  /** The capital or trade account that is logged in. Not available on public paths. */
  party: Party;
}

/** The keys of all bodies in a union. */
type MemberOf<Body> = Body extends unknown ? keyof Body & string : never;

export interface RouteOptions<Body> {
  /** Encrypted fields of the body. */
  encrypted?: readonly MemberOf<Body>[];
  /**
   * Requires a second factor: of the calling party, of the party that the function returns, or ("code") any that this
   * customer got with a verification code.
   */
  secondFactor?: 'party' | 'code' | ((call: Call<Body>) => Party);
}

export interface Route {
  method: 'GET' | 'POST';
  path: string;
  access: Access;
  encrypted: readonly string[];
  /** Returns the body: a JSON value, or `content(...)`. Undefined is sent as {}. */
  handle(call: Call<never>): unknown;
}

/** One area of the back end: its routes, and what to start with each new context (market ticks, listeners). */
export interface Area {
  routes: Route[];
  start?(context: Context): void;
}

const declare =
  (method: Route['method']) =>
  <Body = Record<string, unknown>>(
    access: Access,
    path: string,
    handler: (call: Call<Body>) => unknown,
    { encrypted = [], secondFactor }: RouteOptions<Body> = {},
  ): Route => ({
    method,
    path,
    access,
    encrypted,
    handle: (call: Call<Body>) => {
      if (secondFactor) checkSecondFactor(call, secondFactor);
      return handler(call);
    },
  });

/** `post<{instrumentId: string}>('capital', `${MANAGER_V1}/selected-instrument/save`, ({ user, body }) => ...)` */
export const post = declare('POST');
export const get = declare('GET');

function checkSecondFactor<Body>(call: Call<Body>, wanted: NonNullable<RouteOptions<Body>['secondFactor']>) {
  const factor = call.context.sessions.secondFactor(call.tfaToken);
  const fits =
    wanted === 'code'
      ? factor?.by === 'code' && factor.user === call.user
      : factor?.party === (wanted === 'party' ? call.party : wanted(call));
  if (!fits) refuse(403, '交易密码校验已失效，请重新验证');
}

/** A response other than JSON: plain text, a page, a picture. */
export class Content {
  constructor(
    readonly type: string,
    readonly bytes: string | Buffer,
  ) {}
}
export const content = (type: string, bytes: string | Buffer) => new Content(type, bytes);
export const plainText = (text: string) => content('text/plain; charset=utf-8', text);

/** The type of a query parameter that may be missing or repeated. */
export const queryList = (value: string | string[] | undefined) => (value === undefined ? [] : [value].flat());
