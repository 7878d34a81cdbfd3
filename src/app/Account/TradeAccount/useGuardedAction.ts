import { useNavigation } from '@react-navigation/native';
import { showExplanation } from '@/components/ExplainButton';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Toast } from '@/components/Toast';
import { checkTradePassword } from '@/services/credentials/tradePassword';
import { type SelectedTradeAccount, selectedPartyCode, useAccountStore } from '@/stores/account';
import { watchPage } from '../watchPage';

/** What stands between a press and the page that it opens. */
export interface ActionGuard {
  /** Without it, the action needs no trade password. */
  withoutPassword?: string;
  /** Ends the sentence that refuses an account in settlement, such as "发起新申请". */
  inSettlement: string;
  /** Also lets an account through whose status is not known. */
  allowsUnknownStatus?: boolean;
}

/**
 * Opens a page of a trade account, if the account may use it; else the user is told why not. Nothing opens when he has
 * left or selected another account before the answer.
 */
export function useGuardedAction() {
  const navigation = useNavigation();
  const { run, pending } = usePendingAction(async (...[account, guard, open]: GuardedAction) => {
    const isStillHere = watchPage(navigation);
    const isWanted = () => isStillHere() && selectedPartyCode(useAccountStore.getState()) === account.partyCode;
    const refusal = guard.withoutPassword && (await findPasswordRefusal(account, guard.withoutPassword));
    if (!isWanted()) return;
    if (refusal) Toast.info(refusal);
    else if (isNormal(account, guard)) open();
    else showExplanation({ title: '提示', contentText: `${statusText(account)}的账户不支持${guard.inSettlement}` });
  });
  return (...action: GuardedAction) => (pending ? Toast.info('正在校验交易密码，请稍后重试') : run(...action));
}

type GuardedAction = [account: SelectedTradeAccount, guard: ActionGuard, open: () => void];

async function findPasswordRefusal({ partyCode = '' }: SelectedTradeAccount, withoutPassword: string) {
  const check = await checkTradePassword({ partyCode });
  if (check.state === 'exists') return undefined;
  return check.state === 'missing' ? withoutPassword : check.message;
}

const isNormal = ({ accountStatus }: SelectedTradeAccount, { allowsUnknownStatus = false }: ActionGuard) =>
  accountStatus ? accountStatus.toLowerCase() === 'normal' : allowsUnknownStatus;

const statusText = ({ accountStatus }: SelectedTradeAccount) => (accountStatus === 'SETTLED' ? '已结算' : '结算状态');
