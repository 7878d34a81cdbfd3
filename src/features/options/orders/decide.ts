import { Toast } from '@/components/Toast';
import type { OptionAnswer } from '@/services/http/api/records';
import type { ApiResult } from '@/services/http/types';
import { sendOptionRequest } from '../sendOptionRequest';

/**
 * Sends nothing once the dialog is closed, since it may have been checking something before. Rejects when the server
 * refuses, so that the dialog stays open.
 */
export type SendDecision = (request: () => Promise<ApiResult<OptionAnswer>>) => Promise<void>;

/**
 * Opens a dialog that sends the customer's decision about an order. Resolves to whether the order may have changed,
 * even if the dialog was closed before the response.
 */
export async function decide(
  kind: 'cancellation' | 'audit',
  openDialog: (send: SendDecision) => Promise<void>,
): Promise<boolean> {
  let answer: ReturnType<typeof sendOptionRequest> | undefined;
  let isOpen = true;
  await openDialog(async (request) => {
    if (!isOpen) return;
    answer = sendOptionRequest(kind, request());
    if ((await answer) === 'refused') throw new Error(`The server refuses the ${kind}`);
  });
  isOpen = false;
  const outcome = await answer;
  if (outcome === 'accepted' && kind === 'audit') Toast.success('操作成功');
  return outcome !== undefined && outcome !== 'refused';
}
