/*
 * Turns a stored log entry into the flat record that the server's log interface takes. Fields the
 * entry lacks get a default, so one entry and one sender are enough for a record. Service and
 * operation are derived by pattern from the request address and the action name.
 */
import type { LogUploadRecord } from '@/services/http/api/system';
import type { LogEntry } from './entry';

/** Who and what sends the log, as known at the moment of the upload. */
export interface LogSender {
  username?: string;
  deviceId: string | null;
  clientInformation: Record<string, unknown>;
}

/**
 * In otherInfo the later spread wins: clientInformation can replace deviceId, and a metadata field
 * replaces whatever has the same name before it. The user name known at the upload goes before the
 * entry's own userId.
 */
export function toUploadRecord(entry: LogEntry, sender: LogSender): LogUploadRecord {
  const { id, type, level, timestamp, sessionId, metadata } = entry;
  const isError = level === 'error';
  const detail = describe(entry);
  return {
    logLEVEL: isError ? 'ERROR' : 'INFO',
    serviceName: serviceOf(metadata.url),
    method: metadata.method ?? type,
    pageName: metadata.pageName ?? metadata.screen ?? '',
    operationType: operationTypeOf(entry),
    paramIn: jsonOf(metadata.params),
    paramOut: jsonOf(metadata.response),
    responseTime: metadata.responseTime ?? 0,
    username: sender.username ?? entry.userId ?? 'anonymous',
    detail,
    opTime: new Date(timestamp).toISOString(),
    extSrc: metadata.source ?? '',
    ip: metadata.ip ?? '',
    ipDistrict: metadata.ipDistrict ?? '',
    otherInfo: {
      deviceId: sender.deviceId ?? 'unknown',
      ...sender.clientInformation,
      sessionId,
      logId: id,
      duplicateCount: metadata.count,
      ...metadata,
    },
    attentionInformation: metadata.attention ?? '',
    exceptionInformation: isError ? detail : '',
    result: !isError,
  };
}

function describe({ message, metadata: { count, lastOccurrence } }: LogEntry): string {
  // A count of 3 with a last occurrence gives "[重复 3 次] ", the message and the ISO time.
  if (count === 1 || !lastOccurrence) return message;
  return `[重复 ${count} 次] ${message} (最后发生: ${new Date(lastOccurrence).toISOString()})`;
}

/** Every path of the server begins with "/api/" and the name of the service. */
const serviceOf = (url = '') => /\/api\/([^/]+)/.exec(url)?.[1] ?? 'qel-trs-manager';

/**
 * JSON.stringify(undefined) returns undefined instead of a string, hence the case of its own; null
 * becomes "null".
 */
const jsonOf = (value: unknown) => (value === undefined ? '' : JSON.stringify(value));

/** The first line that fits decides. */
const OPERATIONS: readonly (readonly [RegExp, string])[] = [
  [/login/, 'LOGIN'],
  [/logout/, 'LOGOUT'],
  [/create|add/, 'CREATE'],
  [/update|edit|modify/, 'MODIFY'],
  [/delete|remove/, 'DELETE'],
  [/query|search|get/, 'QUERY'],
  [/import/, 'IMPORT'],
  [/export/, 'EXPORT'],
];

function operationTypeOf({ type, metadata: { action = '', operationType = 'DEFAULT' } }: LogEntry): string {
  // An action "getLoginState" is tested as "getloginstate" and gives LOGIN, because that line
  // stands before QUERY. An empty action fits no line and falls through to the entry's own
  // operationType, which counts for user actions alone.
  const byAction = OPERATIONS.find(([pattern]) => pattern.test(action.toLowerCase()))?.[1];
  return byAction ?? (type === 'user_action' ? operationType : 'DEFAULT');
}
