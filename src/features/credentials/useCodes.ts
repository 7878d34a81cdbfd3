import { useState } from 'react';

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

const noCode: CodeValue = { code: '', codeId: '', isRequesting: false, nextAt: 0 };

/**
 * The verification codes of a form, by the phone number or address that they were requested for: a code counts only
 * there, even if its response arrives after the customer has typed another one.
 */
export function useCodes() {
  const [codes, setCodes] = useState<ReadonlyMap<string, CodeValue>>(new Map());
  return {
    codeFor: (contact: string): CodeValue => codes.get(contact) ?? noCode,
    changeCode: (contact: string, changes: Partial<CodeValue>) =>
      setCodes((current) => new Map(current).set(contact, { ...noCode, ...current.get(contact), ...changes })),
  };
}

export type Codes = ReturnType<typeof useCodes>;
