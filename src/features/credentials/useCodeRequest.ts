import { useLayoutEffect, useRef } from 'react';
import { Toast } from '@/components/Toast';
import type { CodeOutcome } from '@/services/credentials/requestCode';
import { sleepMs } from '@/utils/sleep';
import { useIsSelectedTab } from './ContactTabs';
import type { Codes } from './useCodes';
import { useSecondsUntil } from './useSecondsUntil';

const RESEND_MS = 60_000;
/** Time to read the toast first. */
const NOT_REGISTERED_DELAY_MS = 300;

interface CodeRequestOptions {
  /** The phone number or address that the code is sent to. */
  contact: string;
  /** The validation message of the contact; null when it is valid. */
  mistake: string | null;
  codes: Codes;
  onNotRegistered?: () => void;
}

/**
 * The verification code for a contact, and its request, which can be repeated after a minute. Only the button waits for
 * the response: the customer goes on with the form meanwhile. `isWanted` tells whether the contact is still on the
 * screen; afterwards nothing about it is asked or shown.
 */
export function useCodeRequest(
  ask: (isWanted: () => boolean) => Promise<CodeOutcome>,
  { contact, mistake, codes, onNotRegistered }: CodeRequestOptions,
) {
  const { code, codeId, isRequesting, nextAt } = codes.codeFor(contact);
  const secondsLeft = useSecondsUntil(nextAt);
  const isSelectedTab = useIsSelectedTab();
  const shownContact = useRef<string>(undefined);
  useLayoutEffect(() => {
    shownContact.current = isSelectedTab ? contact : undefined;
    return () => {
      shownContact.current = undefined;
    };
  }, [isSelectedTab, contact]);
  const isWanted = () => shownContact.current === contact;

  const request = async () => {
    codes.changeCode(contact, { isRequesting: true });
    const outcome = await ask(isWanted).finally(() => codes.changeCode(contact, { isRequesting: false }));
    if (outcome && 'id' in outcome) {
      codes.changeCode(contact, { codeId: outcome.id, nextAt: Date.now() + RESEND_MS });
    } else if (outcome && isWanted()) {
      Toast.show(outcome.refusal);
      if (!outcome.notRegistered) return;
      await sleepMs(NOT_REGISTERED_DELAY_MS);
      if (isWanted()) onNotRegistered?.();
    }
  };
  const requestCode = () => {
    if (mistake) Toast.show(mistake);
    else if (!isRequesting) void request();
  };
  return {
    code,
    changeCode: (typed: string) => codes.changeCode(contact, { code: typed }),
    /** Already during the request, since people tap the field while they wait for the message. */
    canTypeCode: isRequesting || codeId !== '',
    requestCode,
    isBusy: isRequesting,
    secondsLeft,
  };
}
