import { useSyncExternalStore } from 'react';
import { emitterStore } from '@/services/session';
import type { LoginFlags } from '@/services/session/loginFlags';

/** One of the login flags; its changes re-render the component. */
export const useLoginFlag = <Key extends keyof LoginFlags>(key: Key): LoginFlags[Key] =>
  useSyncExternalStore(
    (onChange) => emitterStore.subscribe(key, onChange),
    () => emitterStore.get(key),
  );
