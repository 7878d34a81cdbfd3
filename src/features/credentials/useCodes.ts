import { useRef, useState } from 'react';
import type { CodeOutcome } from '@/services/credentials/requestCode';

/** The verification code for one phone number or address. */
export interface CodeValue {
  /** As typed. */
  code: string;
  /** The id of the code that was sent, for the request that it proves; empty until then. */
  codeId: string;
  isRequesting: boolean;
}

const noCode: CodeValue = { code: '', codeId: '', isRequesting: false };

/**
 * The verification codes of a form, by phone number or address: a code counts only for the one that it was requested
 * for, even if the customer has typed another one before the response.
 */
export function useCodes() {
  const [codes, setCodes] = useState<ReadonlyMap<string, CodeValue>>(new Map());
  const underWay = useRef(new Set<string>()); // a ref, since two taps can arrive before the next render
  const change = (contact: string, changes: Partial<CodeValue>) =>
    setCodes((current) => new Map(current).set(contact, { ...noCode, ...current.get(contact), ...changes }));

  return {
    codeFor: (contact: string): CodeValue => codes.get(contact) ?? noCode,
    typeCode: (contact: string, code: string) => change(contact, { code }),
    /** For a code that was sent before the form was opened. */
    goOnWith: (contact: string, codeId: string) => change(contact, { codeId }),
    /** Resolves to null also when a request for this contact is already under way. */
    async request(contact: string, ask: () => Promise<CodeOutcome>): Promise<CodeOutcome> {
      if (underWay.current.has(contact)) return null;
      underWay.current.add(contact);
      change(contact, { isRequesting: true });
      try {
        const outcome = await ask();
        if (outcome && 'id' in outcome) change(contact, { codeId: outcome.id });
        return outcome;
      } finally {
        underWay.current.delete(contact);
        change(contact, { isRequesting: false });
      }
    },
  };
}

export type Codes = ReturnType<typeof useCodes>;
