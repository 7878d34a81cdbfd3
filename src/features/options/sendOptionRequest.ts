import { askToCheck } from '@/components/requests/askToCheck';
import { tellFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import type { OptionAnswer } from '@/services/http/api/records';
import { outcomeOf } from '@/services/http/outcome';
import type { ApiResult } from '@/services/http/types';

interface Wording {
  /** The text for a refusal without a reason from the server. */
  refused: string;
  /** The text for an unknown outcome. */
  unknown: string;
}

const WORDINGS = {
  enquiry: { refused: '询价失败，请重试', unknown: '未收到询价结果，请先在全部询价中核对' },
  opening: { refused: '提交失败，请重试', unknown: '未收到下单结果，请先在当日下单中核对' },
  closing: { refused: '平仓失败，请重试', unknown: '未收到下单结果，请先在当日下单中核对' },
  change: { refused: '修改失败，请重试', unknown: '未收到处理结果，请稍后核对' },
  cancellation: { refused: '撤单失败，请重试', unknown: '未收到撤单结果，请稍后核对' },
  audit: { refused: '操作失败，请重试', unknown: '未收到处理结果，请稍后核对' },
} satisfies Record<string, Wording>;

/**
 * Sends a request that changes something at the option services, and shows a message unless it was accepted. Only
 * "accepted" is a success: these services also refuse with a 2xx status.
 */
export async function sendOptionRequest(
  kind: keyof typeof WORDINGS,
  request: Promise<ApiResult<OptionAnswer>>,
): Promise<'accepted' | 'refused' | 'unknown'> {
  const result = await request;
  const { refused, unknown } = WORDINGS[kind];
  // A response whose body can't be read was cut off; an empty one is complete.
  const outcome = result.success && !result.data && !result.isEmpty ? 'unknown' : outcomeOf(result);
  if (outcome === 'unknown') {
    if (kind === 'opening' || kind === 'closing') askToCheck(unknown);
    else Toast.fail(unknown, 3);
    return 'unknown';
  }
  if (outcome === 'done' && !result.data?.error) return 'accepted';
  if (result.data?.error) Toast.fail(result.data.error);
  else tellFailure(result, refused);
  return 'refused';
}
