/*
 * Holds the tabs and starting state of the debug console, and the pure functions that prepare its
 * entries for display.
 */
import type { ConsoleLogEntry, ConsoleLogType } from '@/services/observability/debugConsole';

export const tabs = { console: '控制台', network: '网络', socket: 'Socket', env: 'Env', storage: 'Storage' };

export interface LogFilter {
  level: ConsoleLogType | 'all';
  search: string;
  /** Inverts the search. */
  exclude: boolean;
}

/** The state of the panel. */
export interface PanelView {
  tab: keyof typeof tabs;
  filter: LogFilter;
}

export const initialView: PanelView = { tab: 'console', filter: { level: 'all', search: '', exclude: false } };

export function filterLogs(logs: readonly ConsoleLogEntry[], { level, search, exclude }: LogFilter): ConsoleLogEntry[] {
  const text = search.toLowerCase();
  // An empty search skips the text test; otherwise `exclude` would hide every entry, as each
  // message includes ''. With a text, a match gives `true !== exclude`, so it stays for false and
  // goes for true.
  return logs.filter(
    ({ type, message }) =>
      (level === 'all' || type === level) && (!text || message.toLowerCase().includes(text) !== exclude),
  );
}

/** The timestamp without the year, for "2024-01-02 03:04:05:006". */
export const formatTimestamp = (timestamp: string): string => timestamp.slice(5).replace('-', '/');
