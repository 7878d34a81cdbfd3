/*
 * Reads theme choices from untrusted text and turns a choice into the light or dark theme to show,
 * asking the phone only for "system".
 */
import { Appearance } from 'react-native';

export const USER_THEME_STORAGE_KEY = 'USER_THEME';

/** What the user chose; "system" follows the phone. */
export type ThemePreference = 'light' | 'dark' | 'system';

/**
 * Gives undefined for missing or unknown text, so that a caller can tell "no choice" from a real
 * one.
 */
export function parseStoredThemePreference(text: string | null | undefined): ThemePreference | undefined {
  const word = text?.trim().toLowerCase();
  return word === 'light' || word === 'dark' || word === 'system' ? word : undefined;
}

export function parseDefaultAppTheme(value: unknown): ThemePreference {
  return (typeof value === 'string' && parseStoredThemePreference(value)) || 'light';
}

export function resolveAppliedTheme(preference: ThemePreference): 'light' | 'dark' {
  if (preference !== 'system') return preference;
  // The phone may report no scheme; that counts as light.
  return Appearance.getColorScheme() === 'dark' ? 'dark' : 'light';
}
