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

/** The kind in use: the user's choice, at first the preferred one, as long as it is on offer; else the first that is. */
export function useContactKind(offered: readonly ContactKind[], preferred: ContactKind) {
  const [chosen, choose] = useState(preferred);
  const kind = offered.includes(chosen) ? chosen : (offered[0] ?? chosen);
  return [kind, choose] as const;
}
