import { Toast } from '@/components/Toast';
import type { ApiResult } from '@/services/http/types';

const MAY_BE_DONE_TEXT = '网络异常，未收到服务器答复，请先核对是否已成功，再决定是否重试';

/** Error toast after a request that the user has triggered, unless the HTTP client has shown one. */
export function tellFailure(result: ApiResult, text: string): void {
  if (result.mayBeDone) Toast.fail(MAY_BE_DONE_TEXT, 3);
  else if (result.success || result.isUntold) Toast.fail((result.status === 409 && result.message) || text);
}

/** The same for a request that only asks or may be repeated freely: without an answer, the user has nothing to check. */
export const tellLoadFailure = ({ mayBeDone: _, ...result }: ApiResult, text: string): void =>
  tellFailure(result, text);
