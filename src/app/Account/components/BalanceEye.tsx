import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet } from 'react-native';
import { useIsMounted } from '@/components/hooks/useIsMounted';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { useOnForeground } from '@/components/hooks/useOnForeground';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Icon } from '@/components/Icon';
import { Loading } from '@/components/Loading';
import { Toast } from '@/components/Toast';
import { askTradePassword } from '@/features/tradePassword/askTradePassword';
import {
  askSecondFactor,
  checkSecondFactor,
  checkTradePassword,
  type PasswordAccount,
  passwordOwner,
} from '@/services/credentials/tradePassword';
import { useGlobalStore } from '@/stores/global';
import type { Id } from '@/utils/id';
import { sleepMs } from '@/utils/sleep';
import { useIsAccountPageShown } from '../useAccountPage';
import { watchPage } from '../watchPage';

/** The minimum duration of a check, or the loading indicator would only flicker. */
const SHORTEST_CHECK_MS = 600;

interface BalanceEyeProps {
  /** Whose amounts it hides. */
  account: PasswordAccount;
  /** The name of the capital account, shown in the password dialog. */
  capitalName?: Id;
  isOpen: boolean;
  onChange: (isOpen: boolean) => void;
  /** Called instead of `onChange` when the second factor has expired, for callers that must hide more than these amounts. */
  onExpired?: () => void;
  /** Called when the account has no trade password yet, after a toast. */
  onMissingPassword?: () => void;
  /** Called with true when a press starts a check, and with false when that has ended. */
  onCheckingChange?: (isChecking: boolean) => void;
}

/**
 * Hides the amounts of an account, and shows them again after the trade password. They are also hidden when the page
 * becomes visible or the app returns from the background, and that password is no longer valid. Use the account as the
 * component's key, so that a late response for one account can't show the amounts of another.
 */
export function BalanceEye({
  account,
  capitalName,
  isOpen,
  onChange,
  onExpired = () => onChange(false),
  onMissingPassword,
  onCheckingChange,
}: BalanceEyeProps) {
  const color = useGlobalStore((state) => state.colors.text);
  const navigation = useNavigation();
  const isMounted = useIsMounted();
  const check = async () => {
    const isStillHere = watchPage(navigation);
    const [access] = await Promise.all([findAccess(passwordOwner(account)), sleepMs(SHORTEST_CHECK_MS)]);
    if (!isMounted.current || !isStillHere()) return;
    if (access.state === 'open') return onChange(true);
    if (access.state === 'exists') return void askPassword();
    Toast.info(access.message);
    if (access.state === 'missing') onMissingPassword?.();
  };
  const { run, pending } = usePendingAction(() => {
    onCheckingChange?.(true);
    return check().finally(() => onCheckingChange?.(false));
  });

  const askPassword = async () => {
    const isGiven = await askTradePassword({
      account,
      title: '查看资产',
      desc: '请输入六位密码',
      capitalName,
      unlocksBalance: true,
    });
    if (isGiven && isMounted.current) onChange(true);
  };

  const isPageShown = useIsAccountPageShown(account === 'capital' ? '资金账户' : '交易账户');
  const hideWithoutPassword = async () => {
    if (!isOpen || !isPageShown) return;
    if ((await askSecondFactor(passwordOwner(account))) === false && isMounted.current) onExpired();
  };
  useOnFocus(() => void hideWithoutPassword(), String(isPageShown));
  useOnForeground(() => void hideWithoutPassword());

  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={isOpen ? '隐藏金额' : '显示金额'}
      accessibilityState={{ busy: pending }}
      disabled={pending}
      hitSlop={12}
      onPress={() => (isOpen ? onChange(false) : void run())}
      style={styles.eye}
    >
      {pending ? <Loading color={color} /> : <Icon name={isOpen ? 'eye' : 'eye-invisible'} size={20} />}
    </Pressable>
  );
}

type Access = { state: 'open' } | Awaited<ReturnType<typeof checkTradePassword>>;

const findAccess = async (owner: Parameters<typeof checkSecondFactor>[0]): Promise<Access> =>
  (await checkSecondFactor(owner)) ? { state: 'open' } : checkTradePassword(owner);

const styles = StyleSheet.create({
  eye: { alignItems: 'center', justifyContent: 'center', width: 24, height: 24 },
});
