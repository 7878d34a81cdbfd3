import { digitsAndPointsIn } from '@/utils/number';

/** Adds thousands separators to a number that is being typed: "1234.50" becomes "1,234.50". */
export function groupDigits(text: string): string {
  const [whole = '', fraction] = text.split('.');
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, ',');
  return fraction === undefined ? grouped : `${grouped}.${fraction}`;
}

/** The digits and decimal point of the edited text; null when it has two points and must be rejected. */
export function plainNumber(text: string): string | null {
  const plain = digitsAndPointsIn(text);
  return plain.split('.').length > 2 ? null : plain;
}
