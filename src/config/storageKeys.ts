/** Names in the key-value store that several modules must agree on; what one module keeps for itself it names itself. */
export const USER_INFO_STORAGE_KEY = 'userInfo';
/** The name that was typed at the last login. */
export const USERNAME_STORAGE_KEY = 'username';
export const OTHER_INFO_STORAGE_KEY = 'otherInfo';
export const SEARCH_HISTORY_STORAGE_KEY = 'searchStockMarketHistoryList';
export const DEVICE_INFO_STORAGE_KEY = 'deviceInfo';
export const CUSTOM_API_URL_STORAGE_KEY = 'customApiUrl';
/**
 * The version whose update dialog the user has closed. Remove it when they check for updates, so that the dialog shows
 * again.
 */
export const IGNORED_VERSION_STORAGE_KEY = 'ignoreVersionUpdate';
export const ERROR_RECORDING_STORAGE_KEY = 'sentry_recording_enabled_v1';
export const APP_LOGS_STORAGE_KEY = 'app_logs';
export const SAVED_LOGINS_STORAGE_KEYS = {
  phone: 'login_phone_history',
  email: 'login_email_history',
  trs: 'login_trs_history',
} as const;
