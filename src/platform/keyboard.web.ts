import type * as phone from './keyboard';

/** A browser reports no keyboard, and scrolls the field with the focus into view by itself. */
export const onKeyboardChange: typeof phone.onKeyboardChange = () => () => {};

export const leaveWithKeyboard: typeof phone.leaveWithKeyboard = () => () => {};

export const typeInto: typeof phone.typeInto = (field) => field?.focus();
