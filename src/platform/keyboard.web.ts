import type * as phone from './keyboard';

/** A browser doesn't report its keyboard, and scrolls the focused field into view itself. */
export const onKeyboardChange: typeof phone.onKeyboardChange = () => () => {};

export const leaveWithKeyboard: typeof phone.leaveWithKeyboard = () => () => {};

export const typeInto: typeof phone.typeInto = (field) => field?.focus();
