/*
 * Covers both halves of table sorting: the choice that a press on a heading leads to, and the row
 * order that a choice gives.
 */
import { nextSortChoice, type SortChoice, sortRows } from './rowSorting';

it("a heading cycles through its fields, descending and ascending, then back to the server's order", () => {
  const steps: (SortChoice | null)[] = [{ key: 'price', value: 'asc' }]; // the present order comes from another heading
  // "price" is not among these fields, so the first press starts at "quantity"; the fifth finds no
  // field left and gives null.
  for (let press = 0; press < 5; press++) steps.push(nextSortChoice(['quantity', 'cumQty'], steps.at(-1) ?? null));
  expect(steps.slice(1).map((step) => step && `${step.key} ${step.value}`)).toEqual([
    'quantity desc',
    'quantity asc',
    'cumQty desc',
    'cumQty asc',
    null,
  ]);
});

const rows = [
  { id: 'a', quantity: '900', quote: { latestPrice: 9.5 } },
  { id: 'b', quantity: 1000 },
  { id: 'c', quote: { latestPrice: 10 } },
  { id: 'd', quantity: '1000.0', quote: null },
];

// Rows b and d tie at 1000 and keep their order in both directions. Row c has no quantity, so it
// counts as smallest.
it.each<[SortChoice | null, string]>([
  [null, 'abcd'],
  [{ key: 'quantity', value: 'desc' }, 'bdac'], // compared as texts, 900 would be more than 1000
  [{ key: 'quantity', value: 'asc' }, 'cabd'],
  [{ key: 'quote.latestPrice', value: 'desc' }, 'cabd'],
  [{ key: 'quote.latestPrice', value: 'asc' }, 'bdac'],
])('sorted by %j: %s', (choice, order) => {
  expect(
    sortRows(rows, choice)
      .map(({ id }) => id)
      .join(''),
  ).toBe(order);
  // The sort works on a copy.
  expect(rows[0]?.id).toBe('a');
});
