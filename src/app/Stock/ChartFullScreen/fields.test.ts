/*
 * Checks the texts, colours and order of the full-screen figures, with and without yesterday's
 * close.
 */
import { fullScreenFields } from './fields';

it('shows eight figures with the decimals of the market, coloured against yesterday', () => {
  const quote = {
    highPrice: 10.456,
    openingPrice: 10,
    lowPrice: 9.9,
    tradeVolume: 123456789,
    tradedQuantities: 123456789,
  };
  // Joins text and colour of each cell; `filter` drops a missing colour, so an uncoloured figure
  // is its text alone.
  const cells = (yesterdayClosePrice?: number) =>
    fullScreenFields({ ...quote, yesterdayClosePrice }, 2).map(({ value, color }) =>
      [value, color].filter(Boolean).join(' '),
    );
  expect(cells(10).join(', ')).toBe('10.46 #E86452, 10.00, 1.23亿, 9.90 #07C790, 10.00, 1.23亿手, -, -');
  expect(cells().join(', ')).toBe('10.46, 10.00, 1.23亿, 9.90, -, 1.23亿手, -, -');
  expect(fullScreenFields({ highPrice: 0.001 }, 3)[0]?.value).toBe('0.001');
  expect(fullScreenFields(undefined, 2)).toEqual([]);
});
