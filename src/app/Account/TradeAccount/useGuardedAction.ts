import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { showExplanation } from '@/components/ExplainButton';
import { useIsLasting } from '@/components/hooks/useIsLasting';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Toast } from '@/components/Toast';
import { checkTradePassword } from '@/services/credentials/tradePassword';
import { type SelectedTradeAccount, selectedPartyCode, useAccountStore } from '@/stores/account';
import { watchPage } from '../watchPage';

/** The checks before a page opens. */
export interface ActionGuard {
  /** The text for an account without a trade password. Undefined when the action needs none. */
  withoutPassword?: string;
  /** The end of the message for an account in settlement, such as "发起新申请". */
  inSettlement: string;
  /** Also allows accounts with an unknown status. */
  allowsUnknownStatus?: boolean;
}

/**
 * `run` opens a page of a trade account if the account may use it; otherwise it shows the reason. It opens nothing when
 * the user has left the page or selected another account before the response. `isChecking` tells whose button shows a
 * spinner.
 */
export function useGuardedAction() {
  const navigation = useNavigation();
  const [newest, setNewest] = useState<ActionGuard>();
  const { run, pending } = usePendingAction(async (...[account, guard, open]: GuardedAction) => {
    setNewest(guard);
    const isStillHere = watchPage(navigation);
    const isWanted = () => isStillHere() && selectedPartyCode(useAccountStore.getState()) === account.partyCode;
    const refusal = guard.withoutPassword && (await findPasswordRefusal(account, guard.withoutPassword));
    if (!isWanted()) return;
    const latest = useAccountStore.getState().trsAccountDetail; // its settlement may have begun meanwhile
    if (refusal) Toast.info(refusal);
    else if (isNormal(latest, guard)) open();
    else showExplanation({ title: '提示', contentText: `${statusText(latest)}的账户不支持${guard.inSettlement}` });
  });
  const isSlow = useIsLasting(pending);
  return {
    run: (...action: GuardedAction) => (pending ? Toast.info('正在校验交易密码，请稍后重试') : run(...action)),
    isChecking: (guard?: ActionGuard) => isSlow && guard === newest,
  };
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
