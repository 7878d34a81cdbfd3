import { useState } from 'react';
import type { ContactKind } from '@/services/credentials/contactKind';
import { fullNumber, type PhoneNumber } from '@/services/credentials/phoneNumber';
import { useCodes } from './useCodes';

interface ContactValues {
  phone: PhoneNumber;
  email: { email: string };
}

export const noContacts: ContactValues = { phone: { countryCode: '+86', phoneNumber: '' }, email: { email: '' } };

/** The login name as the server knows it, from what is typed on the tab in use. */
export const loginNameOf = (kind: ContactKind, { phone, email }: ContactValues): string =>
  kind === 'phone' ? fullNumber(phone) : email.email;

/**
 * What is typed for phone and e-mail, with the codes that were sent there. Changes are merged into the latest values,
 * because a response may arrive while the user types.
 */
export function useContactValues<Values extends ContactValues>(initial: Values) {
  const [values, setValues] = useState(initial);
  const change = <Kind extends ContactKind>(kind: Kind, changes: Partial<Values[Kind]>) =>
    setValues((current) => ({ ...current, [kind]: { ...current[kind], ...changes } }));
  const codes = useCodes();
  return { values, change, codes, codeOf: (kind: ContactKind) => codes.codeFor(loginNameOf(kind, values)) };
}
