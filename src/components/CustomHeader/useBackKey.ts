import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { onBackKey } from '@/platform/backKey';

const PAUSE = 100;

/**
 * Handles every press of the phone's back key while the screen has the focus, so that it never closes the app. Ignores
 * repeated presses within 100 ms.
 */
export function useBackKey(goBack: () => void) {
  const isFocused = useIsFocused();
  const press = useEffectEvent(goBack);
  useEffect(() => {
    if (!isFocused) return undefined;
    let pause: ReturnType<typeof setTimeout> | undefined;
    const remove = onBackKey(() => {
      if (pause === undefined) {
        pause = setTimeout(() => {
          pause = undefined;
        }, PAUSE);
        press();
      }
      return true;
    });
    return () => {
      remove();
      clearTimeout(pause);
    };
  }, [isFocused]);
}
