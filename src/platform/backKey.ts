import { BackHandler } from 'react-native';
import type { Remover } from '@/utils/types';

/** The newest handler is called first. It returns true when it has handled the key; else the next one is called. */
export function onBackKey(handler: () => boolean): Remover {
  // The phone's list holds each function once: with a function of its own, every registration can be undone alone.
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => handler());
  return () => subscription.remove();
}
