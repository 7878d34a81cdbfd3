import { fetchWrapper } from '@/services/http/fetchWrapper';
import type { ApiCall, ApiResult, FetchOptions } from '@/services/http/types';

/**
 * Whose login the server asks for: the app user's ("capital"), one trade account's ("trade"), whichever of the two the
 * question concerns ("either"), or none ("public"). The client adds the capital token by itself; a trade account's token
 * is given by the caller, as the header "Authorization".
 */
export type Access = 'capital' | 'trade' | 'either' | 'public';

export interface EndpointRecord {
  method: 'GET' | 'POST';
  path: string;
  access: Access;
}

interface RequestParts {
  /** Values for the places of the path: `:type` is filled with `at.type`. */
  at?: Record<string, string | boolean>;
  params?: FetchOptions['params'];
  body?: unknown;
}

/** The argument may be left out when its type says so. */
export type Endpoint<Argument, Answer> = EndpointRecord &
  (undefined extends Argument
    ? (argument?: Argument, options?: FetchOptions) => Promise<ApiResult<Answer>>
    : ApiCall<Argument, Answer>);

export type FixedEndpoint<Answer> = EndpointRecord & ((options?: FetchOptions) => Promise<ApiResult<Answer>>);

/** A POST whose argument is the body, unless `toParts` says where its members go. */
export function post<Argument, Answer = unknown>(
  path: string,
  access: Access = 'capital',
  toParts: (argument: Argument) => RequestParts = (body) => ({ body }),
) {
  return endpoint<Argument, Answer>({ method: 'POST', path, access }, toParts);
}

/** A GET whose argument is the query, unless `toParts` says where its members go. */
export function get<Argument, Answer>(
  path: string,
  access: Access = 'capital',
  toParts: (argument: Argument) => RequestParts = (params) => ({ params: params as RequestParts['params'] }),
) {
  return endpoint<Argument, Answer>({ method: 'GET', path, access }, toParts);
}

/** A POST that is the same every time, as a rule without a body. */
export function postFixed<Answer = unknown>(path: string, access: Access = 'capital', parts: RequestParts = {}) {
  return fixedEndpoint<Answer>({ method: 'POST', path, access }, parts);
}

/** A GET that is the same every time. */
export function getFixed<Answer = unknown>(path: string, access: Access = 'capital', parts: RequestParts = {}) {
  return fixedEndpoint<Answer>({ method: 'GET', path, access }, parts);
}

function endpoint<Argument, Answer>(record: EndpointRecord, toParts: (argument: Argument) => RequestParts) {
  const call = (argument: Argument, options?: FetchOptions) => send<Answer>(record, toParts(argument), options);
  return Object.assign(call, record) as Endpoint<Argument, Answer>;
}

function fixedEndpoint<Answer>(record: EndpointRecord, parts: RequestParts): FixedEndpoint<Answer> {
  return Object.assign((options?: FetchOptions) => send<Answer>(record, parts, options), record);
}

function send<Answer>(record: EndpointRecord, { at = {}, ...parts }: RequestParts, options?: FetchOptions) {
  const path = record.path.replace(/:(\w+)/g, (_, place: string) => encodeURIComponent(String(at[place])));
  const publicCall = record.access === 'public' ? { passToken: true } : {};
  return fetchWrapper<Answer>(path, { method: record.method, ...publicCall, ...parts, ...options });
}
