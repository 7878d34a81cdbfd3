import type { onKeyboardChange as onPhoneKeyboardChange } from './keyboard';

/** A browser reports no keyboard, and scrolls the field with the focus into view by itself. */
export const onKeyboardChange: typeof onPhoneKeyboardChange = () => () => {};
