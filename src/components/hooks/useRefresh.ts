import { REFRESH_FAILED_TEXT } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { onUntoldFailure } from '@/services/http/failures';
import { usePendingAction } from './usePendingAction';

/** For pull-to-refresh: reloads a page, and shows a toast when one of its requests failed. */
export const useRefresh = (load: () => unknown) => usePendingAction(() => refresh(load));

async function refresh(load: () => unknown): Promise<void> {
  let hasFailed = false;
  const stopListening = onUntoldFailure(() => {
    hasFailed = true;
  });
  try {
    await load();
  } catch (error) {
    console.error('Error during refresh:', error);
    hasFailed = true;
  }
  stopListening();
  if (hasFailed) Toast.fail(REFRESH_FAILED_TEXT);
}
