// Unused, and stays: no page shows the log on this phone. The server has what is missing here.

import type { LogEntry } from './entry';
import { LogLevel, LogType } from './logTypes';
import { storedEntries } from './storedLog';

/** Oldest first, like all lists here. */
export const getAllLogs = (): Promise<LogEntry[]> => storedEntries();

const logsWhere = async (isWanted: (entry: LogEntry) => boolean) => (await getAllLogs()).filter(isWanted);

export const getLogsByType = (type: LogType) => logsWhere((entry) => entry.type === type);
export const getLogsByLevel = (level: LogLevel) => logsWhere((entry) => entry.level === level);
/** In epoch ms; both ends belong to the range. */
export const getLogsByTimeRange = (from: number, to: number) =>
  logsWhere(({ timestamp }) => from <= timestamp && timestamp <= to);

export const getErrorLogs = () => getLogsByLevel('error');
export const getCrashLogs = () => getLogsByType('crash');
export const getNetworkErrorLogs = () => getLogsByType('network_error');

export const getLogCount = async (): Promise<number> => (await getAllLogs()).length;

/** In bytes. */
export const getStorageSize = async (): Promise<number> =>
  new TextEncoder().encode(JSON.stringify(await getAllLogs())).length;

/** An entry counts once, however often it was repeated. */
export async function getLogStats() {
  const logs = await getAllLogs();
  const countEach = <Value extends string>(values: Record<string, Value>, member: 'level' | 'type') =>
    Object.fromEntries(
      Object.values(values).map((value) => [value, logs.filter((entry) => entry[member] === value).length]),
    ) as Record<Value, number>;
  return { total: logs.length, byLevel: countEach(LogLevel, 'level'), byType: countEach(LogType, 'type') };
}
