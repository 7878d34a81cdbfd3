import { useEffect, useEffectEvent } from 'react';
import { useStore } from 'zustand';
import { useIsMounted } from '@/components/hooks/useIsMounted';
import { Toast } from '@/components/Toast';
import type { CodeOutcome } from '@/services/credentials/requestCode';
import type { CodePurpose } from '@/services/http/api/verification';
import { sessionNumber } from '@/services/session';
import { monotonicNow } from '@/utils/monotonicTime';
import { sleepMs } from '@/utils/sleep';
import { useLatest } from '@/utils/useLatest';
import { useIsSelectedTab } from './ContactTabs';
import { isStillValid, sentCodes } from './sentCodes';
import type { Codes } from './useCodes';
import { useSecondsUntil } from './useSecondsUntil';

const RESEND_MS = 60_000;
/** Time to read the toast first. */
const NOT_REGISTERED_DELAY_MS = 300;

interface CodeRequestOptions {
  type: CodePurpose;
  /** The phone number or address that the code is sent to. */
  contact: string;
  /** The validation message of the contact; null when it is valid. */
  mistake: string | null;
  codes: Codes;
  onNotRegistered?: () => void;
}

/**
 * The code for a contact, with the button that requests it. Only the button waits for the response: the customer goes on
 * with the form meanwhile. `isWanted` tells whether the contact is still on the screen; if it isn't, nothing about it is
 * asked or shown any more.
 */
export function useCodeRequest(
  ask: (isWanted: () => boolean) => Promise<CodeOutcome>,
  { type, contact, mistake, codes, onNotRegistered }: CodeRequestOptions,
) {
  const { code, codeId, isRequesting } = codes.codeFor(contact);
  const purpose = `${type} ${contact}`;
  const sent = useStore(sentCodes, (all) => all[purpose]);
  const secondsLeft = useSecondsUntil(sent ? sent.sentAt + RESEND_MS : 0);
  const goOnWith = useEffectEvent((id: string) => codes.goOnWith(contact, id));
  useEffect(() => {
    if (sent && isStillValid(sent)) goOnWith(sent.id);
  }, [sent]);
  const isMounted = useIsMounted();
  const shownContact = useLatest(useIsSelectedTab() ? contact : undefined);
  const isWanted = () => isMounted.current && shownContact() === contact;

  const request = async () => {
    const session = sessionNumber();
    const outcome = await codes.request(contact, () => ask(isWanted));
    if (!outcome) return;
    if ('id' in outcome) {
      sentCodes.setState({ [purpose]: { id: outcome.id, sentAt: monotonicNow(), session } });
      return;
    }
    if (!isWanted()) return;
    Toast.show(outcome.refusal);
    if (!outcome.notRegistered) return;
    await sleepMs(NOT_REGISTERED_DELAY_MS);
    if (isWanted()) onNotRegistered?.();
  };
  return {
    requestCode: () => void (mistake ? Toast.show(mistake) : request()),
    isBusy: isRequesting,
    secondsLeft,
    code,
    typeCode: (typed: string) => codes.typeCode(contact, typed),
    /** Already during the request, since people tap the field while they wait for the message. */
    canTypeCode: isRequesting || codeId !== '',
  };
}
