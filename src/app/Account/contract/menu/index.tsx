/*
 * Renders the sections that `settingSections` builds for the selected account and runs the entry
 * that is pressed. The entries are plain data; `useSetting` turns a press into a logout, a guarded
 * opening or a direct opening. It also reports which guard is being checked, and the button of
 * that entry then shows a loading mark instead of its icon. Rendering follows the account in the
 * store, while a press reads the account afresh.
 */
import { useNavigation } from '@react-navigation/native';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Loading } from '@/components/Loading';
import { leaveLater } from '@/navigation/leaving';
import { useRoute } from '@/navigation/useRoute';
import { useAccountStore } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { AccountIcon } from '../../components/AccountIcon';
import { useGuardedAction } from '../../TradeAccount/useGuardedAction';
import { useLogout } from '../../TradeAccount/useLogout';
import { type AccountSetting, settingSections } from './sections';

/** The menu of the selected trade account: contract, passwords and logout. */
export function MoreFunctionScreen() {
  // A route without a `moduleType` gets the swap menu.
  const { moduleType = 'SWAP' } = useRoute<'MoreFunctionScreen'>().params;
  const account = useAccountStore((state) => state.trsAccountDetail);
  const { secondBackground } = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // One `press` serves all the buttons. `isChecking` is asked with the entry's guard, or with
  // undefined for an entry that has none.
  const { press, isChecking } = useSetting();
  return (
    <View style={[styles.page, { backgroundColor: secondBackground }]}>
      <CustomHeader isBack leftComponent="更多功能" />
      <ScrollView contentContainerStyle={styles.sections}>
        {settingSections(moduleType, account).map(({ title, settings }) => (
          <View key={title}>
            <Text accessibilityRole="header" style={[styles.title, { color: quietColor }]}>
              {title}
            </Text>
            <View style={styles.buttons}>
              {settings.map((setting) => (
                <SettingButton
                  key={setting.testID}
                  setting={setting}
                  isLoading={isChecking(setting.guard)}
                  onPress={() => press(setting)}
                />
              ))}
            </View>
          </View>
        ))}
      </ScrollView>
    </View>
  );
}

/**
 * Handed to `leaveLater` together with `goBack`, in milliseconds.
 */
const LEAVE_MS = 150;

/**
 * Decides by the shape of an entry: without `open` it is the logout, with a `guard` the opening is
 * left to the guarded action, and otherwise the page opens at once. An entry of a new sort
 * therefore needs a branch here as well as its data.
 */
function useSetting() {
  const navigation = useNavigation();
  const { run: runGuarded, isChecking } = useGuardedAction();
  const logOut = useLogout();
  const press = async ({ guard, open }: AccountSetting) => {
    // Read at the moment of the press and not taken from a render, so the account is the one
    // selected now. The guard and `open` get this same object; if the selection changes during the
    // check, the page still opens for the account that was checked.
    const account = useAccountStore.getState().trsAccountDetail;
    if (!open) {
      // The menu is left only if `logOut` resolves to a truthy value; otherwise the customer stays
      // on this page.
      if (await logOut()) await leaveLater(navigation, navigation.goBack, LEAVE_MS);
    } else if (guard) await runGuarded(account, guard, () => open(navigation, account));
    else open(navigation, account);
  };
  return { press, isChecking };
}

interface SettingButtonProps {
  setting: AccountSetting;
  isLoading: boolean;
  /**
   * Typed as `unknown` so that it accepts the promise of the async `press`, which the button
   * discards with `void`.
   */
  onPress: () => unknown;
}

/**
 * While the guard is checked, the mark replaces the icon and `busy` tells assistive technology the
 * same. The label stays in both states.
 */
function SettingButton({ setting: { name, testID, icon }, isLoading, onPress }: SettingButtonProps) {
  const { background, text } = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      testID={`account.more.button.${testID}`}
      accessibilityRole="button"
      accessibilityLabel={name}
      accessibilityState={{ busy: isLoading }}
      onPress={() => void onPress()}
      style={({ pressed }) => [styles.button, { backgroundColor: background }, pressed && styles.pressed]}
    >
      {isLoading ? <Loading style={styles.loading} /> : <AccountIcon name={icon} size={22} />}
      <Text numberOfLines={2} style={[styles.name, { color: text }]}>
        {name}
      </Text>
    </Pressable>
  );
}

/**
 * The height of `loading` has to match the icon's size of 22, or the label would shift when one
 * replaces the other.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  sections: { gap: 20, padding: 12, paddingBottom: 24 },
  title: { marginBottom: 10, fontSize: 14, lineHeight: 18 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 16 },
  button: { alignItems: 'center', justifyContent: 'center', gap: 10, width: 72, height: 72, borderRadius: 10 },
  pressed: { opacity: 0.85 },
  loading: { height: 22 },
  name: { fontSize: 12, lineHeight: 14, textAlign: 'center' },
});
