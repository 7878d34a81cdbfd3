import { provideRandomValues } from '@/platform/random';
import { getApiUrl } from '@/services/transport/chosenServer';
import { AUTH } from '@/services/transport/paths';
import { currentServerSignal } from '@/services/transport/serverSignal';
import { timedGet } from '@/services/transport/timedGet';

/** How the server wants credentials sent. */
export interface EncryptionConfig {
  method: 'rsa' | 'none';
  /** The base64 body of the server's public key; empty with the method "none". */
  pubkey: string;
}

const TIMEOUT_MS = 10_000;

/** Cached by base URL, since each server has its own key and method. Concurrent callers share the pending request. */
const settings = new Map<string, Promise<EncryptionConfig>>();

/** By base URL, the method that holds while a server doesn't name another one. */
const methods = new Map<string, EncryptionConfig['method']>();

let requestCount = 0;
/** The newest request that has succeeded, by base URL: a slower response to an older one may bring an old key. */
const newestAnswered = new Map<string, number>();

/**
 * The settings of the server in use, or null when they can't be loaded: then no credentials may be sent. Screens force
 * a refresh when they open, without waiting for it, and ask without force when the user submits.
 */
export async function fetchEncryptionPubkey({ forceRefresh = false } = {}): Promise<EncryptionConfig | null> {
  const server = currentServerSignal();
  const config = await settingsInUse(forceRefresh);
  return server === currentServerSignal() ? config : fetchEncryptionPubkey(); // the credentials will go to another server
}

async function settingsInUse(forceRefresh: boolean): Promise<EncryptionConfig | null> {
  try {
    const { baseUrl } = await getApiUrl();
    return await (forceRefresh ? fetchSettings(baseUrl) : knownSettings(baseUrl));
  } catch (error) {
    console.error('Failed to fetch encryption config:', error);
    return null;
  }
}

/** Starts the request early, so that the key is there when the user submits. */
export const prefetchEncryptionPubkey = (): void => void fetchEncryptionPubkey();

function knownSettings(baseUrl: string): Promise<EncryptionConfig> {
  const known = settings.get(baseUrl);
  if (known) return known;
  const fetched = fetchSettings(baseUrl);
  settings.set(baseUrl, fetched);
  fetched.catch(() => {
    if (settings.get(baseUrl) === fetched) settings.delete(baseUrl);
  });
  return fetched;
}

async function fetchSettings(baseUrl: string): Promise<EncryptionConfig> {
  requestCount += 1;
  const request = requestCount;
  const named = (await fetchText(baseUrl, 'getEncryptMethod', 'method')).toLowerCase();
  const method = named || (methods.get(baseUrl) ?? 'none');
  // Credentials are sent unencrypted only if the server says so, never because of an unexpected response.
  if (method !== 'rsa' && method !== 'none') throw new Error('fetchEncryptionPubkeyOnce failed: unknown method');
  // even if the key can't be loaded now, the former settings no longer hold
  if (method === 'rsa' && methods.get(baseUrl) === 'none') settings.delete(baseUrl);
  methods.set(baseUrl, method);
  const pubkey = method === 'rsa' ? await fetchText(baseUrl, 'getPubKey', 'pubkey') : '';
  if (method === 'rsa' && !pubkey) throw new Error('fetchEncryptionPubkeyOnce failed: empty public key');
  const config: EncryptionConfig = { method, pubkey };
  if (request > (newestAnswered.get(baseUrl) ?? 0)) {
    newestAnswered.set(baseUrl, request);
    settings.set(baseUrl, Promise.resolve(config));
  }
  return config;
}

async function fetchText(baseUrl: string, operation: string, subject: string): Promise<string> {
  const answer = await timedGet(`${baseUrl}${AUTH}/auth/${operation}`, { timeoutMs: TIMEOUT_MS });
  if (!answer.ok) throw new Error(`fetchEncryptionPubkeyOnce failed: ${subject}=${answer.status}`);
  const text = answer.text.trim();
  if (text === 'null') return '';
  return /^".*"$/s.test(text) ? String(JSON.parse(text)).trim() : text; // some servers send it as JSON
}

/** The text to send in place of the value, or null when it can't be encrypted: then nothing may be sent. */
export async function encryptValue(value: string, config: EncryptionConfig | null): Promise<string | null> {
  if (!config) return null;
  if (config.method === 'none') return value;
  try {
    provideRandomValues(); // before the library loads
    const { encryptWithRsa } = await import('./rsa'); // heavy, and only needed to log in
    return encryptWithRsa(value, config.pubkey);
  } catch (error) {
    console.error('Encryption failed:', error);
    return null;
  }
}
