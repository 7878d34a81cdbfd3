import { useRef, useState } from 'react';
import type { CodeOutcome } from '@/services/credentials/requestCode';

const RESEND_MS = 60_000;

/** The verification code for one phone number or address. */
export interface CodeValue {
  /** As typed. */
  code: string;
  /** The id of the code that was sent, for the request that it proves; empty until then. */
  codeId: string;
  isRequesting: boolean;
  /** When the next code can be requested. */
  nextAt: number;
}

/** When the next code can be requested, by operation and contact, for forms that are closed and opened again. */
const nextRequests = new Map<string, number>();

const noCode: CodeValue = { code: '', codeId: '', isRequesting: false, nextAt: 0 };

/**
 * The verification codes of a form, by phone number or address: a code counts only for the one that it was requested
 * for, even if the customer has typed another one before the response. With the name of an operation, the wait for the
 * next code goes on when the form is closed and opened again.
 */
export function useCodes(operation = '') {
  const [codes, setCodes] = useState<ReadonlyMap<string, CodeValue>>(new Map());
  const underWay = useRef(new Set<string>()); // a ref, since two taps can arrive before the next render
  const placeOf = (contact: string) => `${operation} ${contact}`;
  const change = (contact: string, changes: Partial<CodeValue>) =>
    setCodes((current) => new Map(current).set(contact, { ...noCode, ...current.get(contact), ...changes }));

  return {
    codeFor: (contact: string): CodeValue =>
      codes.get(contact) ?? { ...noCode, nextAt: nextRequests.get(placeOf(contact)) ?? 0 },
    typeCode: (contact: string, code: string) => change(contact, { code }),
    /** Resolves to null also when a request for this contact is already under way. */
    async request(contact: string, ask: () => Promise<CodeOutcome>): Promise<CodeOutcome> {
      if (underWay.current.has(contact)) return null;
      underWay.current.add(contact);
      change(contact, { isRequesting: true });
      try {
        const outcome = await ask();
        if (outcome && 'id' in outcome) {
          const nextAt = Date.now() + RESEND_MS;
          if (operation) nextRequests.set(placeOf(contact), nextAt);
          change(contact, { codeId: outcome.id, nextAt });
        }
        return outcome;
      } finally {
        underWay.current.delete(contact);
        change(contact, { isRequesting: false });
      }
    },
  };
}

export type Codes = ReturnType<typeof useCodes>;
