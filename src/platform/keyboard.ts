import { Keyboard } from 'react-native';
import type { Remover } from '@/utils/types';

export interface KeyboardFrame {
  height: number;
  /** Where the keyboard's upper edge lies, from the top of the screen. */
  top: number;
}

/** Tells the frame when the on-screen keyboard has appeared or changed, and null when it has gone. */
export function onKeyboardChange(handler: (frame: KeyboardFrame | null) => void): Remover {
  const subscriptions = [
    Keyboard.addListener('keyboardDidShow', ({ endCoordinates: { height, screenY } }) =>
      handler({ height, top: screenY }),
    ),
    Keyboard.addListener('keyboardDidHide', () => handler(null)),
  ];
  return () => {
    for (const subscription of subscriptions) subscription.remove();
  };
}
