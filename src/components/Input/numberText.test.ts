import { groupDigits, plainNumber } from './numberText';

it.each([
  ['', ''],
  ['0', '0'],
  ['123', '123'],
  ['1234567', '1,234,567'],
  ['-1234', '-1,234'],
  ['-123', '-123'],
  ['1234.', '1,234.'],
  ['1234.5678', '1,234.5678'],
  ['.5', '.5'],
  ['1234.5.6', '1,234.5'],
])('shows "%s" as "%s"', (text, shown) => expect(groupDigits(text)).toBe(shown));

it.each([
  ['1,234,567.55', '1234567.55'],
  ['-12a 3', '123'],
  ['１２。５', '12.5'], // typed on a Chinese keyboard
  ['¥１，２３４．５０元', '1234.50'],
  ['1.2。5', null],
  ['12.5.', null],
  ['1.2.5', null], // removing either point would give a different amount
])('reads "%s" as %j', (typed, plain) => expect(plainNumber(typed)).toBe(plain));
