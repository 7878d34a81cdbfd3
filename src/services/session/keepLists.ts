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

/** Keys of the key-value store that survive the end of a login. The two ways to end it differ on purpose. */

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
  SYSTEM_CONFIG_STORAGE_KEY, // lists the servers to switch to while the build's own is down
  USER_THEME_STORAGE_KEY,
  SEARCH_HISTORY_STORAGE_KEY,
  SAVED_LOGINS_STORAGE_KEYS.phone,
  SAVED_LOGINS_STORAGE_KEYS.email,
  SAVED_LOGINS_STORAGE_KEYS.trs,
  APP_LOGS_STORAGE_KEY,
  OTHER_INFO_STORAGE_KEY,
];

/**
 * At a new login: everything that survives a logout, and what was set before the login (chosen server, device, ignored
 * update).
 */
export const KEPT_AT_LOGIN = [
  ...KEPT_AT_FORCED_LOGOUT,
  ...KEPT_AT_SETTINGS_LOGOUT,
  CUSTOM_API_URL_STORAGE_KEY,
  DEVICE_INFO_STORAGE_KEY,
  IGNORED_VERSION_STORAGE_KEY,
  ERROR_RECORDING_STORAGE_KEY,
];
