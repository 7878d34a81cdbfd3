/*
 * Invites the customer to log in to a trade account or to apply for one. The account store decides
 * what is offered: the title depends on whether an application awaits approval, and the login
 * button on whether there are accounts to log in to. Refreshing is left to the caller through
 * `onRefresh`.
 */
import { useNavigation } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { goToLoginAccountScreen } from '@/navigation/goTo';
import { useAccountStore } from '@/stores/account';
import { AccountIntro } from '../../components/AccountIntro';
import { useTradeOpening } from './useTradeOpening';

/** Shown while no trade account is logged in, with buttons to log in or to apply for one. */
export function NoAccount({ onRefresh }: { onRefresh: () => Promise<unknown> }) {
  const navigation = useNavigation();
  const accountList = useAccountStore((state) => state.trsAccountList);
  const isPending = useAccountStore((state) => state.trsPendingApprovalList.length > 0);
  const apply = useTradeOpening();
  // With an empty list there is nothing to log in to, so the button to apply stands alone and
  // becomes the primary one.
  const canLogIn = accountList.length > 0;
  return (
    <AccountIntro
      title={isPending ? '存在待审批的交易账户' : '请登录交易账号'}
      isShort={isPending}
      onRefresh={onRefresh}
    >
      <View style={styles.buttons}>
        {canLogIn && (
          <Button
            title="登录现有账号"
            accessibilityLabel="登录已有交易账号"
            testID="account.open.entry.trs.login"
            onPress={() => goToLoginAccountScreen(navigation, { accountList, currentTabIndex: 1 })}
            style={styles.button}
          />
        )}
        <Button
          title="申请交易账户"
          type={canLogIn ? 'secondary' : 'primary'}
          testID="account.open.entry.trs.apply"
          onPress={apply}
          style={canLogIn ? styles.button : styles.onlyButton}
        />
      </View>
    </AccountIntro>
  );
}

/**
 * Two buttons share the row equally through `flex`; a single one has a fixed size instead of
 * filling the row.
 */
const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', justifyContent: 'center', gap: 12, alignSelf: 'stretch' },
  button: { flex: 1 },
  onlyButton: { width: 258, height: 48 },
});
