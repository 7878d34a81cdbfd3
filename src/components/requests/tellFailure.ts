import { Toast } from '@/components/Toast';
import { outcomeOf } from '@/services/http/outcome';
import type { ApiResult } from '@/services/http/types';
import { expiriesTold } from '@/services/session';

const MAY_BE_DONE_TEXT = '未收到服务器的明确答复，请先核对是否已成功，再决定是否重试';
const LOST_LOGIN_TEXT = '操作未提交：原登录已失效';

/**
 * Shows an error toast after a request that changes something, unless the HTTP client has shown the reason. A gateway's
 * "timeout" is none: it reads like a failure, and the customer would send the same again.
 */
export function tellFailure(result: ApiResult, text: string): void {
  if (result.lostLogin) void expiriesTold().then(() => Toast.fail(LOST_LOGIN_TEXT, 3));
  else if (mayBeDone(result)) Toast.fail(MAY_BE_DONE_TEXT, 3);
  else tellLoadFailure(result, text);
}

/** The same for a request that only loads data or can be repeated safely, so there is nothing to check. */
export function tellLoadFailure(result: ApiResult, text: string): void {
  if (result.success || result.noToastShown) Toast.fail((result.status === 409 && result.message) || text);
}

/** The same for a request before the one that counts, which was not sent: the customer hears of an ended login, too. */
export const tellUnprepared = (result: ApiResult, text: string): void =>
  result.lostLogin ? tellFailure(result, text) : tellLoadFailure(result, text);

/** For an application that was waiting for confirmation when its page was closed, perhaps by the end of the login. */
export async function tellLeftUnsent(): Promise<void> {
  await expiriesTold();
  Toast.info('您已离开页面，申请未提交', 3);
}

/** Also a 2xx response whose body was cut off: whether it succeeded is unknown. */
const mayBeDone = (result: ApiResult) => (result.success ? result.data === null : outcomeOf(result) === 'unknown');
