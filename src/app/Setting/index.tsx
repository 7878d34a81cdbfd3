/*
 * Draws the settings page: a grouped menu plus a theme sheet that lies outside the scroll view.
 * `useMenu` builds the rows, and each row carries its own action: open a screen, check for an
 * update, show the sheet or log out. `useThemeChoice` reads the stored preference once on mounting
 * and passes a new choice on to the global store. The page itself keeps just one flag, whether the
 * sheet is open.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { type MenuItem, MenuSelection } from '@/components/MenuSelection';
import { Toast } from '@/components/Toast';
import { APP_VERSION, DEFAULT_APP_THEME } from '@/config/buildSettings';
import { IGNORED_VERSION_STORAGE_KEY } from '@/config/storageKeys';
import { parseStoredThemePreference, type ThemePreference, USER_THEME_STORAGE_KEY } from '@/config/themePreference';
import { goToAccountSafetyScreen, goToCommonScreen } from '@/navigation/goTo';
import { storage } from '@/platform/storage';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { About } from './About';
import { performLogout } from './logOut';
import { NetworkDiagnostic } from './Network';
import { ThemeSelector } from './ThemeSelector';

export function Setting() {
  const colors = useGlobalStore((state) => state.colors);
  const [isChoosingTheme, setChoosingTheme] = useState(false);
  const { selectedTheme, selectTheme } = useThemeChoice();
  const closeThemes = () => setChoosingTheme(false);
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader isBack leftComponent="设置" />
      <ScrollView contentContainerStyle={styles.content}>
        <MenuSelection menuListGroup={useMenu(() => setChoosingTheme(true))} />
      </ScrollView>
      <ThemeSelector
        visible={isChoosingTheme}
        onClose={closeThemes}
        selectedTheme={selectedTheme}
        onSelectTheme={(theme) => void selectTheme(theme).then(closeThemes)}
      />
    </View>
  );
}

/**
 * A hook, though it is called inside the JSX of `Setting`. That works because the call runs on
 * each render; behind a condition it would break the order of hooks. Each inner array is one group
 * of the menu.
 */
function useMenu(chooseTheme: () => void): MenuItem[][] {
  const navigation = useNavigation();
  // Reduced to a boolean inside the selector, so a new item with another id doesn't render the
  // menu again.
  const hasNewVersion = useAppStore((state) => Boolean(state.newVersionItem?.id));
  return [
    [{ key: 'account', label: '账号与安全', icon: 'safety', action: () => goToAccountSafetyScreen(navigation) }],
    [
      {
        key: 'about',
        label: '关于我们',
        icon: 'star',
        action: () => goToCommonScreen(navigation, { title: '关于我们', content: <About /> }),
      },
      {
        key: 'update',
        label: '检查更新',
        icon: 'refresh',
        extra: `v ${APP_VERSION}`,
        dot: hasNewVersion,
        action: checkForUpdate,
      },
      {
        key: 'networkDiagnostic',
        label: '网络检测',
        icon: 'globe',
        action: () =>
          goToCommonScreen(navigation, { title: '网络检测', content: <NetworkDiagnostic />, useScrollView: false }),
      },
      { key: 'checkTheme', label: '切换主题', icon: 'palette', action: chooseTheme },
    ],
    [{ key: 'logout', label: '退出登录', icon: 'logout', action: performLogout }],
  ];
}

/** Also shows a version that the user has dismissed before. */
async function checkForUpdate() {
  // Awaited so that the check starts after the key is gone. A failed removal is only logged, and
  // the check still runs.
  await storage
    .removeItem(IGNORED_VERSION_STORAGE_KEY)
    .catch((error) => console.warn('A closed version stays closed:', error));
  // Any answer other than these two ends without a toast here.
  const answer = await useAppStore.getState().getLatestVersionHandle();
  if (answer === 'latest') Toast.success('暂无更新');
  if (answer === 'untold') Toast.fail('检查更新失败，请检查网络后重试');
}

/** The user's choice, which may be to follow the phone's setting. */
function useThemeChoice() {
  // Undefined until the stored value has been read, so at first no theme is selected.
  const [selectedTheme, setSelectedTheme] = useState<ThemePreference>();
  const chooseTheme = useGlobalStore((state) => state.chooseTheme);
  useEffect(() => {
    // A failed read becomes null and takes the same path as a stored value. If parsing gives null
    // or undefined, the default theme is selected.
    storage
      .getItem(USER_THEME_STORAGE_KEY)
      .catch(() => null)
      .then((stored) => setSelectedTheme(parseStoredThemePreference(stored) ?? DEFAULT_APP_THEME));
  }, []);
  const selectTheme = async (theme: ThemePreference) => {
    // Marks the choice at once, before the store has finished.
    setSelectedTheme(theme);
    // The failure is caught here, so the promise still resolves and the `then` in `Setting` closes
    // the sheet.
    await chooseTheme(theme).catch((error) => console.warn('The theme was not kept:', error));
  };
  return { selectedTheme, selectTheme };
}

const styles = StyleSheet.create({ page: { flex: 1 }, content: { padding: 16 } });
