import { SAVED_LOGINS_STORAGE_KEYS } from '@/config/storageKeys';
import { createKeyQueue } from '@/platform/keyQueue';
import { secureStore } from '@/platform/secureStore';
import { storage } from '@/platform/storage';
import { safeParseJSON } from '@/utils/json';
import { type PhoneNumber, regionOf } from './phoneNumber';

export type SavedLoginType = 'phone' | 'email' | 'trs';

/** A login that the user chose to keep on this phone. */
export interface LoginHistoryEntry {
  id: string;
  /** The login name; a phone number without its dialling code. */
  value: string;
  type: SavedLoginType;
  /** Phone logins only, like `region`. */
  countryCode?: string;
  region?: string;
  /** ISO time in UTC. */
  lastUsed: string;
  /** Missing where the phone has no secure store. */
  password?: string;
}

/** Passwords are only kept in the secure store, never in plain text. */
export type SaveResult = 'saved' | 'savedWithoutPassword' | 'failed';

const MAX_HISTORY_COUNT = 10;

const NAMES: Record<SavedLoginType, string> = { phone: '手机号', email: '邮箱', trs: 'trs' };

const queue = createKeyQueue();

/** Whether a password can be kept here. Where it can't, don't offer to. */
export const canKeepPasswords = (): Promise<boolean> => secureStore.isAvailable().catch(() => false);

const getter = (type: SavedLoginType) => (): Promise<LoginHistoryEntry[]> =>
  queue.inTurn(type, async () => {
    try {
      return await read(type, await canKeepPasswords());
    } catch (error) {
      console.error(`获取${NAMES[type]}登录历史失败:`, error);
      return [];
    }
  });

/** The list of each kind, newest first; empty also when it can't be read. */
export const getPhoneLoginHistory = getter('phone');
export const getEmailLoginHistory = getter('email');
export const getTrsLoginHistory = getter('trs');

/** A number that is saved already gets the new password and keeps its place. None of these reject. */
export const savePhoneLoginHistory = (phone: PhoneNumber, password: string): Promise<SaveResult> =>
  save({ type: 'phone', value: phone.phoneNumber, countryCode: phone.countryCode, region: regionOf(phone) }, password);
export const saveEmailLoginHistory = (email: string, password: string): Promise<SaveResult> =>
  save({ type: 'email', value: email }, password);
export const saveTrsLoginHistory = (loginName: string, password: string): Promise<SaveResult> =>
  save({ type: 'trs', value: loginName }, password);

export const isPhoneSaved = async ({ countryCode, phoneNumber }: PhoneNumber): Promise<boolean> =>
  (await getPhoneLoginHistory()).some((entry) => entry.value === phoneNumber && entry.countryCode === countryCode);
export const isEmailSaved = async (email: string): Promise<boolean> =>
  (await getEmailLoginHistory()).some(({ value }) => value === email);
export const isTradeLoginSaved = async (loginName: string): Promise<boolean> =>
  (await getTrsLoginHistory()).some(({ value }) => value === loginName);

const remover =
  (type: SavedLoginType) =>
  (id: string): Promise<boolean> =>
    change(type, '删除', (entries) => entries.filter((entry) => entry.id !== id)).then((result) => result !== 'failed');

/** Resolves to whether the login is gone from the phone. */
export const removePhoneLoginHistory = remover('phone');
export const removeEmailLoginHistory = remover('email');
export const removeTrsLoginHistory = remover('trs');

/** The login names of the app, those used last first; of one kind or of both. */
export async function getRecentLoginHistory(type?: 'phone' | 'email'): Promise<LoginHistoryEntry[]> {
  if (type) return type === 'phone' ? getPhoneLoginHistory() : getEmailLoginHistory();
  const entries = [...(await getPhoneLoginHistory()), ...(await getEmailLoginHistory())];
  return entries.sort((a, b) => b.lastUsed.localeCompare(a.lastUsed));
}

/** Forgets every saved login. Resolves to whether all of them are gone. */
export async function clearAllLoginHistory(): Promise<boolean> {
  const types: SavedLoginType[] = ['phone', 'email', 'trs'];
  const results = await Promise.all(types.map((type) => change(type, '清空', () => [])));
  return !results.includes('failed');
}

export const formatDisplayName = ({ type, countryCode, value }: LoginHistoryEntry): string =>
  type === 'phone' ? `${countryCode} ${value}` : value;

type NewLogin = Pick<LoginHistoryEntry, 'type' | 'value' | 'countryCode' | 'region'>;

const save = (login: NewLogin, password: string): Promise<SaveResult> =>
  change(login.type, '保存', (entries) => {
    const lastUsed = new Date().toISOString();
    const known = entries.find(({ value, countryCode }) => value === login.value && countryCode === login.countryCode);
    if (known) return entries.map((entry) => (entry === known ? { ...entry, lastUsed, password } : entry));
    const id = `${login.type}_${Date.now()}_${Math.random().toString(36).slice(2, 11)}`;
    return [{ id, ...login, lastUsed, password }, ...entries].slice(0, MAX_HISTORY_COUNT);
  });

/** Changes nothing when the list can't be read: writing it then would delete every login in it. */
const change = (
  type: SavedLoginType,
  action: string,
  toChanged: (entries: LoginHistoryEntry[]) => LoginHistoryEntry[],
): Promise<SaveResult> =>
  queue.inTurn(type, async () => {
    try {
      const isSecure = await canKeepPasswords();
      const entries = toChanged(await read(type, isSecure));
      const shown = isSecure ? entries : entries.map(({ password: _, ...entry }) => entry);
      await storeFor(isSecure).setItem(SAVED_LOGINS_STORAGE_KEYS[type], JSON.stringify(shown));
      return isSecure ? 'saved' : 'savedWithoutPassword';
    } catch (error) {
      console.error(`${action}${NAMES[type]}登录历史失败:`, error);
      return 'failed';
    }
  });

/** Each store has its own list, and only the one in use now counts. */
const storeFor = (isSecure: boolean) => (isSecure ? secureStore : storage);

async function read(type: SavedLoginType, isSecure: boolean): Promise<LoginHistoryEntry[]> {
  const stored = safeParseJSON<unknown>(await storeFor(isSecure).getItem(SAVED_LOGINS_STORAGE_KEYS[type]), []);
  return Array.isArray(stored) ? stored : [];
}
