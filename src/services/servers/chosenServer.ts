import { type AvailableServer, parseAvailableServers } from '@/config/availableServers';
import { API_BASE_URL, API_DOC_URL, DEFAULT_AVAILABLE_SERVERS } from '@/config/buildSettings';
import { INIT_SYSTEM_CONFIG, SYSTEM_CONFIG_STORAGE_KEY } from '@/config/systemConfig';
import { storage } from '@/platform/storage';
import { safeParseJSON } from '@/utils/json';

/** The server in use. */
export interface CustomApiUrl {
  baseUrl: string;
  /** Base of the document pages. */
  docUrl: string;
  /** Who chose it: the speed test, the user, or a login that is bound to one server. Absent for the build's own. */
  source?: 'speedTest' | 'manual' | 'audit';
}

export const CUSTOM_API_URL_STORAGE_KEY = 'customApiUrl';

/**
 * The server in use: the chosen one, or the build's own. Read it before every request, so that a switch counts at once.
 * Rejects when the store can't be read; guessing could send a login to another server than the chosen one.
 */
export async function getApiUrl(): Promise<CustomApiUrl> {
  const stored = await storage.getItem(CUSTOM_API_URL_STORAGE_KEY);
  return safeParseJSON<CustomApiUrl>(stored, { baseUrl: API_BASE_URL, docUrl: API_DOC_URL });
}

export const getCustomApiUrl = getApiUrl;

/** The servers to choose from: those of the stored system configuration, or the build's own list. */
export async function getAvailableServers(): Promise<AvailableServer[]> {
  try {
    const stored = await storage.getItem(SYSTEM_CONFIG_STORAGE_KEY);
    const config = safeParseJSON(stored, INIT_SYSTEM_CONFIG);
    const servers = parseAvailableServers(config.systemVariable?.AVAILABLE_SERVERS);
    if (servers.length > 0) return servers;
  } catch (error) {
    console.warn('getAvailableServers: failed to read systemConfig', error);
  }
  return DEFAULT_AVAILABLE_SERVERS;
}
