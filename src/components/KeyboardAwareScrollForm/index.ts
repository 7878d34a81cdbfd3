import { createContext, useContext } from 'react';

/** What a form that keeps its fields above the keyboard offers to them. */
export interface KeyboardScrollFormValue {
  scrollFocusedFieldIntoView: (options: {
    /** Whether the focused field is a text area with a bar of its own on the keyboard. */
    iosInputAccessory: boolean;
  }) => void;
  setMultilineInputFocused?: (focused: boolean) => void;
}

export const KeyboardAwareScrollFormContext = createContext<KeyboardScrollFormValue | null>(null);

/** The least height of the bar that a multi-line text area puts on the keyboard. */
export const IOS_TEXTAREA_INPUT_ACCESSORY_HEIGHT = 44;

/** Gives the focus handler of a field, which first asks the surrounding form, if any, to scroll the field into view. */
export function useFieldFocus<Event>(onFocus: ((event: Event) => void) | undefined, { multiline = false } = {}) {
  const form = useContext(KeyboardAwareScrollFormContext);
  return (event: Event) => {
    form?.setMultilineInputFocused?.(multiline);
    form?.scrollFocusedFieldIntoView({ iosInputAccessory: multiline });
    onFocus?.(event);
  };
}
