/*
 * Lets the user choose among the offered accounts, or shows a loading sign or a link to the
 * account screen when there are none. The list is checked before the load state, so accounts that
 * are already there stay selectable during a load or after a failed one. The choice is held by
 * `trading`: the picker shows its `account` and reports a new one through `pick`.
 */
import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet, Text } from 'react-native';
import { Loading } from '@/components/Loading';
import { SelectModal } from '@/components/SelectModal';
import { goToAccountScreen } from '@/navigation/goTo';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { accountTitle } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import type { TradingAccount } from './useTradingAccount';

interface AccountPickerProps {
  trading: TradingAccount;
  /** Accounts that can't be picked for this form. */
  isDisabled: (account: TradeAccountRecord) => boolean;
}

/** Selects the trade account for which a form is sent. */
export function AccountPicker({ trading: { offered, account, accountsState, pick }, isDisabled }: AccountPickerProps) {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  if (offered.length > 0) {
    // Accounts that `isDisabled` rejects stay in the list, marked as disabled.
    const option = offered.map((one) => ({
      value: one.partyCode,
      label: accountTitle(one),
      accountStatus: one.accountStatus,
      disabled: isDisabled(one),
    }));
    return <SelectModal option={option} value={account?.partyCode ?? null} onChange={pick} textSize={14} />;
  }
  if (accountsState === 'loading') return <Loading style={styles.loading} />;
  // Also reached when loading has failed, not just when it found nothing.
  return (
    <Pressable role="button" hitSlop={8} onPress={() => goToAccountScreen(navigation, { index: 1 })}>
      <Text style={[styles.link, { color: colors.textLink }]}>没有适用的交易账户，点击创建或登录</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  loading: { alignSelf: 'flex-end' },
  link: { fontSize: 13, textAlign: 'right' },
});
