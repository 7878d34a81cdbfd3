import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet } from 'react-native';
import { useIsMounted } from '@/components/hooks/useIsMounted';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Icon } from '@/components/Icon';
import { Toast } from '@/components/Toast';
import { TradePasswordModal } from '@/features/TradePasswordModal';
import {
  askSecondFactor,
  checkSecondFactor,
  checkTradePassword,
  passwordOwner,
} from '@/services/credentials/tradePassword';
import type { TradeAccountSelection } from '@/services/session/types';
import { useGlobalStore } from '@/stores/global';
import { sleepMs } from '@/utils/sleep';
import { useIsAccountPageShown } from '../useAccountPage';
import { watchPage } from '../watchPage';

/** So that the sign can be seen, and the amounts don't flash up. */
const SHORTEST_CHECK_MS = 600;

interface BalanceEyeProps {
  /** The trade account whose amounts it hides; without one, those of the capital accounts. */
  account?: TradeAccountSelection;
  /** Names the capital accounts where the password is asked for. */
  capitalPartyCode?: string;
  isOpen: boolean;
  onChange: (isOpen: boolean) => void;
  /** The trade password no longer counts. In place of `onChange` where it has opened further amounts. */
  onExpired?: () => void;
  /** The user has been told that there is no trade password yet. */
  onMissingPassword?: () => void;
}

/**
 * Hides the amounts of an account at once, and shows them to whoever has given the trade password. They hide by
 * themselves when the page comes into view and that password no longer counts. Give it a key that names the account: of an
 * eye that has gone, no late answer opens the next one.
 */
export function BalanceEye({
  account,
  capitalPartyCode,
  isOpen,
  onChange,
  onExpired = () => onChange(false),
  onMissingPassword,
}: BalanceEyeProps) {
  const color = useGlobalStore((state) => state.colors.text);
  const [isAsking, setIsAsking] = useState(false);
  const navigation = useNavigation();
  const isMounted = useIsMounted();
  const { run, pending } = usePendingAction(async () => {
    const isStillHere = watchPage(navigation);
    const [access] = await Promise.all([findAccess(passwordOwner(account)), sleepMs(SHORTEST_CHECK_MS)]);
    if (!isMounted.current || !isStillHere()) return;
    if (access.state === 'open') onChange(true);
    else if (access.state === 'exists') setIsAsking(true);
    else Toast.info(access.message);
    if (access.state === 'missing') onMissingPassword?.();
  });

  const isPageShown = useIsAccountPageShown(account ? '交易账户' : '资金账户');
  const hideWithoutPassword = async () => {
    if ((await askSecondFactor(passwordOwner(account))) === false && isMounted.current) onExpired();
  };
  useOnFocus(() => {
    if (isOpen && isPageShown) void hideWithoutPassword();
  }, String(isPageShown));

  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={isOpen ? '隐藏金额' : '显示金额'}
        accessibilityState={{ busy: pending }}
        disabled={pending}
        hitSlop={12}
        onPress={() => (isOpen ? onChange(false) : void run())}
        style={styles.eye}
      >
        {pending ? (
          <ActivityIndicator size="small" color={color} />
        ) : (
          <Icon name={isOpen ? 'eye' : 'eye-invisible'} size={20} />
        )}
      </Pressable>
      <TradePasswordModal
        type={account ? 'trs' : 'default'}
        from="balanceEye"
        title="查看资产"
        desc="请输入六位密码"
        account={account}
        defaultExtraText={capitalPartyCode}
        modalVisible={isAsking}
        setModalVisible={setIsAsking}
        handleOk={() => onChange(true)}
      />
    </>
  );
}

type Access = { state: 'open' } | Awaited<ReturnType<typeof checkTradePassword>>;

const findAccess = async (owner: Parameters<typeof checkSecondFactor>[0]): Promise<Access> =>
  (await checkSecondFactor(owner)) ? { state: 'open' } : checkTradePassword(owner);

const styles = StyleSheet.create({
  eye: { alignItems: 'center', justifyContent: 'center', width: 24, height: 24 },
});
