import { BackHandler } from 'react-native';
import type { Remover } from '@/utils/types';

/**
 * The newest handler is called first. It returns true when it has handled the key; otherwise the next one is called.
 */
export function onBackKey(handler: () => boolean): Remover {
  // A new function each time, since the phone keeps each function only once and two registrations couldn't be removed
  // separately.
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => handler());
  return () => subscription.remove();
}
