/*
 * Checks that the name comes from the innermost focused route, and is empty when there is none.
 */
import { pageNameOf } from './pageName';

it.each([
  [
    'the tab in front',
    { routes: [{ name: 'Main', state: { routes: [{ name: 'Optional' }, { name: 'My' }], index: 1 } }] },
    'My',
  ],
  ['no page', { routes: [] }, ''],
  ['no state', undefined, ''],
])('names %s', (_, state, expected) => {
  expect(pageNameOf(state)).toBe(expected);
});
