import { useEffect, useEffectEvent, useState } from 'react';
import { checkSecondFactor, type PasswordOwner } from '@/services/credentials/tradePassword';

/** Whether the trade password entered earlier still unlocks guarded actions. With `init` it asks when the screen opens. */
export function useCheckTfaValid({ type, init = false }: { type: PasswordOwner; init?: boolean }) {
  const [tfaValid, setTfaValid] = useState(false);

  const checkTfaValid = async (owner: PasswordOwner) => {
    const valid = await checkSecondFactor(owner);
    setTfaValid(valid);
    return valid;
  };

  const checkOnOpening = useEffectEvent(() => void checkTfaValid(type));
  useEffect(() => {
    if (init) checkOnOpening();
  }, [init]);

  return { tfaValid, checkTfaValid };
}
