import type { Context } from './context';
import type { Party, User } from './directory';
import { refuse } from './refusal';
import type { Login } from './sessions';

/**
 * Whose token a path wants. "public" ignores any token, "optional" takes one when it is there, "either" takes a capital
 * or a trade login, "trade" means the trade account whose login it is.
 */
export type Access = 'public' | 'optional' | 'capital' | 'trade' | 'either';

export interface UploadedFile {
  name: string;
  type: string;
  content: Buffer;
}

/** One request, as a handler sees it. */
export interface Call<Body = Record<string, unknown>> {
  context: Context;
  /** Credentials are already decrypted. An absent body is {}. A multipart form has `file: UploadedFile`. */
  body: Body;
  params: Record<string, string>;
  query: Record<string, string | string[] | undefined>;
  /** The second-factor token, which may be sent without need. */
  tfaToken?: string;
  /** The bearer token as it came. */
  bearer?: string;
  /** The address the app knows this server by, "localhost:3000". */
  host: string;
  login?: Login;
  /** The customer who calls. Don't ask on public paths. */
  user: User;
  /** The capital or trade account whose login this is. Don't ask on public paths. */
  party: Party;
}

/** The members of any of a union's bodies. */
type MemberOf<Body> = Body extends unknown ? keyof Body & string : never;

export interface RouteOptions<Body> {
  /** Body members that travel encrypted. */
  encrypted?: readonly MemberOf<Body>[];
  /**
   * Demands a second factor: of the calling party, of the party that the function names,
   * or ("code") any that this customer earned with a code sent to phone or e-mail.
   */
  secondFactor?: 'party' | 'code' | ((call: Call<Body>) => Party);
}

export interface Route {
  method: 'GET' | 'POST';
  path: string;
  access: Access;
  encrypted: readonly string[];
  /** Returns the body: anything JSON can hold, or `content(...)`. Nothing at all is sent as {}. */
  handle(call: Call<never>): unknown;
}

/** One area of the back end: its paths, and what it starts with every fresh context (market ticks, listeners). */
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

/** A response that is no JSON: plain text, a page, a picture. */
export class Content {
  constructor(
    readonly type: string,
    readonly bytes: string | Buffer,
  ) {}
}
export const content = (type: string, bytes: string | Buffer) => new Content(type, bytes);
export const plainText = (text: string) => content('text/plain; charset=utf-8', text);

/** A query value that may come once, several times or not at all. */
export const queryList = (value: string | string[] | undefined) => (value === undefined ? [] : [value].flat());
