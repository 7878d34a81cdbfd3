import { useSyncExternalStore } from 'react';
import { chinaNow } from '@/utils/chinaTime';

const CHECK_MS = 10_000;

function checkOften(check: () => void) {
  const timer = setInterval(check, CHECK_MS);
  return () => clearInterval(timer);
}

/** Today in China, for pages that may stay open overnight. */
export const useToday = (): string => useSyncExternalStore(checkOften, () => chinaNow().date);
