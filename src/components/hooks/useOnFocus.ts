import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffectEvent } from 'react';

/**
 * Runs whenever the screen comes to the front, the first time included, and in front whenever `subject` becomes another
 * one.
 */
export function useOnFocus(action: () => void, subject?: string): void {
  const run = useEffectEvent(action);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another subject is a reason to run again
  useFocusEffect(useCallback(() => run(), [subject]));
}
