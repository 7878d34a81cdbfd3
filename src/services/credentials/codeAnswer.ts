import type { CodeAnswer } from '@/services/http/api/verification';

export type CodeResult = { id: string } | { refusal: string };

/**
 * Reads the response to a request for a verification code. Depending on the service, its fields are at the top or one
 * level inside. A refusal counts even when an id came along.
 */
export function readCodeAnswer(
  answer: CodeAnswer | null | undefined,
  idName: 'smsCaptchaId' | 'emailCaptchaId',
): CodeResult {
  const inner = answer?.data;
  const refusal = { refusal: answer?.msg ?? inner?.msg ?? '' };
  const errorCode = answer?.errorCode ?? inner?.errorCode ?? 0;
  if ((errorCode !== 0 && errorCode !== '') || answer?.success === false || inner?.success === false) {
    return spoken(refusal);
  }
  if (Number(answer?.status ?? inner?.status ?? 0) >= 400) {
    return spoken({ refusal: answer?.error ?? answer?.message ?? inner?.message ?? '' });
  }
  const id = answer?.[idName] ?? inner?.[idName];
  return typeof id === 'string' && id ? { id } : spoken(refusal);
}

const spoken = ({ refusal }: { refusal: string }): CodeResult => ({ refusal: refusal || '获取验证码失败' });
