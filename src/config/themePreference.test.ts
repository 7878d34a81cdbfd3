/*
 * Checks that a theme text is read regardless of case and surrounding blanks, and that unusable
 * text gives no stored choice but a light default.
 */
import { Appearance } from 'react-native';
import { parseDefaultAppTheme, parseStoredThemePreference, resolveAppliedTheme } from './themePreference';

it.each([
  [' DARK \n', 'dark', 'dark'],
  ['system', 'system', 'system'],
  ['blue', undefined, 'light'],
  ['', undefined, 'light'],
  [null, undefined, 'light'],
])('reads %j as the stored choice %s and as the default %s', (text, stored, byDefault) => {
  expect(parseStoredThemePreference(text)).toBe(stored);
  expect(parseDefaultAppTheme(text)).toBe(byDefault);
});

// The mocked phone is dark, so "light" staying light shows that the phone is not consulted.
// Without a reported scheme, "system" means light.
it('follows the phone only for "system"', () => {
  const phone = jest.spyOn(Appearance, 'getColorScheme').mockReturnValue('dark');
  expect(resolveAppliedTheme('system')).toBe('dark');
  expect(resolveAppliedTheme('light')).toBe('light');
  phone.mockReturnValue(null as never);
  expect(resolveAppliedTheme('system')).toBe('light');
});
