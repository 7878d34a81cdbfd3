import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffectEvent } from 'react';

/** Runs whenever the screen comes to the front, the first time included. */
export function useOnFocus(action: () => void): void {
  const run = useEffectEvent(action);
  useFocusEffect(useCallback(() => run(), []));
}
