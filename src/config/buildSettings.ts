import Constants from 'expo-constants';
import { withoutEndSlashes } from '@/utils/url';
import { parseAvailableServers } from './availableServers';
import { parseDefaultAppTheme } from './themePreference';

/** Where a build comes from. */
export interface VersionBuildInfo {
  version: string;
  commitHash: string;
  branch: string;
  buildTime: string;
  buildNumber: string;
}

/** A client firm's servers, for testers who look into several of them with one build. */
export interface CustomerEnv {
  appName: string;
  type: 'production' | 'uat' | '内部测试';
  baseUrl: string;
  docUrl: string;
}

/** What one client firm sets for its build (builds/*.json); fixed for the life of the app. */
interface BuildExtra {
  API_BASE_URL: string;
  API_DOC_URL: string;
  AVAILABLE_SERVERS?: unknown;
  ANDROID_CODE?: string;
  IOS_CODE?: string;
  CURRENT_ENV?: string;
  CUSTOMER_EMAIL?: string;
  ABOUT_CONTENT?: string;
  CURRENT_VERSION?: string;
  APP_NAME?: unknown;
  IOS_BUNDLE_IDENTIFIER?: string;
  SHOW_DEV_SETTINGS?: boolean;
  DEFAULT_APP_THEME?: unknown;
  VERSION_BUILD_INFO?: VersionBuildInfo;
  CUSTOMER_ENV_LIST?: CustomerEnv[];
}

const manifest = Constants.expoConfig;
const extra = (manifest?.extra ?? {}) as BuildExtra;

/** The build's own server; the one in use is `getApiUrl()`. */
export const API_BASE_URL = withoutEndSlashes(extra.API_BASE_URL ?? '');
export const API_DOC_URL = withoutEndSlashes(extra.API_DOC_URL ?? '');

/** Servers to choose from while the server's own configuration names none. */
export const DEFAULT_AVAILABLE_SERVERS = parseAvailableServers(extra.AVAILABLE_SERVERS);

export const {
  ANDROID_CODE,
  IOS_CODE,
  CURRENT_ENV,
  CUSTOMER_EMAIL,
  ABOUT_CONTENT,
  CURRENT_VERSION,
  IOS_BUNDLE_IDENTIFIER,
  SHOW_DEV_SETTINGS,
  VERSION_BUILD_INFO,
} = extra;

export const APP_NAME = (typeof extra.APP_NAME === 'string' && extra.APP_NAME.trim()) || (manifest?.name ?? '');
export const APP_VERSION = manifest?.version ?? '';
/** Names the app in error reports. */
export const APPLICATION_ID =
  IOS_BUNDLE_IDENTIFIER ||
  manifest?.android?.package ||
  manifest?.ios?.bundleIdentifier ||
  manifest?.name ||
  'kestrel-app';
export const SDK_VERSION = manifest?.sdkVersion;
export const URL_SCHEME = [manifest?.scheme].flat().join(', ');
export const customerEnvList = extra.CUSTOMER_ENV_LIST ?? [];
export const DEFAULT_APP_THEME = parseDefaultAppTheme(extra.DEFAULT_APP_THEME);

/** Turns on the aids for developers: debug console, editable server addresses, toasts after a server switch. */
export const isDevOrTestApp =
  CURRENT_ENV === 'development' ||
  IOS_BUNDLE_IDENTIFIER === 'test-kestrel-app' ||
  IOS_BUNDLE_IDENTIFIER === 'dev-kestrel-app';

/** Digits of the codes in the second-factor check. */
export const SMS_CODE_LENGTH = 4;
export const EMAIL_CODE_LENGTH = 6;
