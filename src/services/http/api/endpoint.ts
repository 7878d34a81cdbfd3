import { changes } from '@/services/http/changes';
import { fetchWrapper } from '@/services/http/fetchWrapper';
import type { Access, AccountOptions, ApiResult, CallOptions, FetchOptions } from '@/services/http/types';

export interface EndpointRecord {
  method: 'GET' | 'POST';
  path: string;
  access: Access;
}

interface RequestParts {
  /** Values for the placeholders of the path: `:type` is filled with `at.type`. */
  at?: Record<string, string | number | boolean>;
  params?: FetchOptions['params'];
  body?: unknown;
  /** By default a usual request has 30 seconds, an upload two minutes. */
  timeoutMs?: number;
}

/** Every request times out; its outcome is then unknown. */
const TIMEOUT_MS = 30_000;
/** For uploads of pictures, videos and documents over a slow connection. */
export const FILE_TIMEOUT_MS = 120_000;

/** Access "either": with an account the request uses that trade account's login, without one the app user's. */
type EitherOptions = CallOptions & Partial<AccountOptions>;

type Answered<Answer> = Promise<ApiResult<Answer>>;

/** The argument is optional when its type includes `undefined`. */
type Call<Argument, Answer, Options> = EndpointRecord &
  (undefined extends Argument
    ? (argument?: Argument, options?: Options) => Answered<Answer>
    : (argument: Argument, options?: Options) => Answered<Answer>);
type FixedCall<Answer, Options> = EndpointRecord & ((options?: Options) => Answered<Answer>);

type AccountCall<Argument, Answer> = EndpointRecord &
  ((argument: Argument, options: AccountOptions) => Answered<Answer>);
type FixedAccountCall<Answer> = EndpointRecord & ((options: AccountOptions) => Answered<Answer>);

type ToParts<Argument> = (argument: Argument) => RequestParts;

/** The access decides whether callers have to name a trade account, may do so, or can't. */
interface Declare {
  <Argument, Answer = unknown>(
    path: string,
    access: 'trade' | 'capitalWithFactor',
    toParts?: ToParts<Argument>,
  ): AccountCall<Argument, Answer>;
  <Argument, Answer = unknown>(
    path: string,
    access: 'either',
    toParts?: ToParts<Argument>,
  ): Call<Argument, Answer, EitherOptions>;
  <Argument, Answer = unknown>(
    path: string,
    access?: 'capital' | 'public',
    toParts?: ToParts<Argument>,
  ): Call<Argument, Answer, CallOptions>;
}

interface DeclareFixed {
  <Answer = unknown>(
    path: string,
    access: 'trade' | 'capitalWithFactor',
    parts?: RequestParts,
  ): FixedAccountCall<Answer>;
  <Answer = unknown>(path: string, access: 'either', parts?: RequestParts): FixedCall<Answer, EitherOptions>;
  <Answer = unknown>(path: string, access?: 'capital' | 'public', parts?: RequestParts): FixedCall<Answer, CallOptions>;
}

/** A POST whose argument is the body, unless `toParts` says where its members go. */
export const post = declare('POST', (body) => ({ body }));

/** The same for a request that changes the customer's money, orders or accounts: its end is announced (`changes`). */
export const postChange = declare('POST', (body) => ({ body }), { isChange: true });

/** A GET whose argument is the query, unless `toParts` says where its members go. */
export const get = declare('GET', (params) => ({ params: params as RequestParts['params'] }));

/** A POST that takes no argument. */
export const postFixed = declareFixed('POST');

/** A GET that takes no argument. */
export const getFixed = declareFixed('GET');

function declare(
  method: EndpointRecord['method'],
  toPartsByDefault: ToParts<unknown>,
  { isChange = false } = {},
): Declare {
  // biome-ignore lint/suspicious/noExplicitAny: the declared types hold for callers; inside, any argument will do
  return (path: string, access: Access = 'capital', toParts: ToParts<any> = toPartsByDefault): any => {
    const record: EndpointRecord = { method, path, access };
    const call = (argument: unknown, options?: FetchOptions) => send(record, toParts(argument), options);
    return Object.assign(isChange ? announced(call) : call, record);
  };
}

type AnswerOf<Endpoint> = Endpoint extends (...args: never[]) => Answered<infer Answer> ? Answer : never;

/**
 * For a list or record that may not exist: an empty response means that there is none, which is `empty`. So does a record
 * without fields, since some services leave out empty lists and zeros. Where a list is expected, anything else can't be
 * used: some gateways report their own failures with status 200.
 */
export function orEmpty<Endpoint extends EndpointRecord & ((...args: never[]) => Answered<unknown>)>(
  call: Endpoint,
  empty: AnswerOf<Endpoint>,
): Endpoint {
  const completed = async (...args: Parameters<Endpoint>) => {
    const result = await call(...args);
    const isList = Array.isArray(empty);
    if (result.isEmpty || (!isList && hasNoFields(result.data))) return { ...result, data: empty };
    return isList && !Array.isArray(result.data) ? { ...result, data: null } : result;
  };
  return Object.assign(completed, call) as unknown as Endpoint;
}

const hasNoFields = (data: unknown) => typeof data === 'object' && data !== null && Object.keys(data).length === 0;

const announced =
  <Args extends unknown[]>(call: (...args: Args) => Promise<ApiResult>) =>
  (...args: Args) =>
    call(...args).finally(changes.emit);

function declareFixed(method: EndpointRecord['method']): DeclareFixed {
  return ((path: string, access: Access = 'capital', parts: RequestParts = {}) => {
    const record: EndpointRecord = { method, path, access };
    return Object.assign((options?: FetchOptions) => send(record, parts, options), record);
  }) as DeclareFixed;
}

function send({ method, path, access }: EndpointRecord, { at = {}, ...parts }: RequestParts, options?: FetchOptions) {
  const filled = path.replace(/:(\w+)/g, (_, place: string) => encodeURIComponent(String(at[place])));
  const timeoutMs = parts.body instanceof FormData ? FILE_TIMEOUT_MS : TIMEOUT_MS;
  return fetchWrapper(filled, { ...options, method, access, timeoutMs, ...parts });
}
