import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffectEvent } from 'react';

/** Runs whenever the screen gets the focus, also the first time, and when `subject` changes while it has the focus. */
export function useOnFocus(action: () => void, subject?: string): void {
  const run = useEffectEvent(action);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another subject is a reason to run again
  useFocusEffect(useCallback(() => run(), [subject]));
}
