/*
 * Shows the selected trade account in a row with two buttons, one to switch accounts and one to
 * log out. The switch opens a SelectModal with the accounts from the store, each marked as logged
 * in or not. A choice goes through useLoggedInPick, which receives switchAccount as its callback,
 * while logging out is left to useLogout.
 */
import { useRef } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/Icon';
import { SelectModal } from '@/components/SelectModal';
import { globalFont } from '@/components/styles';
import { accountTitle, useAccountStore } from '@/stores/account';
import { reloadPart } from '@/stores/account/hooks';
import { idText, isSameId } from '@/utils/id';
import { AccountIcon } from '../../components/AccountIcon';
import { switchAccount } from '../switchAccount';
import { useLoggedInPick } from '../useLoggedInPick';
import { useLogout } from '../useLogout';

/** Shows the selected trade account; a press opens the list to switch accounts or log out. */
export function AccountSelector() {
  // SelectModal receives this ref and puts its open function there. It has no trigger of its own,
  // since its child is null, so the row opens it through the ref.
  const open = useRef<(() => void) | null>(null);
  // While this list is empty the switch is disabled, but the logout button still works.
  const accounts = useAccountStore((state) => state.trsAccountList);
  // Kept apart from the account list, so the rows find their login by comparing ids with isSameId,
  // not by object identity.
  const loggedIn = useAccountStore((state) => state.hasLoginTradeAccounts);
  const selected = useAccountStore((state) => state.trsAccountDetail);
  const logOut = useLogout();

  const pick = useLoggedInPick({ accounts, onPick: switchAccount });

  return (
    <View style={styles.row}>
      <Pressable
        testID="account.trade.selector.switch"
        accessibilityRole="button"
        accessibilityLabel="切换交易账户"
        disabled={accounts.length === 0}
        hitSlop={14}
        onPress={() => {
          // Opens at once with the accounts already known. The reload runs alongside, and its
          // result reaches the open list through the store.
          open.current?.();
          void reloadPart('tradeAccounts');
        }}
        style={({ pressed }) => [styles.account, pressed && styles.pressed]}
      >
        <AccountIcon name="accountHolder" size={16} color="#fff" />
        <Text numberOfLines={1} style={[globalFont.numberRegular, styles.name]}>
          {accountTitle(selected)}
        </Text>
        <Icon name="chevron-thin-down" size={12} color="#fff" />
      </Pressable>
      <Pressable
        testID="account.trade.selector.logout"
        accessibilityRole="button"
        accessibilityLabel="退出登录"
        hitSlop={14}
        onPress={() => void logOut()}
        style={({ pressed }) => pressed && styles.pressed}
      >
        <Icon name="logout" size={16} color="#fff" />
      </Pressable>
      <SelectModal
        openRef={open}
        value={selected.partyCode ?? ''}
        option={accounts.map(({ label, partyCode, accountStatus }) => ({
          label: label || idText(partyCode),
          value: partyCode,
          accountStatus,
          isLoggedIn: loggedIn.some((account) => isSameId(account.partyCode, partyCode)),
        }))}
        onChange={(partyCode) => void pick(partyCode)}
      >
        {null}
      </SelectModal>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 16, height: 22 },
  account: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1, fontSize: 14, lineHeight: 20, fontWeight: '600', color: '#fff' },
  pressed: { opacity: 0.7 },
});
