import { createContext, useContext, useEffect, useRef } from 'react';
import type { TextInputProps } from 'react-native';
import { leaveWithKeyboard } from '@/platform/keyboard';
import type { Remover } from '@/utils/types';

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

type FieldEvents = Pick<TextInputProps, 'onFocus' | 'onBlur' | 'multiline'>;

/**
 * The handlers of a field that tells the surrounding form, if any, to keep it in view. One that does something when it is
 * left, such as correct its value, is left as soon as the keyboard goes.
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
