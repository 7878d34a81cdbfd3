import { Toast } from '@/components/Toast';
import { outcomeOf } from '@/services/http/outcome';
import type { ApiResult } from '@/services/http/types';
import { expiriesTold, isSameCustomer } from '@/services/session';

export const REFRESH_FAILED_TEXT = '刷新失败，请稍后重试';
const MAY_BE_DONE_TEXT = '未收到服务器的明确答复，请先核对是否已成功，再决定是否重试';
const LOST_LOGIN_TEXT = '操作未提交：原登录已失效';

/**
 * Shows an error toast after a request that changes something, unless the HTTP client has shown the reason. After a gateway
 * timeout the outcome is unknown, so this toast replaces the client's, which reads like a failure. `mayBeDoneText` says how
 * to find out.
 */
export function tellFailure(result: ApiResult, text: string, { mayBeDoneText = MAY_BE_DONE_TEXT } = {}): void {
  if (result.lostLogin) void expiriesTold().then(() => Toast.fail(LOST_LOGIN_TEXT, 3));
  else if (mayBeDone(result)) Toast.fail(mayBeDoneText, 3);
  else tellLoadFailure(result, text);
}

/** The same for a request that only loads data or can be repeated safely, so there is nothing to check. */
export function tellLoadFailure(result: ApiResult, text: string): void {
  if (result.success || result.noToastShown) Toast.fail((result.status === 409 && result.message) || text);
}

/** For a request that only prepares the one that changes something: also says when the login has ended. */
export const tellUnprepared = (result: ApiResult, text: string): void =>
  result.lostLogin ? tellFailure(result, text) : tellLoadFailure(result, text);

/**
 * For an application or an order whose page was closed before the customer had confirmed it, perhaps by the end of the
 * login. `session` is the `sessionNumber()` at the press.
 */
export async function tellLeftUnsent(session: number, what: '申请' | '订单' | '修改' = '申请'): Promise<void> {
  await expiriesTold();
  if (isSameCustomer(session)) Toast.info(`您已离开页面，${what}未提交`, 3);
}

/** Also a 2xx response whose body was cut off: whether it succeeded is unknown. */
const mayBeDone = (result: ApiResult) => (result.success ? result.data === null : outcomeOf(result) === 'unknown');
