import { Appearance } from 'react-native';
import { create } from 'zustand';
import { DEFAULT_APP_THEME } from '@/config/buildSettings';
import { ALERT_COLOR_MAP } from '@/config/colors';
import {
  parseStoredThemePreference,
  resolveAppliedTheme,
  type ThemePreference,
  USER_THEME_STORAGE_KEY,
} from '@/config/themePreference';
import { storage } from '@/platform/storage';
import type { Remover } from '@/utils/types';
import { type AppliedTheme, type ThemePalette, themeColors } from './theme';

/** Unread notifications per category. */
export interface UnreadCount {
  byType: { APP_SYSTEM?: number };
}

export interface OptionStrategy {
  label: string;
  value: string | number;
}

/** The texts and actions of the dialog that offers to save a login on this phone. */
export interface PasswordSaveAlertConfig {
  title: string;
  message: string;
  /** A second text in a dimmer colour. */
  description?: string;
  primaryButtonText: string;
  secondaryButtonText?: string;
  cancelButtonText?: string;
  saveData?: {
    type: 'phone' | 'email' | 'trs';
    phoneData?: { phoneNumber: string; countryCode: string; region: string };
    emailData?: string;
    trsData?: string;
    password: string;
  };
  onPrimaryPress?: () => void;
  onSecondaryPress?: () => void;
  onCancelPress?: () => void;
}

export interface GlobalStoreState {
  theme: AppliedTheme;
  colors: ThemePalette;
  alertColorMap: (typeof ALERT_COLOR_MAP)[AppliedTheme];
  unreadCount: UnreadCount;
  /** Whether a user is logged in. Set after a login, cleared at its end. */
  loginStatus: boolean;
  /** Cached here for the quick-enquiry form. */
  optionStrategyList: OptionStrategy[];
  showPasswordSaveAlert: boolean;
  passwordSaveAlertConfig: PasswordSaveAlertConfig | null;

  loadTheme: () => Promise<void>;
  flowTheme: () => void;
  /** Applies the choice at once and stores it. */
  chooseTheme: (preference: ThemePreference) => Promise<void>;
  toggleTheme: () => Promise<void>;
  setUnreadCount: (unreadCount: UnreadCount) => void;
  setLoginStatus: (loginStatus: boolean) => void;
  setOptionStrategyList: (optionStrategyList: OptionStrategy[]) => void;
  showPasswordSaveAlertDialog: (config: PasswordSaveAlertConfig) => void;
  hidePasswordSaveAlert: () => void;
}

/** The three fields are always set together, so that no widget renders with a mix of two themes. */
const themeState = (theme: AppliedTheme) => ({
  theme,
  colors: themeColors[theme],
  alertColorMap: ALERT_COLOR_MAP[theme],
});

const readPreference = async () => parseStoredThemePreference(await storage.getItem(USER_THEME_STORAGE_KEY));

export const useGlobalStore = create<GlobalStoreState>()((set, get) => ({
  ...themeState('light'),
  unreadCount: { byType: { APP_SYSTEM: 0 } },
  loginStatus: false,
  optionStrategyList: [],
  showPasswordSaveAlert: false,
  passwordSaveAlertConfig: null,

  loadTheme: async () => {
    try {
      const stored = await readPreference();
      set(themeState(resolveAppliedTheme(stored ?? DEFAULT_APP_THEME)));
      if (!stored) await storage.setItem(USER_THEME_STORAGE_KEY, DEFAULT_APP_THEME);
    } catch (error) {
      console.error('加载主题失败:', error);
      const stored = await readPreference().catch(() => undefined);
      set(themeState(resolveAppliedTheme(stored ?? 'light')));
    }
  },
  flowTheme: () => set(themeState(resolveAppliedTheme('system'))),
  chooseTheme: async (preference) => {
    set(themeState(resolveAppliedTheme(preference)));
    await storage.setItem(USER_THEME_STORAGE_KEY, preference);
  },
  toggleTheme: () => get().chooseTheme(get().theme === 'dark' ? 'light' : 'dark'),

  setUnreadCount: (unreadCount) => set({ unreadCount }),
  setLoginStatus: (loginStatus) => set({ loginStatus }),
  setOptionStrategyList: (optionStrategyList) => set({ optionStrategyList }),
  showPasswordSaveAlertDialog: (passwordSaveAlertConfig) =>
    set({ showPasswordSaveAlert: true, passwordSaveAlertConfig }),
  hidePasswordSaveAlert: () => set({ showPasswordSaveAlert: false, passwordSaveAlertConfig: null }),
}));

let listening = false;

/** Applies changes of the phone's theme for users who chose "system". Returns undefined if it is already listening. */
export function startThemeListener(): Remover | undefined {
  if (listening) return undefined;
  listening = true;
  const subscription = Appearance.addChangeListener(async ({ colorScheme }) => {
    try {
      const stored = await readPreference();
      if (stored === 'system' && colorScheme) {
        useGlobalStore.setState(themeState(colorScheme === 'dark' ? 'dark' : 'light'));
      }
    } catch (error) {
      console.error('主题监听错误:', error);
    }
  });
  return () => {
    subscription.remove();
    listening = false;
  };
}
