/** Adds thousands separators to a number that is being typed: "1234.50" becomes "1,234.50". */
export function groupDigits(text: string): string {
  const [whole = '', fraction] = text.split('.');
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, ',');
  return fraction === undefined ? grouped : `${grouped}.${fraction}`;
}

/** The digits and decimal point of the edited text; null when it has two points and must be rejected. */
export function plainNumber(text: string): string | null {
  const plain = text.replace(/[^\d.]/g, '');
  return plain.split('.').length > 2 ? null : plain;
}

/**
 * The caret position after the separators have moved: the same number of digits must follow it as before. Otherwise it
 * would jump to the end, and the next digit would be typed in the wrong place.
 */
export function caretIn(shown: string, { typed, caret }: { typed: string; caret: number }): number {
  let following = typed.slice(caret).replace(/[^\d.]/g, '').length;
  let place = shown.length;
  while (following > 0 && place > 0) {
    place -= 1;
    if (shown[place] !== ',') following -= 1;
  }
  // before a separator, not after it: there the backspace key would only delete a "," that is added again
  return shown[place - 1] === ',' ? place - 1 : place;
}
