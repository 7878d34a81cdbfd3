import { type SortableInstrument, sortInstrumentData } from './instrumentSorting';

const row = (name: string, latestPrice: number, priceChangePercentage: number, tradingStatus = 1) => ({
  name,
  quote: { latestPrice, priceChangePercentage, tradingStatus },
});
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
