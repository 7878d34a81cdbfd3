import { createKeyQueue } from '@/platform/keyQueue';
import { secureStore } from '@/platform/secureStore';
import { idText } from '@/utils/id';
import { sleepMs } from '@/utils/sleep';
import { parseSecret } from './parseSecret';
import type { LoginOwner, TokenInfo } from './types';

/** Everything secret that outlives a run of the app. */
export interface Secrets {
  capital?: TokenInfo;
  /** By party code, like the second factors. */
  trade: Record<string, TokenInfo>;
  trsTfaTokenMap: Record<string, string>;
  defaultTfaToken: string;
}

/** Which trade accounts are logged in: the id of each login by party code. */
const LOGIN_LIST = 'trsTokenConfig';
const FIXED_KEYS = [LOGIN_LIST, 'trsTfaTokenMap', 'defaultTfaToken', 'capitalTokenInfo'] as const;

/** Maps by party code. */
const MAPS: readonly string[] = [LOGIN_LIST, 'trsTfaTokenMap'];

/** Android's secure store fails now and then, and works again a moment later. */
const RETRIES = 3;
const RETRY_MS = 300;

const queue = createKeyQueue();
/** Cache of the stored values by key; undefined until they have been read. */
let stored: Map<string, string> | undefined;
let isOutdated = false;
/** Marks a value that could not be read and is to be replaced whole. */
const UNREADABLE = '';

/** Has everything read again: in a browser another tab may have stored values that must be deleted with the old login. */
export const distrustCache = (): void => {
  isOutdated = true;
};

export const readSecrets = (): Promise<Secrets> =>
  queue.alone(async () => {
    const texts = await storedTexts();
    const read = <T>(key: string, fallback: T) => parseSecret(texts.get(key), fallback);
    const trade: Secrets['trade'] = {};
    for (const partyCode of Object.keys(read(LOGIN_LIST, {}))) {
      const login = read<TokenInfo | null>(tradeKey(partyCode), null);
      if (login?.token) trade[partyCode] = login;
    }
    const capital = read<TokenInfo | null>('capitalTokenInfo', null);
    return {
      capital: capital?.token ? capital : undefined,
      trade,
      trsTfaTokenMap: read('trsTfaTokenMap', {}),
      defaultTfaToken: texts.get('defaultTfaToken') ?? '',
    };
  });

/** A login as it is stored at this moment: in a browser another tab may have renewed it. */
export const readStoredLogin = async (owner: LoginOwner): Promise<TokenInfo | null> =>
  parseSecret(
    await secureStore.getItem(owner === 'capital' ? 'capitalTokenInfo' : tradeKey(idText(owner.partyCode))),
    null,
  );

/**
 * Writes only the values that have changed. While the store can't be read, the cache counts: without the list of trade
 * accounts nothing would find their logins again. If nothing has ever been read, all values are written: otherwise one
 * that is damaged for good would prevent every later login from being stored.
 */
export const writeSecrets = (secrets: Secrets): Promise<void> => {
  const wanted = textsOf(secrets);
  return queue.alone(async () => {
    const texts = await storedTexts().catch(() => {
      stored ??= new Map(FIXED_KEYS.map((key) => [key, UNREADABLE]));
      return stored;
    });
    // Within this turn of the queue: a later retry could restore a login that has ended.
    await withRetries(() => writeChanges(texts, new Map(wanted)));
  });
};

async function writeChanges(texts: Map<string, string>, wanted: Map<string, string>): Promise<void> {
  const failures: unknown[] = [];
  /** A failure with one value must not prevent the others from being written or deleted. */
  const attempt = (change: Promise<void>) => change.catch((error) => failures.push(error));
  // The list of trade accounts is written first and removed last, so that no stored login is ever missing from it.
  for (const key of [...texts.keys()].reverse()) {
    if (key === LOGIN_LIST && failures.length > 0) {
      const listed = [texts.get(key), wanted.get(key)].map((text) => parseSecret<object>(text, {}));
      wanted.set(key, JSON.stringify(Object.assign({}, ...listed))); // keeps those that could not be deleted
    }
    if (!wanted.has(key)) await attempt(replace(key, texts.get(key), undefined).then(() => void texts.delete(key)));
  }
  for (const [key, text] of wanted) {
    const known = texts.get(key);
    if (known === text || !isFound(key, texts.get(LOGIN_LIST))) continue;
    await attempt(replace(key, known, text).then(() => void texts.set(key, text)));
  }
  if (failures.length) throw failures[0];
}

