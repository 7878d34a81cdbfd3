import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffectEvent } from 'react';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';

interface Poll {
  /** Only one poll with the same id runs at a time. */
  id: string;
  intervalMs: number;
  /** Always the function of the latest render. A failure doesn't stop the poll. */
  run: () => unknown;
}

/**
 * Polls while the screen has the focus and the app is in the foreground. The first run is after one interval, since
 * screens load by themselves when they get the focus.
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
