import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffectEvent } from 'react';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import { withTimeout } from '@/utils/withTimeout';

/** A request that was sent just before the phone lost its network may wait for ever. The next run then sends it again. */
const LONGEST_RUN_MS = 20_000;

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
              await withTimeout(Promise.resolve(runNewest()), LONGEST_RUN_MS, 'no answer');
            } catch (error) {
              console.error(`[Poll] ${id} failed:`, error);
            }
          },
        }),
      [id, intervalMs],
    ),
  );
}
