import { safeParseJSON } from '@/utils/json';
import { readDecimal } from '@/utils/number';
import { parseBoolean } from '@/utils/options';
import { parseAvailableServers } from './availableServers';
import type { SystemVariable } from './systemConfig';

type Reader = (value: unknown, previous: unknown) => unknown;

const READERS: Readonly<Record<string, Reader>> = {
  AVAILABLE_SERVERS: parseAvailableServers,
  tips: parseTipsToMap,
  HIDDEN_STOCK_CHART_MODULE: (value) => (typeof value === 'string' ? safeParseJSON(value, {}) : (value ?? {})),
  OPTION_MIN_EXECUTE_NOTIONAL: readNumber,
  SMS_VERIFY_CODE_LENGTH: readNumber,
  EMAIL_VERIFY_CODE_LENGTH: readNumber,
  PAY_PASSWORD_LENGTH: readNumber,
  TOP_N_QUERY_FREQUENCY: readNumber,
};

/** Turns the settings as the server sends them, often as texts, into the values that the app works with. */
export function readSystemVariables(
  received: Readonly<Record<string, unknown>>,
  previous: Partial<SystemVariable>,
): Partial<SystemVariable> {
  const before: Readonly<Record<string, unknown>> = { ...previous };
  const read: Partial<SystemVariable> = Object.fromEntries(
    Object.entries(received).map(([key, value]) => {
      const reader = Object.hasOwn(READERS, key) ? READERS[key] : undefined;
      return [key, reader ? reader(value, before[key]) : parseBoolean(value)];
    }),
  );
  if (!read.LOGIN_METHOD) return read;
  const loginMethod = String(read.LOGIN_METHOD);
  return {
    ...read,
    ENABLE_PHONE_LOGIN: loginMethod.includes('SMS'),
    ENABLE_EMAIL_LOGIN: loginMethod.includes('EMAIL'),
  };
}

/** A blank setting is 0; one that is no number leaves the value in use. */
function readNumber(value: unknown, previous: unknown) {
  if (value === null || (typeof value === 'string' && !value.trim())) return 0;
  return readDecimal(value)?.toNumber() ?? previous ?? value;
}

/** Reads configurable screen texts: a record of texts, or a list of {key, value} pairs, also as its JSON text. */
export function parseTipsToMap(value: unknown): Record<string, string> {
  if (typeof value === 'string') {
    const parsed = value.trim() ? safeParseJSON<unknown>(value, null) : null;
    return Array.isArray(parsed) ? parseTipsToMap(parsed) : {};
  }
  if (typeof value !== 'object' || value === null) return {};
  const pairs = Array.isArray(value) ? value.map((entry) => [entry?.key, entry?.value]) : Object.entries(value);
  return Object.fromEntries(pairs.filter(([key, text]) => typeof key === 'string' && typeof text === 'string'));
}
