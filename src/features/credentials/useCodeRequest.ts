import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Toast } from '@/components/Toast';
import type { CodeOutcome } from '@/services/credentials/requestCode';
import { sleepMs } from '@/utils/sleep';
import { useCountdown } from './useCountdown';

const RESEND_SECONDS = 60;
/** Time to read the toast first. */
const NOT_REGISTERED_DELAY_MS = 300;

interface CodeRequestOptions {
  /** Called with the id of the code that was sent. */
  onSent: (codeId: string) => void;
  onNotRegistered?: () => void;
}

/** Requests verification codes: one request at a time, and the next code after a minute at the earliest. */
export function useCodeRequest(ask: () => Promise<CodeOutcome>, { onSent, onNotRegistered }: CodeRequestOptions) {
  const { secondsLeft, start } = useCountdown();
  const { run, pending } = usePendingAction(async () => {
    const outcome = await ask();
    if (!outcome) return;
    if ('id' in outcome) {
      onSent(outcome.id);
      start(RESEND_SECONDS);
      return;
    }
    Toast.show(outcome.refusal);
    if (!outcome.notRegistered) return;
    await sleepMs(NOT_REGISTERED_DELAY_MS);
    onNotRegistered?.();
  });
  return { requestCode: () => void run(), isBusy: pending, secondsLeft };
}
