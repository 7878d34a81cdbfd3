import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { onBackKey } from '@/platform/backKey';

const PAUSE = 100;

/**
 * Takes every press of the phone's back key while the screen has the focus, so that the key never leaves the app.
 * Presses that follow within 100 ms do nothing. `owner` is the screen's own action, if any: another one starts afresh.
 */
export function useBackKey(goBack: () => void, owner: (() => void) | undefined) {
  const isFocused = useIsFocused();
  const newest = useRef(goBack);
  useEffect(() => {
    newest.current = goBack;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new owner must register anew
  useEffect(() => {
    if (!isFocused) return undefined;
    let pause: ReturnType<typeof setTimeout> | undefined;
    const remove = onBackKey(() => {
      if (pause === undefined) {
        pause = setTimeout(() => {
          pause = undefined;
        }, PAUSE);
        newest.current();
      }
      return true;
    });
    return () => {
      remove();
      clearTimeout(pause);
    };
  }, [isFocused, owner]);
}
