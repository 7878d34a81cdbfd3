import { tellFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { cancelOrderApi, type OmsOrder } from '@/services/http/api/orders';
import { outcomeOfOrder } from '@/services/http/outcome';
import { orderKey, useAccountStore } from '@/stores/account';
import { isSameId } from '@/utils/id';

/** Running cancellations by order: an order can be cancelled from several lists, but only one request may be sent. */
const running = new Map<string, Promise<boolean>>();

/**
 * Cancels the open part of an order, without a question. Resolves to whether the server has accepted that; otherwise a
 * toast is shown. The new status arrives over the fund channel.
 */
export function cancelOrder(order: OmsOrder): Promise<boolean> {
  const key = orderKey(order);
  const answer = running.get(key) ?? send(order).finally(() => running.delete(key));
  running.set(key, answer);
  return answer;
}

async function send({ orderId, clOrderId, ...order }: OmsOrder): Promise<boolean> {
  const { trsAccountDetail, trsAccountList } = useAccountStore.getState();
  const partyCode = order.partyCode || trsAccountDetail.partyCode;
  const owner = [trsAccountDetail, ...trsAccountList].find((account) => isSameId(account.partyCode, partyCode));
  const accountName = owner?.accountName || order.accountName; // the order's may be the order system's own
  if (!(orderId || clOrderId) || !partyCode || !accountName) {
    Toast.fail('撤单参数异常，请重试');
    return false;
  }

  const result = await cancelOrderApi({ partyCode, accountName, orderId, clOrderId });
  const outcome = outcomeOfOrder(result);
  if (outcome === 'unknown') Toast.fail('未收到撤单结果，请稍后核对', 3);
  else if (outcome !== 'done') tellFailure(result, String(result.data?.error || '撤单失败，请重试'));
  return outcome === 'done';
}
