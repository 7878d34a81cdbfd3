import { maskSecrets } from '@/utils/maskSecrets';
import type { LogLevel, LogType } from './logTypes';

const MAX_TEXT_LENGTH = 500;
const MAX_STACK_LENGTH = 1000;

/** What the caller knows besides the message. Never names, phone numbers or request bodies: the log leaves the phone. */
export interface LogMetadata {
  url?: string;
  status?: number;
  method?: string;
  pageName?: string;
  /** In place of `pageName`. */
  screen?: string;
  /** What the user did; decides the kind of operation in the uploaded record. */
  action?: string;
  /** The kind of a user's operation that `action` doesn't tell. */
  operationType?: string;
  response?: unknown;
  responseTime?: number;
  source?: string;
  ip?: string;
  ipDistrict?: string;
  /** What whoever reads the record should look at. */
  attention?: string;
  [name: string]: unknown;
}

/** One failure or user action, with its repeats. Times are epoch ms. */
export interface LogEntry {
  id: string;
  /** Of the first occurrence. */
  timestamp: number;
  level: LogLevel;
  type: LogType;
  message: string;
  stack?: string;
  metadata: LogMetadata & {
    count: number;
    lastOccurrence?: number;
    /** The latest repeats. */
    occurrences?: number[];
  };
  userId?: string;
  /** One run of the app. */
  sessionId: string;
}

const newId = (kind: 'log' | 'session') => `${kind}_${Date.now()}_${Math.random().toString(36).slice(2, 11)}`;

const sessionId = newId('session');
let userId: string | undefined;

/** Names the user of later entries where no profile is stored. Only an id: the log leaves the phone. */
export function setUserId(id: string | undefined): void {
  userId = id || undefined;
}

export interface Occurrence {
  type: LogType;
  message: string;
  error?: unknown;
  metadata?: LogMetadata;
}

export function createEntry({ type, message, error, metadata }: Occurrence): LogEntry {
  const isUserAction = type === 'user_action';
  const text = error === undefined ? message : `${message}: ${error instanceof Error ? error.message : String(error)}`;
  const stack = type !== 'network_error' && error instanceof Error ? error.stack : undefined;
  return {
    id: newId('log'),
    timestamp: Date.now(),
    level: isUserAction ? 'info' : 'error',
    type,
    message: isUserAction ? text : cut(text, MAX_TEXT_LENGTH),
    ...(stack && { stack: cut(stack, MAX_STACK_LENGTH) }),
    metadata: { ...presentable(metadata), count: 1 },
    ...(userId && { userId }),
    sessionId,
  };
}

const cut = (text: string, length: number) => (text.length > length ? `${text.slice(0, length)}...` : text);

/** Without secrets, the query of an address included, and without very long texts. */
function presentable({ endpoint: _sameAsUrl, url, ...metadata }: LogMetadata = {}): LogMetadata {
  const masked = JSON.parse(JSON.stringify({ url: url?.replace(/\?.*/, ''), ...metadata }, maskSecrets));
  return Object.fromEntries(
    Object.entries(masked).map(([name, value]) => [
      name,
      typeof value === 'string' ? cut(value, MAX_TEXT_LENGTH) : value,
    ]),
  );
}
