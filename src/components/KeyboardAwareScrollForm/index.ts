import { createContext, useContext, useEffect, useRef } from 'react';
import type { TextInputProps } from 'react-native';
import { leaveWithKeyboard } from '@/platform/keyboard';
import type { Remover } from '@/utils/types';

/** The functions that a form offers to its fields, to keep them above the keyboard. */
export interface KeyboardScrollFormValue {
  scrollFocusedFieldIntoView: (options: {
    /** Whether the focused field is a text area, with an input accessory bar on the keyboard. */
    iosInputAccessory: boolean;
  }) => void;
  setMultilineInputFocused?: (focused: boolean) => void;
}

export const KeyboardAwareScrollFormContext = createContext<KeyboardScrollFormValue | null>(null);

/** The minimum height of a text area's input accessory bar. */
export const IOS_TEXTAREA_INPUT_ACCESSORY_HEIGHT = 44;

type FieldEvents = Pick<TextInputProps, 'onFocus' | 'onBlur' | 'multiline'>;

/**
 * Focus handlers for a field. They make the surrounding form, if any, scroll it into view. A field with `onBlur` is
 * blurred when the keyboard is hidden, so that it can correct its value.
 */
export function useFieldFocus({ onFocus, onBlur, multiline = false }: FieldEvents): FieldEvents {
  const form = useContext(KeyboardAwareScrollFormContext);
  const stopWaiting = useRef<Remover>(undefined);
  useEffect(() => () => stopWaiting.current?.(), []);
  return {
    onFocus: (event) => {
      form?.setMultilineInputFocused?.(multiline);
      form?.scrollFocusedFieldIntoView({ iosInputAccessory: multiline });
      stopWaiting.current?.();
      if (onBlur) stopWaiting.current = leaveWithKeyboard();
      onFocus?.(event);
    },
    onBlur: (event) => {
      stopWaiting.current?.();
      if (multiline) form?.setMultilineInputFocused?.(false);
      onBlur?.(event);
    },
  };
}
