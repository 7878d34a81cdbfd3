import { type AvailableServer, parseAvailableServers } from '@/config/availableServers';
import { API_BASE_URL, API_DOC_URL, DEFAULT_AVAILABLE_SERVERS } from '@/config/buildSettings';
import { CUSTOM_API_URL_STORAGE_KEY } from '@/config/storageKeys';
import { INIT_SYSTEM_CONFIG, SYSTEM_CONFIG_STORAGE_KEY } from '@/config/systemConfig';
import { storage, update } from '@/platform/storage';
import { onOtherTabWrite } from '@/platform/tabs';
import { createEvent } from '@/utils/event';
import { safeParseJSON } from '@/utils/json';
import type { Remover } from '@/utils/types';
import { withoutEndSlashes } from '@/utils/url';
import { isSameServer } from './baseUrl';

/** The server in use. */
export interface CustomApiUrl {
  baseUrl: string;
  /** Base of the document pages. */
  docUrl: string;
  /** Who chose it: the speed test, the user, or a login that is bound to one server. Absent for the build's own. */
  source?: 'speedTest' | 'manual' | 'audit';
}

/** Used until another server is chosen. */
export const BUILD_SERVER: CustomApiUrl = { baseUrl: API_BASE_URL, docUrl: API_DOC_URL };

/**
 * The server in use: the chosen one, or the build's own. Read it before every request, so that a switch counts at once.
 * Rejects when the store can't be read; guessing could send a login to another server than the chosen one.
 */
export async function getApiUrl(): Promise<CustomApiUrl> {
  return parse(await storage.getItem(CUSTOM_API_URL_STORAGE_KEY));
}

/** The app has moved to another server. */
export interface ServerChange {
  /** A rollback returns from a server that kept refusing the login. */
  cause: 'speedTest' | 'manual' | 'audit' | 'rollback';
}

const serverChanges = createEvent<ServerChange>();
/** Subscribe to repeat requests that the old server may never answer. */
export const onServerChange = serverChanges.on;

/** The tabs of a browser share the choice, so a switch in one of them moves all. Call it once at start-up. */
export const followServerOfOtherTabs = (): Remover =>
  onOtherTabWrite(CUSTOM_API_URL_STORAGE_KEY, (text, previous) => {
    const next = parse(text);
    if (!isSameServer(parse(previous).baseUrl, next.baseUrl)) serverChanges.emit({ cause: next.source ?? 'manual' });
  });

interface Replacement {
  /**
   * Checked against the stored server within the atomic update, so that a slow speed test can't overwrite a newer
   * choice.
   */
  mayReplace?: (current: CustomApiUrl) => boolean;
  cause?: ServerChange['cause'];
}

/** Every change of the server in use goes through here. Resolves to the server before, or to null when it stays. */
export async function replaceServer(
  next: CustomApiUrl,
  { mayReplace = () => true, cause = next.source ?? 'manual' }: Replacement = {},
): Promise<CustomApiUrl | null> {
  let previous = null as CustomApiUrl | null;
  await update<CustomApiUrl | undefined>(CUSTOM_API_URL_STORAGE_KEY, undefined, (stored) => {
    const current = usable(stored);
    if (!mayReplace(current)) return stored;
    previous = current;
    return next.source ? next : undefined; // the build's own server needs no record
  });
  if (previous && !isSameServer(previous.baseUrl, next.baseUrl)) serverChanges.emit({ cause });
  return previous;
}

/** Whether the choice is still the same one, made by the same source. */
export const isSameChoice = (a: CustomApiUrl, b: CustomApiUrl): boolean =>
  isSameServer(a.baseUrl, b.baseUrl) && a.source === b.source;

const parse = (text: string | null) => usable(safeParseJSON<CustomApiUrl | undefined>(text, undefined));

const usable = (stored: CustomApiUrl | undefined): CustomApiUrl =>
  stored?.baseUrl ? { ...stored, baseUrl: withoutEndSlashes(stored.baseUrl) } : BUILD_SERVER;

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
