import { APP_LOGS_STORAGE_KEY } from '@/config/storageKeys';
import { readJson, storage, update } from '@/platform/storage';
import type { LogEntry } from './entry';

const MAX_LOGS = 1000;
/** Android can't read back a value of more than 2 MB, and a character may take three bytes. */
const MAX_LENGTH = 600_000;
/** When the store refuses more than `longList` entries, only the newest `shortList` are kept. */
const FULL_STORE = { longList: 100, shortList: 50 };
const MERGE_WINDOW_MS = 5 * 60_000;
const MAX_OCCURRENCES = 10;

/** Recorded, but not stored yet: normally for a moment, longer while the store fails. */
let waiting: LogEntry[] = [];
/** Being uploaded. They can no longer change, so repeats make new entries. */
let leaving = new Set<string>();

export function addEntry(entry: LogEntry): Promise<void> {
  waiting = [...waiting, entry].slice(-MAX_LOGS);
  return save();
}

/** All entries, oldest first. */
export async function storedEntries(): Promise<LogEntry[]> {
  await save(); // what an earlier failure has kept from the store
  return readJson(APP_LOGS_STORAGE_KEY, []);
}

export function clearAllLogs(): Promise<void> {
  waiting = [];
  return storage.removeItem(APP_LOGS_STORAGE_KEY);
}

/** All entries, oldest first. Repeats that come before `entriesSent` make new entries. */
export async function entriesToSend(): Promise<LogEntry[]> {
  return change((stored) => {
    leaving = new Set(stored.map(({ id }) => id));
    return stored;
  });
}

export async function entriesSent(successfully: boolean): Promise<void> {
  const sent = leaving;
  leaving = new Set();
  if (successfully) await change((stored) => stored.filter(({ id }) => !sent.has(id)));
}

async function save(maxLogs = MAX_LOGS): Promise<void> {
  let adding: LogEntry[] = [];
  let length = 0;
  try {
    await change((stored) => {
      adding = waiting;
      waiting = [];
      const entries = withinLimits(adding.reduce(withEntry, stored), maxLogs);
      length = entries.length;
      return entries;
    });
  } catch (error) {
    waiting = [...adding, ...waiting];
    console.error('持久化日志失败:', error);
    if (length > FULL_STORE.longList) await save(FULL_STORE.shortList);
  }
}

/** A stored log that is damaged counts as empty. */
const change = (edit: (stored: LogEntry[]) => LogEntry[]): Promise<LogEntry[]> =>
  update<LogEntry[]>(APP_LOGS_STORAGE_KEY, [], (stored) => edit(Array.isArray(stored) ? stored : []));

/** Merges a repeat into its first entry when that is at most five minutes old. */
function withEntry(entries: LogEntry[], entry: LogEntry): LogEntry[] {
  const key = dedupeKey(entry);
  const first = entries.find(
    (other) =>
      entry.timestamp - other.timestamp <= MERGE_WINDOW_MS && dedupeKey(other) === key && !leaving.has(other.id),
  );
  if (!first) return [...entries, entry];
  return entries.map((other) => (other === first ? withRepeat(first, entry.timestamp) : other));
}

const dedupeKey = ({ type, message, metadata: { url, status } }: LogEntry) =>
  JSON.stringify([type, message, url, status]);

function withRepeat(entry: LogEntry, time: number): LogEntry {
  const { count, occurrences = [] } = entry.metadata;
  return {
    ...entry,
    metadata: {
      ...entry.metadata,
      count: count + 1,
      lastOccurrence: time,
      occurrences: [...occurrences, time].slice(-MAX_OCCURRENCES),
    },
  };
}

/** Drops the oldest. */
function withinLimits(entries: LogEntry[], maxLogs: number): LogEntry[] {
  let kept = entries.slice(-maxLogs);
  while (JSON.stringify(kept).length > MAX_LENGTH) kept = kept.slice(Math.ceil(kept.length / 10));
  return kept;
}
