import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffectEvent } from 'react';
import { onAppStateChange } from '@/platform/appState';

/** Runs when the app returns from the background while the screen has the focus; `useOnFocus` doesn't run then. */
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
