import { AppState, type AppStateStatus } from 'react-native';
import type { Remover } from '@/utils/types';

export type { AppStateStatus };

export const currentAppState = (): AppStateStatus => AppState.currentState;

/** Passes the previous state as well: `AppState.currentState` is already the new one inside the listener. */
export function onAppStateChange(handler: (next: AppStateStatus, previous: AppStateStatus) => void): Remover {
  let current = AppState.currentState;
  const subscription = AppState.addEventListener('change', (next) => {
    if (next === current) return;
    const previous = current;
    current = next;
    handler(next, previous);
  });
  return () => subscription.remove();
}
