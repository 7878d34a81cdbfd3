import { customAlert } from '@/components/CustomAlert';
import { type SelectedTradeAccount, useAccountStore } from '@/stores/account';
import { type Id, isSameId } from '@/utils/id';

/** Also false while the status is unknown. */
export const isInUse = ({ accountStatus }: SelectedTradeAccount): boolean => accountStatus?.toLowerCase() === 'normal';

/** Why an account that isn't in use can't do something, such as "发起新申请". */
export const settlementText = ({ accountStatus }: SelectedTradeAccount, action: string): string =>
  `${accountStatus === 'SETTLED' ? '已结算' : '结算状态'}的账户不支持${action}`;

/** Why a form can't be sent any more: the settlement of its trade account has begun since it was opened. */
export function settlementObstacle(partyId?: Id): string | undefined {
  const { trsAccountDetail, trsAccountList } = useAccountStore.getState();
  const account = [trsAccountDetail, ...trsAccountList].find((one) => isSameId(one.partyId, partyId));
  return account?.accountStatus && !isInUse(account) ? settlementText(account, '发起新申请') : undefined;
}

/** Tells the customer why the form isn't sent after all. */
export const tellObstacle = (obstacle: string): void =>
  void customAlert({ title: '申请未提交', content: obstacle, buttons: [{ text: '我知道了', style: 'primary' }] });
