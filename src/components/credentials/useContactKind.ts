import { useState } from 'react';
import { useAppStore } from '@/stores/app';

/** The two ways to reach a user, to log in and to prove who they are. */
export type ContactKind = 'phone' | 'email';

/** The kinds that the server's configuration allows, e-mail first. */
export function useOfferedKinds(): ContactKind[] {
  const hasEmail = useAppStore(({ systemConfig }) => systemConfig.systemVariable.ENABLE_EMAIL_LOGIN !== false);
  const hasPhone = useAppStore(({ systemConfig }) => systemConfig.systemVariable.ENABLE_PHONE_LOGIN !== false);
  return [...(hasEmail ? (['email'] as const) : []), ...(hasPhone ? (['phone'] as const) : [])];
}

/**
 * The kind in use: the user's choice as long as it is on offer, else the first one. Without any on offer it is the
 * fallback.
 */
export function useContactKind(offered: readonly ContactKind[], fallback: ContactKind) {
  const [chosen, choose] = useState<ContactKind>();
  const kind = chosen && offered.includes(chosen) ? chosen : (offered[0] ?? fallback);
  return [kind, choose] as const;
}
