/** The system configuration, which the app loads before its first page. Flags and numbers are sent as texts. */
export const systemVariable = (host: string) => ({
  AVAILABLE_SERVERS: [{ API_BASE_URL: `http://${host}`, API_DOC_URL: `http://${host}`, name: '默认线路' }],

  LOGIN_METHOD: 'SMS,EMAIL',
  SMS_VERIFY_CODE_LENGTH: '4',
  EMAIL_VERIFY_CODE_LENGTH: '6',
  PAY_PASSWORD_LENGTH: '6',

  SUPPORT_MARKET: 'SH,SZ,HK',
  HIDDEN_STOCK_CHART_MODULE: JSON.stringify({
    hiddenKline: 'false',
    hiddenKlineByInstrumentType: [],
    hiddenKlineByExchange: [],
    hiddenQuoteByInstrumentTypes: [],
    hiddenQuoteByExchanges: [],
  }),
  TOP_N_QUERY_FREQUENCY: '5',

  SHOW_TRS_MODULE: 'true',
  SHOW_SWAP_MODULE: 'true',
  SWAP_ORDER_TYPE: '',
  TICK_SIZE_PROMPT_EXPIRE_TIME: '10',
  TICK_SIZE_PROMPT_AMOUNT_EXPIRE_TIME: '7',
  CONTRACT_TENOR_OPTIONS: [
    { label: '1个月', value: 'ONE_MONTH' },
    { label: '3个月', value: 'THREE_MONTHS' },
    { label: '6个月', value: 'SIX_MONTHS' },
    { label: '12个月', value: 'TWELVE_MONTHS' },
    { label: '2年', value: 'TWO_YEARS' },
  ],

  SHOW_OPTION_MODULE: 'true',
  OPTION_MIN_EXECUTE_NOTIONAL: '50',
  ENABLE_OPTION_INQUIRY_OTHER_RULES: 'true',
  OPTION_CREDIT_DEFAULT_FAILURE_TIME_OFFSET: '授信额度次日生效',

  tips: [
    { key: 'capital.create.request.title', value: '开立资金账号，开启全球交易' },
    { key: 'capital.create.request.text1', value: '沪深港美行情，毫秒级推送' },
    { key: 'capital.create.request.text2', value: '收益互换与场外期权，一站办理' },
    { key: 'capital.create.request.text3', value: '在线开户，最快当日完成审核' },
  ],

  SENTRY_ENABLED: 'false',
  SENTRY_DSN: '',
  clientId: 'stand-in',
  APP_AUDIT: 'false',
});
