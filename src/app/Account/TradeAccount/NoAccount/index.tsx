import { useNavigation } from '@react-navigation/native';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { PullToRefresh } from '@/components/PullToRefresh';
import { goToLoginAccountScreen } from '@/navigation/goTo';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { AccountPicture } from './AccountPicture';
import { useApplication } from './useApplication';

/** Shows while no trade account is logged in: the way to log one in, and to apply for another. */
export function NoAccount({ onRefresh }: { onRefresh: () => Promise<unknown> }) {
  const navigation = useNavigation();
  const accountList = useAccountStore((state) => state.trsAccountList);
  const isPending = useAccountStore((state) => state.trsPendingApprovalList.length > 0);
  const tips = useAppStore((state) => state.systemConfig.systemVariable.tips);
  const apply = useApplication();
  const color = useGlobalStore((state) => state.colors.text);
  const quietColor = useQuietColor();

  const text = (number: 1 | 2 | 3) => tips[`capital.create.request.text${number}`];
  const lines = [text(1) || '全面覆盖沪深市场，毫秒级行情数据', ...(isPending ? [] : [text(2), text(3)])];
  const canLogIn = accountList.length > 0;
  return (
    <PullToRefresh onRefresh={onRefresh}>
      <View style={styles.page}>
        <Text accessibilityRole="header" style={[styles.title, { color }]}>
          {isPending ? '存在待审批的交易账户' : '请登录交易账号'}
        </Text>
        {lines.map((line) => line && <LineOfText key={line} text={line} color={quietColor} />)}
        <AccountPicture />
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
      </View>
    </PullToRefresh>
  );
}

const LineOfText = ({ text, color }: { text: string; color: string }) => (
  <Text style={[styles.line, { color }]}>{text}</Text>
);

const styles = StyleSheet.create({
  page: { flexGrow: 1, alignItems: 'center', paddingHorizontal: 32, paddingTop: 24, paddingBottom: 32 },
  title: { marginBottom: 8, fontSize: 20, lineHeight: 28, fontWeight: '600', textAlign: 'center' },
  line: { fontSize: 14, lineHeight: 22, textAlign: 'center' },
  buttons: { flexDirection: 'row', justifyContent: 'center', gap: 12, alignSelf: 'stretch' },
  button: { flex: 1 },
  onlyButton: { width: '75%' },
});
