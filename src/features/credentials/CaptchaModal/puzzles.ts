import {
  type CaptchaChallenge,
  type CaptchaCheckData,
  checkCaptchaApi,
  genCaptchaApi,
} from '@/services/http/api/verification';

/** Loads and checks puzzles. */
export interface PuzzleSource {
  /** Resolves to nothing when loading fails. */
  get: () => Promise<CaptchaChallenge | undefined>;
  /** Resolves to the id to pass on, or to the reason of the refusal. */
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
