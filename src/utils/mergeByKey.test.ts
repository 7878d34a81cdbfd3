/*
 * Merges short lists and writes each row as key and version, so that one string shows which update
 * won and where its row stands.
 */
import { mergeByKey } from './mergeByKey';

const row = (key: unknown, version: number) => ({ key, version });

// In the third case C1 gives way to the newer C2, which stands where that last update stood,
// behind D1.
it.each([
  ['replaces in place, new ones in front', [row('A', 1), row('B', 1)], [row('B', 2), row('C', 1)], 'C1 A1 B2'],
  ['takes the last of several updates', [row('A', 1)], [row('A', 2), row('C', 1), row('A', 3), row('C', 2)], 'C2 A3'],
  ['lists a new row once, also in an empty list', [], [row('C', 1), row('D', 1), row('C', 2)], 'D1 C2'],
  ['keeps rows without a key in an empty list only', null, [row(null, 1), row(undefined, 2)], 'null1 undefined2'],
  ['drops them beside others', [row('A', 1), row(null, 1)], [row(null, 2)], 'A1 null1'],
  ['tells the text "1" from the number 1', [row(1, 1)], [row('1', 2)], '12 11'],
  ['without updates', [row('A', 1)], undefined, 'A1'],
])('%s', (_, list, updates, merged) => {
  expect(
    mergeByKey(list, updates, ({ key }) => key)
      .map(({ key, version }) => `${key}${version}`)
      .join(' '),
  ).toBe(merged);
});
