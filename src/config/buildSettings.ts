import Constants from 'expo-constants';
import { parseDefaultAppTheme } from './themePreference';

const extra = Constants.expoConfig?.extra ?? {};

export const DEFAULT_APP_THEME = parseDefaultAppTheme(extra.DEFAULT_APP_THEME);
