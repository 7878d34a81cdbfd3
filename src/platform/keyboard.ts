import { Keyboard, type KeyboardMetrics, type TextInput } from 'react-native';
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

/** A field that has just got the focus may still hear of the last field's keyboard, which another kind replaces. */
const OWN_KEYBOARD_MS = 500;

/**
 * For a field that has just got the focus: takes the focus from it when the keyboard goes. Android would leave it there
 * after the back key, and the field would never hear that the customer is done with it.
 */
export function leaveWithKeyboard(): Remover {
  const focusedAt = Date.now();
  const subscription = Keyboard.addListener('keyboardDidHide', () => {
    if (Date.now() - focusedAt > OWN_KEYBOARD_MS) Keyboard.dismiss();
  });
  return () => subscription.remove();
}

/** Brings up the keyboard for a field that can't be pressed itself. */
export function typeInto(field: TextInput | null) {
  Keyboard.dismiss(); // a field that has the focus would not bring up a keyboard that the user has hidden
  setTimeout(() => field?.focus(), 100);
}
