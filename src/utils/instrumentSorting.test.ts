/*
 * Sorts one small list in several ways and compares the names, joined by bars, with the expected
 * order. The same rows go through the general sort and the watchlist sort, which treat a row
 * without a quote differently: the first counts it as zero among the trading ones, the second puts
 * it in a group behind them. The last test presses headings and follows the order they show.
 */
import { nextOrder, type SortableInstrument, sortInstrumentData, sortWatchlist } from './instrumentSorting';

const row = (name: string, latestPrice: number, priceChangePercentage: number, tradingStatus = 1) => ({
  name,
  quote: { latestPrice, priceChangePercentage, tradingStatus },
});
/**
 * The halted and delisted rows have the highest values and would lead a descending list if they
 * weren't held back. The two tens tie on price, which shows the stable order and the effect of a
 * second key.
 */
const rows: (SortableInstrument & { name: string })[] = [
  row('delisted', 99, 0.9, 2),
  row('ten, up', 10, 0.02),
  { name: 'no quote' },
  row('halted', 500, 0.5, 3),
  row('five', 5, -0.01),
  row('ten, down', 10, -0.02),
];

it.each([
  [{ type: 'price', order: 'desc' }, 'ten, up|ten, down|five|no quote|delisted|halted'],
  [{ type: 'price', order: 'asc' }, 'no quote|five|ten, up|ten, down|delisted|halted'],
  [{ type: 'percent', order: '' }, 'ten, up|no quote|five|ten, down|delisted|halted'],
  [
    {
      type: 'percent',
      keys: [
        { type: 'price', order: 'desc' },
        { type: 'percent', order: 'asc' },
      ],
    },
    'ten, down|ten, up|five|no quote|delisted|halted',
  ],
  [{ keys: [] }, 'delisted|ten, up|no quote|halted|five|ten, down'],
] as const)('%j', (sort, names) => {
  expect(
    sortInstrumentData(rows, sort)
      .map(({ name }) => name)
      .join('|'),
  ).toBe(names);
});

// The groups at the end depend on the type: the row without a quote comes last by price, but
// before the halted and delisted ones by percentage.
it.each([
  [{ type: 'price', order: 'asc' }, 'five|ten, up|ten, down|halted|delisted|no quote'],
  [{ type: 'price', order: 'desc' }, 'ten, up|ten, down|five|halted|delisted|no quote'],
  [{ type: 'percent', order: 'asc' }, 'ten, down|five|ten, up|no price change|no quote|halted|delisted'],
] as const)('a watchlist by %j', (order, names) => {
  // Its price makes it quoted, but without a percentage it follows the sorted rows instead of
  // counting as 0 between "five" and "ten, up".
  const withoutChange = { name: 'no price change', quote: { latestPrice: 7 } };
  const list = order.type === 'percent' ? [withoutChange, ...rows] : rows;
  expect(
    sortWatchlist(list, order)
      .map(({ name }) => name)
      .join('|'),
  ).toBe(names);
});

it('cycles through the orders of a heading, and starts again at another one', () => {
  const press = (type: 'price' | 'percent', canEnd: boolean) => {
    order = nextOrder(order, type, canEnd);
    return order ? `${order.type} ${order.order}` : 'none';
  };
  let order: ReturnType<typeof nextOrder>;
  expect([1, 2, 3, 4].map(() => press('price', true))).toEqual(['price asc', 'price desc', 'none', 'price asc']);
  // Goes on from the `price asc` that the presses above have left, so the two expectations can't
  // change places.
  expect([1, 2, 3].map(() => press('percent', false))).toEqual(['percent asc', 'percent desc', 'percent asc']);
});
