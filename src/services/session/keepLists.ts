/** What the end of a login leaves in the key-value store. The two ways to end it differ, and both are meant. */

/** After an expired or forced-out login: what belongs to the device and its user's habits. */
export const KEPT_AT_FORCED_LOGOUT = [
  'systemConfig',
  'searchStockMarketHistoryList',
  'USER_THEME',
  'login_phone_history',
  'login_email_history',
] as const;

/** After "退出登录" in the settings. */
export const KEPT_AT_SETTINGS_LOGOUT = [
  'USER_THEME',
  'searchStockMarketHistoryList',
  'login_phone_history',
  'login_email_history',
  'login_trs_history',
  'app_logs',
  'otherInfo',
] as const;
