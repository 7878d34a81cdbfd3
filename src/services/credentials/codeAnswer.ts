import type { CodeAnswer } from '@/services/http/api/verification';
import type { ApiResult } from '@/services/http/types';
import { verdictOf } from '@/services/http/verdict';

export type CodeResult = { id: string } | { refusal: string };
type IdName = 'smsCaptchaId' | 'emailCaptchaId';

/** Reads the result of a request for a verification code. Null when the HTTP client has shown why it was refused. */
export function readCodeResult(result: ApiResult<CodeAnswer>, idName: IdName): CodeResult | null {
  const { data, message, status, noToastShown, lostLogin } = result;
  if (message && status === 409) return { refusal: message };
  return message && !noToastShown && !lostLogin ? null : readCodeAnswer(data, idName);
}

/**
 * Reads the response to a request for a verification code. Depending on the service, its fields are at the top or one
 * level inside. A refusal counts even when an id came along.
 */
export function readCodeAnswer(answer: CodeAnswer | null | undefined, idName: IdName): CodeResult {
  const inner = answer?.data;
  const refusal = { refusal: answer?.msg ?? inner?.msg ?? '' };
  const verdict = verdictOf({ errorCode: answer?.errorCode ?? inner?.errorCode });
  if (verdict === 'refused' || answer?.success === false || inner?.success === false) {
    return spoken(refusal);
  }
  if (Number(answer?.status ?? inner?.status ?? 0) >= 400) {
    return spoken({ refusal: answer?.error ?? answer?.message ?? inner?.message ?? refusal.refusal });
  }
  const id = answer?.[idName] ?? inner?.[idName];
  return typeof id === 'string' && id ? { id } : spoken(refusal);
}

const spoken = ({ refusal }: { refusal: string }): CodeResult => ({ refusal: refusal || '获取验证码失败' });
