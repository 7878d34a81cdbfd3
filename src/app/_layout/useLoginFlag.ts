import { useSyncExternalStore } from 'react';
import { loginFlags } from '@/services/session';
import type { LoginFlags } from '@/services/session/loginFlags';

/** Subscribes to one of the login flags. */
export const useLoginFlag = <Key extends keyof LoginFlags>(key: Key): LoginFlags[Key] =>
  useSyncExternalStore(
    (onChange) => loginFlags.subscribe(key, onChange),
    () => loginFlags.get(key),
  );
