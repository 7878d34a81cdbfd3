import { useState } from 'react';
import type { ContactKind } from '@/services/credentials/contactKind';
import { useAppStore } from '@/stores/app';

/** The kinds that the server's configuration allows, e-mail first. */
export function useOfferedKinds(): ContactKind[] {
  const hasEmail = useAppStore(({ systemConfig }) => systemConfig.systemVariable.ENABLE_EMAIL_LOGIN !== false);
  const hasPhone = useAppStore(({ systemConfig }) => systemConfig.systemVariable.ENABLE_PHONE_LOGIN !== false);
  return [...(hasEmail ? (['email'] as const) : []), ...(hasPhone ? (['phone'] as const) : [])];
}

/** The selected kind: the user's choice, initially the preferred one. If that isn't offered, the first one that is. */
export function useContactKind(offered: readonly ContactKind[], preferred: ContactKind) {
  const [chosen, choose] = useState(preferred);
  const kind = offered.includes(chosen) ? chosen : (offered[0] ?? chosen);
  return [kind, choose] as const;
}
