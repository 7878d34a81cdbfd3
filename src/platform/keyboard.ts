import { Keyboard, type KeyboardMetrics, type TextInput } from 'react-native';
import type { Remover } from '@/utils/types';

export interface KeyboardFrame {
  height: number;
  /** The keyboard's upper edge, measured from the top of the screen. */
  top: number;
}

/**
 * Reports the frame of the on-screen keyboard when it appears or changes (at once if it is open), and null when it is
 * hidden.
 */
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

/**
 * When the focus moves to a field with another kind of keyboard, the old one's hide event may still arrive within this
 * time.
 */
const OWN_KEYBOARD_MS = 500;

/**
 * Call it when a field gets the focus: blurs the field when the keyboard is hidden. After Android's back key the field
 * would otherwise keep the focus and never get its blur event.
 */
export function leaveWithKeyboard(): Remover {
  const focusedAt = Date.now();
  const subscription = Keyboard.addListener('keyboardDidHide', () => {
    if (Date.now() - focusedAt > OWN_KEYBOARD_MS) Keyboard.dismiss();
  });
  return () => subscription.remove();
}

/** Opens the keyboard for a field that the user doesn't press itself. */
export function typeInto(field: TextInput | null) {
  Keyboard.dismiss(); // focusing a field that already has the focus would not reopen a hidden keyboard
  setTimeout(() => field?.focus(), 100);
}

/** Call it in a layout effect after a password was shown or hidden. On the phone the caret stays in place by itself. */
export const keepCaret = () => {};
