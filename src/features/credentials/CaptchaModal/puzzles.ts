import {
  type CaptchaChallenge,
  type CaptchaCheckData,
  checkCaptchaApi,
  genCaptchaApi,
} from '@/services/http/api/verification';

/** Where puzzles come from, and who judges them. */
export interface PuzzleSource {
  /** Nothing when there is none to be had. */
  get: () => Promise<CaptchaChallenge | undefined>;
  /** Resolves to the id to hand on, or to why the drag was refused. */
  check: (challenge: CaptchaChallenge, drag: CaptchaCheckData) => Promise<{ id: string } | { refusal: string }>;
}

export const serverPuzzles: PuzzleSource = {
  get: async () => {
    const { data } = await genCaptchaApi();
    return data?.success && data.data?.id ? data.data : undefined;
  },
  check: async ({ id }, drag) => {
    const { data } = await checkCaptchaApi({ id, data: drag });
    return data?.success ? { id } : { refusal: data?.msg || '验证失败，请重试' };
  },
};
