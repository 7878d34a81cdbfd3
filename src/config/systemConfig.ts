import type { AvailableServer } from './availableServers';

/** Hides quote blocks and K-line charts for kinds of instruments. A record from the server may lack any member. */
export interface HiddenStockChartModule {
  hiddenQuoteByInstrumentTypes?: string[];
  hiddenQuoteByExchanges?: string[];
  /** "true" or true: no instrument has a K-line chart. */
  hiddenKline?: unknown;
  hiddenKlineByInstrumentType?: string[];
  hiddenKlineByExchange?: string[];
}

/** Switches and values that the server tunes while the app is in use. Keys unknown to the app stay in the record. */
export interface SystemVariable {
  AVAILABLE_SERVERS: AvailableServer[];
  ENABLE_OPTION_INQUIRY_OTHER_RULES: boolean;
  /** The stock page offers options. */
  SHOW_OPTION_MODULE: boolean;
  /** The stock page offers swaps when this or SHOW_SWAP_MODULE is on. */
  SHOW_TRS_MODULE: boolean;
  SHOW_SWAP_MODULE: boolean;
  HIDDEN_STOCK_CHART_MODULE: HiddenStockChartModule;
  ENABLE_PHONE_LOGIN: boolean;
  ENABLE_EMAIL_LOGIN: boolean;
  /** Smallest notional of an option order, in units of 10,000 (万). */
  OPTION_MIN_EXECUTE_NOTIONAL: number;
  /** Note under the form for an option credit line. */
  OPTION_CREDIT_DEFAULT_FAILURE_TIME_OFFSET: string;
  /** The code inputs use SMS_CODE_LENGTH and EMAIL_CODE_LENGTH of the build settings instead. */
  SMS_VERIFY_CODE_LENGTH: number;
  EMAIL_VERIFY_CODE_LENGTH: number;
  PAY_PASSWORD_LENGTH: number;
  /** Exchange codes with full quotes, separated by commas. */
  SUPPORT_MARKET: string;
  /** Days for which the warning about the tick size stays silent; 0 silences it for good. */
  TICK_SIZE_PROMPT_EXPIRE_TIME: number | string;
  /** Days for which the warning about the amount stays silent; 7 when absent. */
  TICK_SIZE_PROMPT_AMOUNT_EXPIRE_TIME?: number | string;
  /** "LIMIT" or "MARKET" fixes the type of swap orders. */
  SWAP_ORDER_TYPE: string;
  SENTRY_ENABLED: boolean;
  SENTRY_DSN: string;
  /** The client firm in error reports. */
  clientId: string;
  APP_AUDIT: boolean;
  /** Screen texts under dotted keys; each screen has its own default. */
  tips: Record<string, string>;
  /** Names the login kinds ("SMS", "EMAIL") and overrules the two flags above. */
  LOGIN_METHOD?: string;
  /** Read it with `topNQuerySeconds`. */
  TOP_N_QUERY_FREQUENCY?: number;
  /** Renewal periods of a contract, as a list or its JSON text. */
  CONTRACT_TENOR_OPTIONS?: { label: string; value: string }[] | string;
}

export interface SystemConfig {
  systemVariable: SystemVariable;
  /** Milliseconds since 1970; absent before the first fetch. */
  fetchTime?: number;
}

export const SYSTEM_CONFIG_STORAGE_KEY = 'systemConfig';

/** In use until the server has sent its configuration, and the base of every later one. */
export const INIT_SYSTEM_CONFIG: SystemConfig = {
  systemVariable: {
    AVAILABLE_SERVERS: [],
    ENABLE_OPTION_INQUIRY_OTHER_RULES: false,
    SHOW_OPTION_MODULE: false,
    SHOW_TRS_MODULE: true,
    SHOW_SWAP_MODULE: true,
    HIDDEN_STOCK_CHART_MODULE: {
      hiddenQuoteByInstrumentTypes: [],
      hiddenQuoteByExchanges: [],
      hiddenKline: 'true',
      hiddenKlineByInstrumentType: [],
      hiddenKlineByExchange: [],
    },
    ENABLE_PHONE_LOGIN: true,
    ENABLE_EMAIL_LOGIN: false,
    OPTION_MIN_EXECUTE_NOTIONAL: 100,
    OPTION_CREDIT_DEFAULT_FAILURE_TIME_OFFSET: '',
    SMS_VERIFY_CODE_LENGTH: 4,
    EMAIL_VERIFY_CODE_LENGTH: 4,
    PAY_PASSWORD_LENGTH: 6,
    SUPPORT_MARKET: '',
    TICK_SIZE_PROMPT_EXPIRE_TIME: 10,
    SWAP_ORDER_TYPE: 'LIMIT',
    SENTRY_ENABLED: false,
    SENTRY_DSN: '',
    clientId: '',
    APP_AUDIT: false,
    tips: {},
  },
};

/** Seconds between two refreshes of the market boards. A setting of 0 would ask the server without a pause. */
export function topNQuerySeconds({ TOP_N_QUERY_FREQUENCY: seconds }: Partial<SystemVariable>): number {
  return typeof seconds === 'number' && seconds > 0 ? seconds : 5;
}

/** The market suffixes of instruments with full quotes and a stock page, such as "SH". The server may send null. */
export const listSupportedMarkets = ({ SUPPORT_MARKET: markets }: Partial<SystemVariable>): string[] =>
  String(markets ?? '')
    .split(',')
    .map((market) => market.trim())
    .filter(Boolean);

const KEPT_WHEN_OMITTED = ['SENTRY_ENABLED', 'SENTRY_DSN', 'clientId'] as const;

/**
 * The configuration after a fetch. A key that the server omitted falls back to its default; only the settings of error
 * tracking keep the value in use.
 */
export function mergeSystemConfigVariable(
  received: Readonly<Record<string, unknown>>,
  read: Partial<SystemVariable>,
  previous: Partial<SystemVariable>,
): SystemVariable {
  const kept = KEPT_WHEN_OMITTED.filter((key) => !Object.hasOwn(received, key) && previous[key] != null);
  return {
    ...INIT_SYSTEM_CONFIG.systemVariable,
    ...read,
    ...Object.fromEntries(kept.map((key) => [key, previous[key]])),
  };
}
