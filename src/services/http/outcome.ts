import type { OrderAnswer } from './api/orders';
import type { ApiResult } from './types';
import { verdictOf } from './verdict';

/**
 * What has become of something that was sent. "unknown": no answer, or a failure without a reason. It may have been done,
 * so ask the customer to check before trying again. "notSent": it never reached the server, or only after its login had
 * ended.
 */
export type Outcome = 'done' | 'refused' | 'unknown' | 'notSent';

/**
 * 502 and 504 come from a gateway that got no proper response from the server behind it, so their text is no refusal.
 */
const GATEWAY_FAILURES = [502, 504];

export function outcomeOf({ success, status, message, mayBeDone, lostLogin }: ApiResult): Outcome {
  if (success) return 'done';
  if (mayBeDone) return 'unknown';
  if (lostLogin || status === undefined) return 'notSent';
  const isWithoutReason = !message && (status === 404 || status === 409 || status >= 500);
  return isWithoutReason || GATEWAY_FAILURES.includes(status) ? 'unknown' : 'refused';
}

/**
 * For placing and cancelling a swap order, which may be refused with a 2xx status too. An error without a text doesn't say
 * whether it was done.
 */
export function outcomeOfOrder(result: ApiResult<OrderAnswer>): Outcome {
  const error = result.data?.error;
  if (typeof error === 'string' && error.trim()) return 'refused';
  return error || verdictOf(result.data) === 'refused' ? 'unknown' : outcomeOf(result);
}
