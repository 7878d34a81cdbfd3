/*
 * Pins down how label maps become lists of choices and how a value leads back to its key. The
 * expected order relies on JavaScript's own: integer-like keys ascending, then the rest as
 * inserted.
 */
import { getKeyByValue, getOptionsByMap, getOptionsByMapWithOrder } from './options';

const labels = { no: '否', true: '是', 2: '二', 1: '一' };

it('makes options in map order, whole numbers first, with flags as flags', () => {
  expect(getOptionsByMap(labels)).toEqual([
    { label: '一', value: '1' },
    { label: '二', value: '2' },
    { label: '否', value: 'no' },
    { label: '是', value: true },
  ]);
});

// In the first row the number 2 is dropped, as only strings pass; 二 still follows from the map's
// keys.
it.each([
  [['true', 'missing', 'toString', 'true', 2], '是一二否'],
  [[], '一二否是'],
  [null, '一二否是'],
])('puts the choices named in %j first, each once', (order, expected) => {
  const options = getOptionsByMapWithOrder(labels, order);
  expect(options.map((option) => option.label).join('')).toBe(expected);
});

it('finds the first key of a value', () => {
  expect(getKeyByValue({ a: 1, b: 2, c: 2 }, 2)).toBe('b');
  expect(getKeyByValue({ a: 1 }, '1')).toBeUndefined();
});
