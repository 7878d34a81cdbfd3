import { Keyboard, type KeyboardMetrics } from 'react-native';
import type { Remover } from '@/utils/types';

export interface KeyboardFrame {
  height: number;
  /** Where the keyboard's upper edge lies, from the top of the screen. */
  top: number;
}

/** Tells the frame when the on-screen keyboard has appeared or changed, also at once if it is up, and null when it has gone. */
export function onKeyboardChange(handler: (frame: KeyboardFrame | null) => void): Remover {
  const tell = ({ height, screenY }: KeyboardMetrics) => handler({ height, top: screenY });
  const shown = Keyboard.metrics();
  if (shown) tell(shown);
  const subscriptions = [
    Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) => tell(endCoordinates)),
    Keyboard.addListener('keyboardDidHide', () => handler(null)),
  ];
  return () => {
    for (const subscription of subscriptions) subscription.remove();
  };
}
