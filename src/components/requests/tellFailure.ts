import { Toast } from '@/components/Toast';
import type { ApiResult } from '@/services/http/types';

/** Says that nothing came of what the user has sent, unless the HTTP client has told them why. */
export function tellFailure(result: ApiResult, text: string): void {
  if (result.success || result.isUntold) Toast.fail((result.status === 409 && result.message) || text);
}