/** Whether the next start will find the value: the logins of trade accounts only through their list. */
const isFound = (key: string, list: string | undefined) =>
  !key.startsWith(tradeKey('')) || Object.keys(parseSecret(list, {})).map(tradeKey).includes(key);

/**
 * The tabs of a browser share the store, so only this tab's changes are merged into a stored map, and a login that
 * another tab has ended or replaced meanwhile stays as it is.
 */
async function replace(key: string, known: string | undefined, text: string | undefined): Promise<void> {
  let next = text;
  if (MAPS.includes(key) && known !== UNREADABLE) {
    const presentText = await secureStore.getItem(key).catch((error) => known ?? Promise.reject(error));
    const present = parseSecret<Record<string, unknown>>(presentText, {});
    const [before, after] = [known, text].map((each) => parseSecret<Record<string, unknown>>(each, {}));
    for (const partyCode of Object.keys({ ...before, ...after })) {
      const isReplaced = key === LOGIN_LIST && !after?.[partyCode] && present[partyCode] !== before?.[partyCode];
      if (before?.[partyCode] !== after?.[partyCode] && !isReplaced) present[partyCode] = after?.[partyCode];
    }
    next = Object.values(present).some((value) => value !== undefined) ? JSON.stringify(present) : undefined;
  } else if (known && (!text || loginIdIn(text) === loginIdIn(known))) {
    const present = await secureStore.getItem(key).catch(() => known);
    if (loginIdIn(present) !== loginIdIn(known)) return;
  }
  return next === undefined ? secureStore.removeItem(key) : secureStore.setItem(key, next);
}

const loginIdIn = (text: string | null | undefined) => parseSecret<Partial<TokenInfo>>(text, {}).loginId;

/** The keys under which something secret is stored, for the debug console. */
export const secretKeys = (): Promise<string[]> => queue.alone(async () => [...(await storedTexts()).keys()]);

export const removeSecret = (key: string): Promise<void> =>
  queue.alone(async () => {
    await secureStore.removeItem(key);
    stored?.delete(key);
  });

/** One value per login, because the secure store may refuse long ones. */
function textsOf({ capital, trade, trsTfaTokenMap, defaultTfaToken }: Secrets): Map<string, string> {
  const texts = new Map<string, string>();
  const partyCodes = Object.keys(trade);
  const loginIds = Object.fromEntries(partyCodes.map((partyCode) => [partyCode, trade[partyCode]?.loginId ?? true]));
  if (partyCodes.length) texts.set(LOGIN_LIST, JSON.stringify(loginIds));
  for (const partyCode of partyCodes) texts.set(tradeKey(partyCode), JSON.stringify(trade[partyCode]));
  if (Object.keys(trsTfaTokenMap).length) texts.set('trsTfaTokenMap', JSON.stringify(trsTfaTokenMap));
  if (defaultTfaToken) texts.set('defaultTfaToken', defaultTfaToken);
  if (capital) texts.set('capitalTokenInfo', JSON.stringify(capital));
  return texts;
}

async function storedTexts(): Promise<Map<string, string>> {
  if (stored && !isOutdated) return stored;
  stored = await withRetries(readTexts);
  isOutdated = false;
  return stored;
}

async function withRetries<Result>(work: () => Promise<Result>, retries = RETRIES): Promise<Result> {
  try {
    return await work();
  } catch (error) {
    if (retries === 0) throw error;
    await sleepMs(RETRY_MS);
    return withRetries(work, retries - 1);
  }
}

async function readTexts(): Promise<Map<string, string>> {
  const texts = new Map<string, string>();
  const take = async (key: string) => {
    const text = await secureStore.getItem(key);
    if (text) texts.set(key, text);
    return text;
  };
  const partyCodes = Object.keys(parseSecret(await take(LOGIN_LIST), {}));
  for (const partyCode of partyCodes) await take(tradeKey(partyCode));
  await take('trsTfaTokenMap');
  await take('defaultTfaToken');
  await take('capitalTokenInfo');
  return texts;
}

/** Keys of the secure store may only contain letters, digits, ".", "-" and "_". */
const tradeKey = (partyCode: string) =>
  `trsTokenConfig.${partyCode.replace(/[^\w-]/g, (character) => `.${character.charCodeAt(0)}.`)}`;
