import { useAccountStore } from '@/stores/account';
import { type Id, isSameId } from '@/utils/id';

/**
 * Call it at a press that sends an order. The returned function tells why nothing may be sent for the account any more,
 * if its settlement has begun since then.
 */
export function watchTradeStatus(partyCode: Id): () => string | undefined {
  const isSuspended = () =>
    useAccountStore
      .getState()
      .trsAccountList.some((account) => isSameId(account.partyCode, partyCode) && account.accountStatus !== 'NORMAL');
  const wasSuspended = isSuspended();
  return () => (isSuspended() && !wasSuspended ? '交易账户暂不可用，本次操作未提交' : undefined);
}
