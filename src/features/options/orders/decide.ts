import { isUnderWay, sendTracked } from '@/components/requests/underWay';
import { Toast } from '@/components/Toast';
import type { BrokerOrder } from '@/services/http/api/options';
import type { OptionAnswer } from '@/services/http/api/records';
import type { ApiResult } from '@/services/http/types';
import { sessionNumber } from '@/services/session';
import { subjectOf } from '../rules/orders';
import { sendOptionRequest } from '../sendOptionRequest';

/**
 * Sends nothing once the dialog is closed, since it may have been checking something before. Rejects when the server
 * refuses, so that the dialog stays open.
 */
export type SendDecision = (request: () => Promise<ApiResult<OptionAnswer>>) => Promise<void>;

/**
 * Opens a dialog that sends the customer's decision about an order, unless the last one is still being sent: the back key
 * closes the dialog before the response.
 */
export async function decide(
  kind: 'cancellation' | 'audit',
  order: BrokerOrder,
  openDialog: (send: SendDecision) => Promise<void>,
): Promise<void> {
  const subject = subjectOf(order);
  if (isUnderWay(subject)) return void Toast.info('该订单的上一次操作正在提交，请稍候');
  let isOpen = true;
  await openDialog(async (request) => {
    if (!isOpen) return;
    const outcome = await sendTracked({ subject, session: sessionNumber() }, () => sendOptionRequest(kind, request()));
    if (outcome === 'refused') throw new Error(`The server refuses the ${kind}`);
    if (outcome === 'accepted' && kind === 'audit') Toast.success('操作成功');
  });
  isOpen = false;
}
