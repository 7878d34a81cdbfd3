import { askToCheck } from '@/components/requests/askToCheck';
import { tellFailure } from '@/components/requests/tellFailure';
import type { FormMessage } from '@/services/http/api/applications';
import { outcomeOf } from '@/services/http/outcome';
import type { ApiResult } from '@/services/http/types';

/** The result of a submission, or the server's objections to the entries. "refused" and "unknown" were already shown. */
export type SaveOutcome = 'accepted' | 'refused' | 'unknown' | FormMessage[];

/** Reads the response to a submitted form, and shows a failure. */
export function saveOutcome(result: ApiResult<{ dynamicAttributes?: FormMessage[] }>): SaveOutcome {
  if (result.data || result.isEmpty) {
    const objections = result.data?.dynamicAttributes ?? [];
    return objections.length > 0 ? objections : 'accepted';
  }
  const outcome = outcomeOf(result);
  if (outcome === 'done' || outcome === 'unknown') {
    askToCheck('未收到提交结果，请先在账户页核对', { title: '提交结果未知' });
    return 'unknown';
  }
  tellFailure(result, '提交失败，请稍后重试');
  return 'refused';
}
