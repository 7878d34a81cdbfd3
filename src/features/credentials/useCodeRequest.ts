import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Toast } from '@/components/Toast';
import type { CodeOutcome } from '@/services/credentials/requestCode';
import { sleepMs } from '@/utils/sleep';
import type { CodeValue } from './codeValue';
import { useCountdown } from './useCountdown';

const RESEND_SECONDS = 60;
/** Time to read the toast first. */
const NOT_REGISTERED_DELAY_MS = 300;

interface CodeRequestOptions {
  /** The phone number or address that the code is sent to. */
  contact: string;
  /** The validation message of the contact; null when it is valid. */
  mistake: string | null;
  onChange: (changes: Partial<CodeValue>) => void;
  onNotRegistered?: () => void;
  /** The name of the countdown, if that outlives its page. */
  countdown?: string;
}

/** Requests verification codes: one request at a time, and the next code after a minute at the earliest. */
export function useCodeRequest(
  ask: () => Promise<CodeOutcome>,
  { contact, mistake, onChange, onNotRegistered, countdown }: CodeRequestOptions,
) {
  const { secondsLeft, start } = useCountdown(countdown);
  const { run, pending } = usePendingAction(async () => {
    onChange({ isRequesting: true });
    const outcome = await ask().finally(() => onChange({ isRequesting: false }));
    if (!outcome) return;
    if ('id' in outcome) {
      onChange({ codeId: outcome.id, sentTo: contact });
      start(RESEND_SECONDS);
      return;
    }
    Toast.show(outcome.refusal);
    if (!outcome.notRegistered) return;
    await sleepMs(NOT_REGISTERED_DELAY_MS);
    onNotRegistered?.();
  });
  const requestCode = () => {
    if (mistake) Toast.show(mistake);
    else void run();
  };
  return { requestCode, isBusy: pending, secondsLeft };
}
