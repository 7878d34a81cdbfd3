/*
 * Runs a refresh as a pending action; a failure is logged here, so the action itself doesn't
 * reject.
 */
import { usePendingAction } from '@/components/Button/usePendingAction';

export function useRefresh(onRefresh: () => unknown) {
  const { run, pending } = usePendingAction(async () => {
    try {
      await onRefresh();
    } catch (error) {
      console.error('Error during refresh:', error);
    }
  });
  return { refreshing: pending, refresh: () => void run() };
}
