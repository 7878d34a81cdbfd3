import { askToCheck } from '@/components/requests/askToCheck';
import { tellFailure } from '@/components/requests/tellFailure';
import type { FormMessage } from '@/services/http/api/applications';
import { outcomeOf } from '@/services/http/outcome';
import type { ApiResult } from '@/services/http/types';

/**
 * The server's validation messages after a submission; an empty list when it was accepted. Undefined when it was
 * refused, and when its outcome is unknown: the customer is then asked to check.
 */
export function saveOutcome(result: ApiResult<{ dynamicAttributes?: FormMessage[] }>): FormMessage[] | undefined {
  if (result.data) return result.data.dynamicAttributes ?? [];
  const outcome = outcomeOf(result);
  if (outcome === 'done' || outcome === 'unknown')
    askToCheck('未收到提交结果，请先在账户页核对', { title: '提交结果未知' });
  else tellFailure(result, '提交失败，请稍后重试');
  return undefined;
}
