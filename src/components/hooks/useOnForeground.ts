import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffectEvent } from 'react';
import { onAppStateChange } from '@/platform/appState';

/** Runs when the app comes back from the background with the screen in front, which `useOnFocus` doesn't notice. */
export function useOnForeground(action: () => void): void {
  const run = useEffectEvent(action);
  useFocusEffect(
    useCallback(
      () =>
        onAppStateChange((next) => {
          if (next === 'active') run();
        }),
      [],
    ),
  );
}
