import { create } from 'zustand';
import { connectDiagnostics, type DebugConsole } from '@/services/transport/diagnosticTools';
import { dayjs } from '@/utils/dayjs';
import { maskSecrets } from '@/utils/maskSecrets';
import { generateUUID } from '@/utils/random';

const MAX_LOGS = 200;
export const MAX_NETWORK_REQUESTS = 40;
const MIRRORED = ['log', 'warn', 'error', 'info'] as const;

export type ConsoleLogType = (typeof MIRRORED)[number];

export interface ConsoleLogEntry {
  id: string;
  type: ConsoleLogType;
  message: string;
  /** Local time, "YYYY-MM-DD HH:mm:ss:SSS". */
  timestamp: string;
}

type RequestFields = Parameters<DebugConsole['addNetworkRequest']>[0];
type OutcomeFields = Parameters<DebugConsole['updateNetworkRequest']>[1];

/** Copies list the fields in this order. */
export interface NetworkRequestRecord extends RequestFields, OutcomeFields {
  id: string;
  timestamp: string;
}

/** The latest console output and requests, for testers. Nothing of it is stored or sent. */
interface DebugConsoleContext extends DebugConsole {
  recordingActive: boolean;
  /** Oldest first, like the requests. */
  logs: ConsoleLogEntry[];
  networkRequests: NetworkRequestRecord[];
  setRecordResponse: (recordResponse: boolean) => void;
  /** Adds a line that isn't in the console's own output. */
  addLog: (type: ConsoleLogType, message: unknown) => void;
  clearLogs: () => void;
  clearNetworkRequests: () => void;
}

const nothingRecorded = { logs: [], networkRequests: [], recordResponse: false };

export const useDebugConsole = create<DebugConsoleContext>()((set, get) => ({
  recordingActive: false,
  ...nothingRecorded,
  setRecordResponse: (recordResponse) => set({ recordResponse }),
  addLog: (type, message) => appendLines([newLine(type, message)]),
  clearLogs: () => set({ logs: [] }),
  clearNetworkRequests: () => set({ networkRequests: [] }),
  addNetworkRequest: (fields) => {
    const id = generateUUID();
    const record = { ...fields, id, timestamp: now() };
    set({ networkRequests: [...get().networkRequests, record].slice(-MAX_NETWORK_REQUESTS) });
    return id;
  },
  updateNetworkRequest: (id, fields) =>
    set({
      networkRequests: get().networkRequests.map((record) => (record.id === id ? { ...record, ...fields } : record)),
    }),
}));

/** In bytes; infinite when a record can't be measured. */
export function getNetworkRequestsSize(records = useDebugConsole.getState().networkRequests): number {
  try {
    return new TextEncoder().encode(JSON.stringify(records)).length;
  } catch {
    return Number.POSITIVE_INFINITY;
  }
}

const now = () => dayjs().format('YYYY-MM-DD HH:mm:ss:SSS');

let isConnected = false;

/** Starts or ends the recording; an end forgets everything. */
export function setRecordingActive(recordingActive: boolean): void {
  if (recordingActive === useDebugConsole.getState().recordingActive) return;
  useDebugConsole.setState({ recordingActive, ...nothingRecorded });
  if (isConnected) return;
  isConnected = true;
  connectDiagnostics({ getGlobalDebugConsole: activeConsole });
  for (const type of MIRRORED) mirror(type);
}

function activeConsole() {
  const debugConsole = useDebugConsole.getState();
  return debugConsole.recordingActive ? debugConsole : null;
}

/** Never undone, because other code may have wrapped the method again since. */
function mirror(type: ConsoleLogType): void {
  const own = console[type];
  console[type] = (...values: unknown[]) => {
    own.apply(console, values);
    if (activeConsole()) appendLater(newLine(type, ...values));
  };
}

const newLine = (type: ConsoleLogType, ...values: unknown[]): ConsoleLogEntry => ({
  id: generateUUID(),
  type,
  message: values.map(textOf).join(' '),
  timestamp: now(),
});

function appendLines(lines: ConsoleLogEntry[]): void {
  const active = activeConsole();
  if (active) useDebugConsole.setState({ logs: [...active.logs, ...lines].slice(-MAX_LOGS) });
}

let waiting: ConsoleLogEntry[] = [];

/** Batched by a timer: a component that logs while it renders must not trigger another render. */
function appendLater(entry: ConsoleLogEntry): void {
  waiting.push(entry);
  if (waiting.length > 1) return;
  setTimeout(() => {
    const entries = waiting;
    waiting = [];
    appendLines(entries);
  }, 0);
}

function textOf(value: unknown): string {
  if (typeof value !== 'object' || value instanceof Error) return String(value);
  try {
    return JSON.stringify(value, maskSecrets, 2);
  } catch {
    return Object.prototype.toString.call(value); // a circular reference
  }
}
