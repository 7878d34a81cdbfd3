/*
 * Shows who is logged in, above a menu with help, settings and, depending on the build, customer
 * service and developer details. `User` and `useMenu` read the stores themselves, so the screen
 * only arranges them. Each time the screen gets the focus it asks the app store to renew the
 * user's data, and the result reaches `User` through that store. The menu entries either navigate
 * or open a dialog.
 */
import { useNavigation } from '@react-navigation/native';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { customAlert } from '@/components/CustomAlert';
import { CustomHeader } from '@/components/CustomHeader';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { type MenuItem, MenuSelection } from '@/components/MenuSelection';
import { CUSTOMER_EMAIL, SHOW_DEV_SETTINGS } from '@/config/buildSettings';
import { goToCommonScreen, goToHelpScreen, goToSettingScreen } from '@/navigation/goTo';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { DevSettings } from './DevSettings';
import { accountOf, formatAccount, nameOf } from './userTexts';

/** The tab "我的": the logged-in user, with links to help and settings. */
export function MyScreen() {
  const colors = useGlobalStore((state) => state.colors);
  // Runs on focus and not just on mount, because a tab can stay mounted while other screens are in
  // front. The data already in the store remains visible meanwhile.
  useOnFocus(() => void useAppStore.getState().initUserInfo());
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader showNotice />
      <ScrollView contentContainerStyle={styles.content}>
        <User />
        <MenuSelection menuListGroup={useMenu()} />
      </ScrollView>
    </View>
  );
}

/**
 * The name may take two lines but the account only one. The account depends on the system
 * configuration as well as on the user, so a change of either one renders this again.
 */
function User() {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  const userInfo = useAppStore((state) => state.userInfo);
  const systemVariable = useAppStore((state) => state.systemConfig.systemVariable);
  return (
    <View style={styles.user}>
      <View style={[styles.avatar, { backgroundColor: colors.primary }]}>
        <Icon name="user" size={34} color="#fff" />
      </View>
      <View style={styles.texts}>
        <Text accessibilityRole="header" numberOfLines={2} style={[styles.name, { color: colors.text }]}>
          {nameOf(userInfo)}
        </Text>
        <Text numberOfLines={1} style={[styles.account, { color: quietColor }]}>
          {formatAccount(accountOf(userInfo, systemVariable))}
        </Text>
      </View>
    </View>
  );
}

/**
 * A hook, since it reads the store and the navigation. It is called within the JSX of `MyScreen`,
 * which is allowed because that happens on every render; it must not be moved into a condition
 * there.
 */
function useMenu(): MenuItem[][] {
  const navigation = useNavigation();
  // Reduced to a boolean inside the selector, so that the menu renders again only when a new
  // version appears or goes away, and not for other changes of that item.
  const hasNewVersion = useAppStore((state) => Boolean(state.newVersionItem?.id));
  const help: MenuItem = {
    key: 'help',
    label: '帮助中心',
    icon: 'question-circle',
    action: () => goToHelpScreen(navigation),
  };
  // This entry is built in any case but listed only if there is an address to show.
  const service: MenuItem = { key: 'service', label: '客服反馈', icon: 'headset', action: showCustomerService };
  const setting: MenuItem = {
    key: 'setting',
    label: '设置',
    icon: 'setting',
    dot: hasNewVersion,
    action: () => goToSettingScreen(navigation),
  };
  const devSettings: MenuItem = {
    key: 'devSettings',
    label: '开发设置',
    icon: 'console',
    // The details have no route of their own: the common screen gets them as an element, which is
    // created when the entry is pressed.
    action: () => goToCommonScreen(navigation, { title: '开发设置', content: <DevSettings /> }),
  };
  // The outer array holds groups and the inner ones their entries in order. With an address and
  // without developer settings the result is [[help, service], [setting]]. Neither group can be
  // empty, since help and settings are always in them.
  return [CUSTOMER_EMAIL ? [help, service] : [help], SHOW_DEV_SETTINGS ? [setting, devSettings] : [setting]];
}

/** Doesn't return the dialog's promise, or the menu entry would show a spinner until the dialog is closed. */
function showCustomerService() {
  void customAlert({ title: '联系客服', content: <CustomerService />, buttons: [{ text: '确定', style: 'default' }] });
}

/**
 * The address is a nested text, so it flows on within the sentence while having its own colour and
 * being selectable.
 */
function CustomerService() {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <Text style={[styles.service, { color: quietColor }]}>
      如遇问题请通过以下邮箱联系客服：
      <Text selectable style={{ color: colors.textSecondary }}>
        {CUSTOMER_EMAIL}
      </Text>
    </Text>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { gap: 24, paddingHorizontal: 16, paddingTop: 8, paddingBottom: 24 },
  user: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 4 },
  avatar: { alignItems: 'center', justifyContent: 'center', width: 64, height: 64, borderRadius: 32 },
  texts: { flex: 1, gap: 4 },
  name: { fontSize: 20, lineHeight: 28, fontWeight: '600' },
  account: { fontSize: 14, lineHeight: 20 },
  service: { fontSize: 14, lineHeight: 22, textAlign: 'center' },
});
