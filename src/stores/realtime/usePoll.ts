import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffectEvent } from 'react';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';

interface Poll {
  /** One poll of this name runs at a time. */
  id: string;
  intervalMs: number;
  /** Its newest version runs; a failure ends no poll. */
  run: () => unknown;
}

/**
 * Asks again and again while the screen is in front and the app in the foreground, the first time after one interval:
 * a screen loads by itself when it comes to the front.
 */
export function usePoll({ id, intervalMs, run }: Poll): void {
  const runNewest = useEffectEvent(run);
  useFocusEffect(
    useCallback(
      () =>
        globalTaskScheduler.addTask({
          id,
          checkInterval: intervalMs,
          jitterMs: 500,
          priority: 3,
          category: id,
          executor: async () => {
            try {
              await runNewest();
            } catch (error) {
              console.error(`[Poll] ${id} failed:`, error);
            }
          },
        }),
      [id, intervalMs],
    ),
  );
}
