import type * as phone from './keyboard';

/** A browser doesn't report its keyboard, and scrolls the focused field into view itself. */
export const onKeyboardChange: typeof phone.onKeyboardChange = () => () => {};

export const leaveWithKeyboard: typeof phone.leaveWithKeyboard = () => () => {};

export const typeInto: typeof phone.typeInto = (field) => field?.focus();

/**
 * Some versions of Chromium move the caret to the beginning, but only when the page is next laid out: after the field has
 * compared it with its former place. So that the field puts it back, the page is laid out before.
 */
export const keepCaret: typeof phone.keepCaret = () => void document.body.getBoundingClientRect();
