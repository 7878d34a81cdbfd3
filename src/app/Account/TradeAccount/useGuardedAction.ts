import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { showExplanation } from '@/components/ExplainButton';
import { useIsLasting } from '@/components/hooks/useIsLasting';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Toast } from '@/components/Toast';
import { checkTradePassword } from '@/services/credentials/tradePassword';
import { type SelectedTradeAccount, selectedPartyCode, useAccountStore } from '@/stores/account';
import { isInUse, settlementText } from '../components/obstacles';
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
 * the user has left the page before the response, and selecting another account or business ends it at once.
 * `isChecking` tells whose button shows a spinner.
 */
export function useGuardedAction() {
  const navigation = useNavigation();
  const [newest, setNewest] = useState<ActionGuard>();
  const { run, pending } = usePendingAction(async (...[account, guard, open]: GuardedAction) => {
    setNewest(guard);
    const isStillHere = watchPage(navigation);
    const refusal = await unlessReselected(
      guard.withoutPassword && findPasswordRefusal(account, guard.withoutPassword),
    );
    if (refusal === false || !isStillHere()) return;
    const latest = useAccountStore.getState().trsAccountDetail; // its settlement may have begun meanwhile
    if (refusal) Toast.info(refusal);
    else if (isInUse(latest) || (!latest.accountStatus && guard.allowsUnknownStatus)) open();
    else showExplanation({ title: '提示', contentText: settlementText(latest, guard.inSettlement) });
  });
  const isSlow = useIsLasting(pending);
  return {
    run: (...action: GuardedAction) => (pending ? Toast.info('正在校验交易密码，请稍后重试') : run(...action)),
    isChecking: (guard?: ActionGuard) => isSlow && guard === newest,
  };
}

type GuardedAction = [account: SelectedTradeAccount, guard: ActionGuard, open: () => void];

const selection = (): string => {
  const state = useAccountStore.getState();
  return `${selectedPartyCode(state)} ${state.shownBusiness}`;
};

/** Resolves to false as soon as the customer selects another account or business. */
async function unlessReselected<Result>(check: Result | Promise<Result>): Promise<Result | false> {
  const before = selection();
  let stop = () => {};
  const reselected = new Promise<false>((resolve) => {
    stop = useAccountStore.subscribe(() => selection() !== before && resolve(false));
  });
  try {
    return await Promise.race([check, reselected]);
  } finally {
    stop();
  }
}

async function findPasswordRefusal({ partyCode = '' }: SelectedTradeAccount, withoutPassword: string) {
  const check = await checkTradePassword({ partyCode });
  if (check.state === 'exists') return undefined;
  return check.state === 'missing' ? withoutPassword : check.message;
}
