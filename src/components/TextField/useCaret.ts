import { useState } from 'react';
import type { TextInputChangeEvent, TextInputProps, TextInputSelectionChangeEvent } from 'react-native';
import { toHalfWidth } from '@/utils/number';

/** What the user has typed, with the caret behind it. */
interface Edit {
  typed: string;
  caret: number;
  /** The phone has reported the caret of the edit itself. */
  isReported?: boolean;
}

/**
 * Keeps the caret where the user types when the field shows another text than the typed one, for example with
 * separators or without letters. Otherwise it would jump to the end, and the next digit would be typed in the wrong
 * place.
 */
export function useCaret({ value, selection, onChange, onSelectionChange }: TextInputProps) {
  const [edit, setEdit] = useState<Edit>();
  /**
   * The typed text while an input method in a browser still composes a part of it. The field shows it unchanged: after
   * any rewriting, the browser would insert the composed part a second time.
   */
  const [composed, setComposed] = useState<string>();
  const isComposing = composed !== undefined && value !== undefined;
  if (edit && edit.typed === value) setEdit(undefined);
  const wanted = edit && value !== undefined ? selectionIn(value, edit) : selection;

  return {
    value: isComposing ? composed : value,
    selection: isComposing ? undefined : wanted,
    onChange(event: TextInputChangeEvent) {
      const typed = event.nativeEvent.text;
      setEdit({ typed, caret: caretOf(event) ?? typed.length });
      const field = composingField(event);
      setComposed(field && typed);
      field?.addEventListener('compositionend', () => setComposed(undefined), { once: true });
      onChange?.(event);
    },
    onSelectionChange(event: TextInputSelectionChangeEvent) {
      // Android also reports the caret position of the edit itself, often together with the edit; that isn't a move by
      // the user.
      const { start, end } = event.nativeEvent.selection;
      const isCaret = start === end; // otherwise the user has selected a part, or everything to replace it
      setEdit((current) =>
        current && !current.isReported && isCaret && current.caret === end
          ? { ...current, isReported: true }
          : undefined,
      );
      onSelectionChange?.(event);
    },
  };
}

/** On a phone the selection is in the event, in a browser in the field; React Native's types have neither. */
function caretOf({ nativeEvent }: TextInputChangeEvent): number | undefined {
  const { selection, target } = nativeEvent as unknown as {
    selection?: { end: number };
    target?: { selectionEnd?: number };
  };
  return selection?.end ?? target?.selectionEnd;
}

/** The browser's field while an input method composes a text in it. */
function composingField({ nativeEvent }: TextInputChangeEvent): HTMLElement | undefined {
  const { isComposing, target } = nativeEvent as unknown as { isComposing?: boolean; target: HTMLElement };
  return isComposing ? target : undefined;
}

/** A new object after each edit: the field applies no selection that it has already. */
function selectionIn(value: string, edit: Edit) {
  const place = caretIn(value, edit);
  return { start: place, end: place };
}

/** For comparing a typed text with the shown one. */
const comparable = (text: string) => toHalfWidth(text).replaceAll(',', '');

/**
 * The caret position in the shown text: after what precedes the caret in the typed text, or, when that isn't shown as it
 * was typed, before what follows it.
 */
export function caretIn(shown: string, { typed, caret }: Pick<Edit, 'typed' | 'caret'>): number {
  const whole = comparable(shown);
  const before = comparable(typed.slice(0, caret));
  const after = comparable(typed.slice(caret));
  let following = whole.startsWith(before) ? whole.length - before.length : after.length;
  let place = shown.length;
  while (following > 0 && place > 0) {
    place -= 1;
    if (shown[place] !== ',') following -= 1;
  }
  // before a separator, not after it: there the backspace key would only delete a "," that is added again
  return shown[place - 1] === ',' ? place - 1 : place;
}
