import {
  APP_LOGS_STORAGE_KEY,
  CUSTOM_API_URL_STORAGE_KEY,
  DEVICE_INFO_STORAGE_KEY,
  ERROR_RECORDING_STORAGE_KEY,
  IGNORED_VERSION_STORAGE_KEY,
  OTHER_INFO_STORAGE_KEY,
  SAVED_LOGINS_STORAGE_KEYS,
  SEARCH_HISTORY_STORAGE_KEY,
} from '@/config/storageKeys';
import { SYSTEM_CONFIG_STORAGE_KEY } from '@/config/systemConfig';
import { USER_THEME_STORAGE_KEY } from '@/config/themePreference';

/** What the end of a login leaves in the key-value store. The two ways to end it differ, and both are meant. */

/** After an expired or forced-out login: what belongs to the device and its user's habits. */
export const KEPT_AT_FORCED_LOGOUT = [
  SYSTEM_CONFIG_STORAGE_KEY,
  SEARCH_HISTORY_STORAGE_KEY,
  USER_THEME_STORAGE_KEY,
  SAVED_LOGINS_STORAGE_KEYS.phone,
  SAVED_LOGINS_STORAGE_KEYS.email,
];

/** After "退出登录" in the settings. */
export const KEPT_AT_SETTINGS_LOGOUT = [
  SYSTEM_CONFIG_STORAGE_KEY, // names the servers to look for while the build's own is down
  USER_THEME_STORAGE_KEY,
  SEARCH_HISTORY_STORAGE_KEY,
  SAVED_LOGINS_STORAGE_KEYS.phone,
  SAVED_LOGINS_STORAGE_KEYS.email,
  SAVED_LOGINS_STORAGE_KEYS.trs,
  APP_LOGS_STORAGE_KEY,
  OTHER_INFO_STORAGE_KEY,
];

/** At a new login: what either of them keeps, and what is chosen or found out before anybody is logged in. */
export const KEPT_AT_LOGIN = [
  ...KEPT_AT_FORCED_LOGOUT,
  ...KEPT_AT_SETTINGS_LOGOUT,
  CUSTOM_API_URL_STORAGE_KEY,
  DEVICE_INFO_STORAGE_KEY,
  IGNORED_VERSION_STORAGE_KEY,
  ERROR_RECORDING_STORAGE_KEY,
];
