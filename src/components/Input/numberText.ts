/** A number as typed so far, with a "," between groups of three digits: "1234.50" reads "1,234.50". */
export function groupDigits(text: string): string {
  const [whole = '', fraction] = text.split('.');
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, ',');
  return fraction === undefined ? grouped : `${grouped}.${fraction}`;
}

/** The digits and point of what the field reads after an edit; null when the edit must be refused for a second point. */
export function plainNumber(text: string): string | null {
  const plain = text.replace(/[^\d.]/g, '');
  return plain.split('.').length > 2 ? null : plain;
}

/**
 * Where the caret belongs once the separators have moved: after the edit as many digits must follow it as before.
 * Without this it would jump to the end, and the next digit typed would change the amount in the wrong place.
 */
export function caretIn(shown: string, { typed, caret }: { typed: string; caret: number }): number {
  let following = typed.slice(caret).replace(/[^\d.]/g, '').length;
  let place = shown.length;
  while (following > 0 && place > 0) {
    place -= 1;
    if (shown[place] !== ',') following -= 1;
  }
  // before a separator rather than after it, where the backspace key would only take away a "," that comes back
  return shown[place - 1] === ',' ? place - 1 : place;
}
