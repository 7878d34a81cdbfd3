/*
 * Copies an event and replaces the values of secret fields by a fixed mark. Headers, breadcrumb
 * data and extra data are matched by field name, URLs and query strings by parameter name, with
 * separate lists for headers, parameters and data. Nothing is changed in place, so the caller's
 * event keeps its values.
 */
import type { Event } from '@sentry/react-native';

const REDACTED = '[REDACTED]';
/**
 * Names in these sets must be lower case, since a lookup lowers the name first; an entry such as
 * `Cookie` would never match.
 */
const SECRET_HEADERS = new Set(['authorization', 'cookie', 'set-cookie', 'x-auth-token', 'tfa-token', 'other-info']);
const SECRET_PARAMETERS = new Set(['token', 'password', 'secret', 'key', 'apikey', 'api_key']);
const SECRET_DATA = new Set(['token', 'password', 'secret', 'accesstoken', 'refreshtoken', 'idtoken']);

type Values = Record<string, unknown>;

/** The event without the secrets that its request, its breadcrumbs and its extra data may carry. */
export function sanitizeEvent<Sent extends Event>(event: Sent): Sent {
  const { request, breadcrumbs, extra } = event;
  return {
    ...event,
    ...(request && {
      request: {
        ...request,
        ...(request.headers && { headers: redact(request.headers, SECRET_HEADERS) }),
        ...(request.url && { url: sanitizeUrl(request.url) }),
        ...(request.query_string && { query_string: sanitizeQuery(request.query_string) }),
      },
    }),
    ...(breadcrumbs && {
      breadcrumbs: breadcrumbs.map((breadcrumb) =>
        breadcrumb.data ? { ...breadcrumb, data: sanitizeData(breadcrumb.data) } : breadcrumb,
      ),
    }),
    ...(extra && { extra: redact(extra, SECRET_DATA) }),
  };
}

/** Compares whole names, ignoring case. */
const redact = (values: Values, names: ReadonlySet<string>): Values =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => [name, names.has(name.toLowerCase()) ? REDACTED : value]),
  );

/**
 * `url` isn't a secret name itself, but its query may hold a secret, so it gets a second pass.
 */
function sanitizeData(data: Values): Values {
  const redacted = redact(data, SECRET_DATA);
  return typeof redacted.url === 'string' ? { ...redacted, url: sanitizeUrl(redacted.url) } : redacted;
}

/**
 * Only the query changes: `/a?Token=x&page=2#top` becomes `/a?Token=[REDACTED]&page=2#top`.
 */
const sanitizeUrl = (url: string) => url.replace(/\?([^#]*)/, (_, query: string) => `?${sanitizeQueryText(query)}`);

type Query = NonNullable<NonNullable<Event['request']>['query_string']>;

/**
 * Sentry allows a query as text, as pairs of name and value or as an object; the result keeps the
 * form it came in.
 */
function sanitizeQuery(query: Query): Query {
  if (typeof query === 'string') return sanitizeQueryText(query);
  if (!Array.isArray(query)) return redact(query, SECRET_PARAMETERS) as Query;
  return query.map(([name, value]) => [name, SECRET_PARAMETERS.has(name.toLowerCase()) ? REDACTED : value]);
}

const sanitizeQueryText = (query: string) =>
  query.replace(/([^&=]*)=[^&]*/g, (pair, name: string) =>
    SECRET_PARAMETERS.has(name.toLowerCase()) ? `${name}=${REDACTED}` : pair,
  );
