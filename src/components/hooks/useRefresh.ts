import { Toast } from '@/components/Toast';
import { onUntoldFailure } from '@/services/http/failures';
import { usePendingAction } from './usePendingAction';

/** Loads a page anew at the customer's wish, who hears when a part of it hasn't come. */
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
  if (hasFailed) Toast.fail('刷新失败，请稍后重试');
}
