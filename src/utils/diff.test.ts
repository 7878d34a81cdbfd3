/*
 * Checks that changes are found by content, also in nested values.
 */
import { changedEntries } from './diff';

it('reports what the new record changed or added, whatever the new value is', () => {
  const before = { same: { list: [1, { a: 2 }] }, name: '张', list: [1, 2], flag: true, gone: 1 };
  const after = { same: { list: [1, { a: 2 }] }, name: '', list: [1], flag: null, added: undefined };
  // `toEqual` would ignore the key `added`, whose value is undefined.
  expect(changedEntries(before, after)).toStrictEqual({ name: '', list: [1], flag: null, added: undefined });
});
