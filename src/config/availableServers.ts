import { safeParseJSON } from '@/utils/json';
import { withoutEndSlashes } from '@/utils/url';

/** A back end that the app may switch to. Fields that this app doesn't know stay in the record. */
export interface AvailableServer {
  API_BASE_URL: string;
  API_DOC_URL: string;
  name?: string;
  /** Phone numbers whose login pins the app to this server. */
  login_names?: string[];
}

/** Reads a server list, given as a list or as its JSON text; entries without a usable base URL are dropped. */
export function parseAvailableServers(value: unknown): AvailableServer[] {
  const list = typeof value === 'string' && value.trim() ? safeParseJSON<unknown>(value, null) : value;
  return Array.isArray(list) ? list.flatMap(readServer) : [];
}

function readServer(entry: unknown): AvailableServer[] {
  if (!isRecord(entry)) return [];
  const baseUrl = readUrl(entry.API_BASE_URL);
  if (!baseUrl) return [];
  const { name, login_names, ...others } = entry;
  return [
    {
      ...others,
      API_BASE_URL: baseUrl,
      API_DOC_URL: readUrl(entry.API_DOC_URL) || baseUrl,
      ...(typeof name === 'string' && { name }),
      ...(Array.isArray(login_names) && { login_names }),
    },
  ];
}

const readUrl = (value: unknown) => (typeof value === 'string' ? withoutEndSlashes(value.trim()) : '');

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
