import { useState } from 'react';
import type { ContactKind } from '@/services/credentials/contactKind';
import { codeFor, type EmailCodeValue, loginNameOf, type PhoneCodeValue } from './codeValue';

interface ContactValues {
  phone: PhoneCodeValue;
  email: EmailCodeValue;
}

/**
 * What is typed for phone and e-mail. Changes are merged into the latest values, because a response may arrive while the
 * user types.
 */
export function useContactValues<Values extends ContactValues>(initial: Values) {
  const [typed, setTyped] = useState(initial);
  const change = <Kind extends ContactKind>(kind: Kind, changes: Partial<Values[Kind]>) =>
    setTyped((current) => ({ ...current, [kind]: { ...current[kind], ...changes } }));
  const withOwnCode = <Kind extends ContactKind>(kind: Kind): Values[Kind] => ({
    ...typed[kind],
    ...codeFor(loginNameOf(kind, typed), typed[kind]),
  });
  return {
    values: { phone: withOwnCode('phone'), email: withOwnCode('email') },
    change,
    isRequestingCode: typed.phone.isRequesting || typed.email.isRequesting,
  };
}
