/*
 * Checks the pure functions behind the order form, from filling in prices and quantities to ticks,
 * daily limits, shares of the maximum and amounts. The `fitForm` tests feed one result into the
 * next call, as a form would receive successive quotes. There `toBe` demands the same object when
 * nothing changes, while `toMatchObject` looks at the named fields alone.
 */
import type { Instrument, Quote } from '@/utils/instrument';
import {
  distanceText,
  emptyOrderForm,
  estimatedAmount,
  fitForm,
  formDecimals,
  keepWithinLimits,
  shareOfMaximum,
  smallestQuantity,
  tickSizeAt,
} from './orderForm';

const A: Instrument = { instrumentId: 'A.SH', minTradingUnit: 100, lotSize: 100 };
const B: Instrument = { instrumentId: 'B.HK', minTradingUnit: 100 };

const live = (quote?: Quote) => ({ quote, isNew: true });

it('fills in the first known price, and clears it for another instrument', () => {
  const waiting = fitForm(emptyOrderForm('Buy', 'Limit'), A, live());
  expect(waiting).toMatchObject({ Buy: { price: undefined, quantity: '100' } });
  const filled = fitForm(waiting, A, live({ latestPrice: 10.5 }));
  expect(filled).toMatchObject({ Buy: { price: '10.5' }, Sell: { price: '10.5' } });
  expect(fitForm(filled, A, live({ latestPrice: 11 }))).toBe(filled);
  // 43.22 stored as a 32-bit float reads back as this number; the form has to show the short
  // price.
  const inexact = live({ latestPrice: 43.220001220703125 });
  expect(fitForm(waiting, A, inexact)).toMatchObject({ Buy: { price: '43.22' } });

  // B has the same minimum of 100 that was filled in before, so the 700 stays although the prices
  // are cleared.
  const chosen = { ...filled, isQuantityChosen: true, Buy: { price: '9', quantity: '700' } };
  expect(fitForm(chosen, B, live())).toMatchObject({
    Buy: { price: undefined, quantity: '700' },
    Sell: { price: undefined },
  });
  // The choice of 700 counted for A only. With B's minimum now 500 instead of 100, the quantity is
  // replaced, and yesterday's close serves as the price.
  const otherUnit = { ...B, minTradingUnit: 500 };
  expect(fitForm(chosen, otherUnit, live({ yesterdayClosePrice: 0.123 }))).toMatchObject({
    Buy: { price: '0.123', quantity: '500' },
  });
});

it('replaces a cached price by the first new one, but keeps a price that the customer has entered', () => {
  const old = fitForm(emptyOrderForm('Buy', 'Limit'), A, { quote: { latestPrice: 10 }, isNew: false });
  expect(fitForm(old, A, { quote: { latestPrice: 10.1 }, isNew: false })).toBe(old);
  // Only a price that still equals the cached 10 is replaced: Buy keeps its 9, and Sell goes to
  // 11. After that no cached price is left, so 12 changes nothing.
  const edited = { ...old, Buy: { ...old.Buy, price: '9' } };
  const filled = fitForm(edited, A, live({ latestPrice: 11 }));
  expect(filled).toMatchObject({ Buy: { price: '9' }, Sell: { price: '11' } });
  expect(fitForm(filled, A, live({ latestPrice: 12 }))).toBe(filled);
});

const hongKong = {
  ranges: [
    { low: 0, high: 0.25, tickSize: 0.001 },
    { low: 0.25, high: 10, tickSize: 0.01 },
  ],
};

// A range includes its low end but not its high end, so 0.25 belongs to the second one and 10 to
// none. Then the table's default applies, next the instrument's own tick, and finally 0.01.
it.each([
  ['0.123', hongKong, undefined, '0.001'],
  ['0.25', hongKong, undefined, '0.01'],
  ['10', { ...hongKong, defaultTickSize: 0.05 }, undefined, '0.05'],
  ['10', {}, 0.001, '0.001'],
  ['10', { ranges: null }, 0.001, '0.001'],
  ['', {}, undefined, '0.01'],
])('the tick at "%s" (%j, own tick %s) is %s', (price, table, tickSize, tick) => {
  expect(tickSizeAt(price, table, { ...B, tickSize })).toBe(tick);
});

it('formats prices with the decimals of the tick size, and those of funds with three', () => {
  expect([formDecimals('0.001', 'STOCK'), formDecimals('1', 'STOCK'), formDecimals('0.01', 'PUBLIC_FUND')]).toEqual([
    3, 0, 3,
  ]);
});

const limits = { highLimited: 11, lowLimited: 9 };

// An empty price isn't corrected, and B.HK keeps its 12 above the limit of 11 because the limits
// apply to SH and SZ.
it.each([
  ['A.SH', '12', '11', '12大于涨停价11，已矫正为涨停价'],
  ['A.SH', '8.5', '9', '8.5小于跌停价9，已矫正为跌停价'],
  ['A.SH', '10', '10', undefined],
  ['A.SH', '', '', undefined],
  ['B.HK', '12', '12', undefined],
])('%s at "%s" is ordered at "%s"', (instrumentId, typed, price, correction) => {
  expect(keepWithinLimits(typed, limits, { instrumentId })).toEqual({ price, correction });
});

it.each([
  ['10.5', '高于当前价5.00%'],
  ['9.5', '低于当前价5.00%'],
  ['10', ''],
  ['', ''],
])('a price of "%s" reads "%s"', (price, text) => expect(distanceText(price, 10, 'A.US')).toBe(text));

// A third of 1000 is 333.3, so 3 lots or 300. A quarter of 1200 is 300, which is raised to the
// minimum of 500 because 1200 covers it; a maximum of 400 doesn't, and gives 0. Half of 150 is
// less than one lot, but selling all of it keeps the odd 50.
it.each<[Parameters<typeof shareOfMaximum>[0], number, Partial<Instrument>, number, string]>([
  ['Buy', 3, { lotSize: 100 }, 1000, '300'],
  ['Buy', 4, { lotSize: 100 }, 350, '0'],
  ['Buy', 4, { lotSize: 100, minTradingUnit: 500 }, 1200, '500'],
  ['Buy', 1, { lotSize: 100, minTradingUnit: 500 }, 400, '0'], // never more than can be bought
  ['Buy', 3, {}, 1000, '300'],
  ['Sell', 1, { lotSize: 100 }, 150, '150'],
  ['Sell', 2, { lotSize: 100 }, 150, '0'],
  ['Sell', 1, {}, -5, '0'],
])('%s 1/%d (%j) of %d is %s', (side, divisor, instrument, maximum, quantity) => {
  const calculation = { [side === 'Buy' ? 'buyableQuantity' : 'sellableQuantity']: maximum };
  expect(shareOfMaximum(side, divisor, { instrumentId: 'A.SH', ...instrument }, calculation)).toBe(quantity);
});

it('a position below the minimum quantity can be sold, but not bought', () => {
  const rest = { sellableQuantity: 30 };
  expect([smallestQuantity('Buy', A, rest), smallestQuantity('Sell', A, rest)]).toEqual(['100', '30']);
});

// An empty quantity counts as 0, but a missing price gives null. The market order ignores the
// typed 1 and takes the latest price: 100 × 10.1 = 1010.
it.each([
  ['Limit', '12.3', '1500', '18450'],
  ['Limit', '1234.56', '', '0'],
  ['Limit', '', '100', null],
  ['Market', '1', '100', '1010'],
] as const)('%s %s × "%s" is worth %s', (orderType, price, quantity, amount) => {
  expect(estimatedAmount({ orderType, price, quantity, latestPrice: 10.1 })).toBe(amount);
});
