/*
 * Runs the theme actions of the global store against a stored preference and a faked phone scheme.
 * A choice goes from storage through loadTheme into the store, where toggleTheme or the phone
 * listener can change it. The hooks clear the stored choice and the mocks but not the store's
 * state.
 */
import { Appearance } from 'react-native';
import { USER_THEME_STORAGE_KEY } from '@/config/themePreference';
import { storage } from '@/platform/storage';
import { startThemeListener, useGlobalStore } from './global';
import { themeColors } from './theme';

const { loadTheme, toggleTheme } = useGlobalStore.getState();
const theme = () => useGlobalStore.getState().theme;
const stored = () => storage.getItem(USER_THEME_STORAGE_KEY);
const phoneIs = (scheme: 'light' | 'dark') => jest.spyOn(Appearance, 'getColorScheme').mockReturnValue(scheme);

beforeEach(() => storage.removeItem(USER_THEME_STORAGE_KEY));
afterEach(() => jest.restoreAllMocks());

// A value that parses to no preference, such as "purple", is replaced in storage by the default,
// while a recognised one keeps its exact text, spaces included.
it.each([
  [' Dark ', 'dark', ' Dark '],
  ['system', 'dark', 'system'],
  ['purple', 'light', 'light'],
  [null, 'light', 'light'],
])('on a dark phone, the stored choice %j applies %s and leaves %j stored', async (choice, applied, left) => {
  phoneIs('dark');
  if (choice) await storage.setItem(USER_THEME_STORAGE_KEY, choice);
  await loadTheme();
  expect(theme()).toBe(applied);
  expect(useGlobalStore.getState().colors).toBe(themeColors[theme()]);
  expect(await stored()).toBe(left);
});

it('stays usable when the choice cannot be read', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  // Both reads reject, the one in the catch branch too, which leaves the fixed light fallback.
  jest.spyOn(storage, 'getItem').mockRejectedValue(new Error('disk'));
  await loadTheme();
  expect(theme()).toBe('light');
});

it("toggles from the phone's theme to the opposite one, and stores that", async () => {
  phoneIs('dark');
  await storage.setItem(USER_THEME_STORAGE_KEY, 'system');
  await loadTheme();
  // Toggling starts from the applied dark, not from "system".
  await toggleTheme();
  expect(theme()).toBe('light');
  expect(await stored()).toBe('light');
});

it('uses one listener for the phone\'s theme, and only for users who chose "system"', async () => {
  const remove = jest.fn();
  const listen = jest.spyOn(Appearance, 'addChangeListener').mockReturnValue({ remove } as never);
  const stop = startThemeListener();
  expect(startThemeListener()).toBeUndefined();
  expect(listen).toHaveBeenCalledTimes(1);
  // The listener reads storage before it acts, so its promise has to be awaited before the theme
  // is checked.
  const report = listen.mock.calls[0]?.[0] as (change: { colorScheme: 'dark' | 'light' }) => Promise<void>;

  await storage.setItem(USER_THEME_STORAGE_KEY, 'light');
  useGlobalStore.setState({ theme: 'light' });
  await report({ colorScheme: 'dark' });
  expect(theme()).toBe('light');
  await storage.setItem(USER_THEME_STORAGE_KEY, 'system');
  await report({ colorScheme: 'dark' });
  expect(theme()).toBe('dark');

  stop?.();
  expect(remove).toHaveBeenCalled();
  // Stopping clears the listening flag, so a new start subscribes again.
  expect(startThemeListener()).toBeDefined();
});
