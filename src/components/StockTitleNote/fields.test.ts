/*
 * Checks the texts and colours an instrument's header is built from: first how a quote is
 * completed from its instrument, then the grid of the day's figures, then the headline. The cases
 * vary two sample quotes, a Shanghai share that has fallen from 10.20 to 10.00 and a Hong Kong one
 * derived from it.
 */
import { themeColors } from '@/stores/theme';
import type { Quote } from '@/utils/instrument';
import { describedQuote, headlineOf, quoteFields } from './fields';

const colors = themeColors.light;
const { stockRed: red, stockGreen: green } = colors;
const share: Quote = {
  instrumentId: '609001.SH',
  securityExchange: 'SH',
  type: 'STOCK',
  latestPrice: 10,
  openingPrice: 10.2,
  highPrice: 10.5,
  lowPrice: 9.8,
  yesterdayClosePrice: 10.2,
  priceChange: -0.2,
  priceChangePercentage: -0.0196,
  tradeVolume: 123_456_789,
  tradedQuantities: 5000,
  highLimited: 11.22,
  lowLimited: 9.18,
};
/**
 * Without an exchange, the ending of the id is what is left to tell the market. The Hong Kong
 * cases of the grid depend on that.
 */
const hongKong: Quote = {
  ...share,
  instrumentId: '39001.HK',
  securityExchange: undefined,
  tradedQuantities: 123_456_789,
};
/**
 * Joins labels and values with spaces. The blank cell that fills the last row is an empty text, so
 * it shows up as a space at the end of the expected strings.
 */
const cells = (quote: Quote, factor?: number) =>
  quoteFields(quote, { colors, factor })
    .map(({ label, value }) => label + value)
    .join(' ');

it.each([undefined, null, ''])('a quote whose own type and market are %p takes those of its instrument', (none) => {
  const instrument = { instrumentId: '39001.HK', instrumentType: 'STOCK', securityExchange: 'HK' };
  const quote = { instrumentId: none, type: none, securityExchange: none, latestPrice: 0.103 } as Quote;
  const described = { instrumentId: '39001.HK', type: 'STOCK', securityExchange: 'HK', latestPrice: 0.103 };
  expect(describedQuote(instrument, quote)).toEqual(described);
  // What the quote says itself wins: the id "other" isn't taken over.
  expect(describedQuote({ instrumentId: 'other' }, described)).toEqual(described);
});

describe('the grid', () => {
  it.each([
    ['a share', share, '最高10.50 今开10.20 成交额1.23亿 最低9.80 昨收10.20 成交量0.50万手 涨停11.22 跌停9.18 '],
    ['Hong Kong', hongKong, '最高10.500 今开10.200 成交额1.23亿 最低9.800 昨收10.200 成交量1.23亿'],
    ['a Hong Kong index', { ...hongKong, type: 'INDEX' }, '最高10.500 今开10.200 成交额1.23亿 最低9.800 昨收10.200 '],
    ['an empty quote', {}, '最高- 今开- 成交额- 最低- 昨收- 成交量- 涨停- 跌停- '],
  ])('of %s', (_case, quote, expected) => {
    expect(cells(quote)).toBe(expected);
  });

  it('colours prices by the unadjusted change, whatever factor they are shown with', () => {
    const colorsOf = (quote: Quote) => quoteFields(quote, { colors, factor: 1.5 }).map(({ color }) => color);
    // The low shows why the factor must stay out of the comparison: 9.80 × 1.5 = 14.70 would be
    // above the close of 10.20 and turn red, though the price is below it.
    expect(colorsOf(share)).toEqual([red, undefined, undefined, green, undefined, undefined, red, green, undefined]);
    // Without yesterday's close there is nothing to compare with, so all nine cells stay
    // uncoloured.
    expect(colorsOf({ ...share, yesterdayClosePrice: undefined })).toEqual(Array(9).fill(undefined));
    expect(cells(share, 1.5)).toContain('最高15.75');
  });
});

describe('the headline', () => {
  const headline = (quote: Quote, candle: Parameters<typeof headlineOf>[1] = [], factor?: number) =>
    headlineOf(quote, candle, { colors, factor });
  const grey = 'rgb(99, 111, 132)';

  // "No change" has -0.001, which two decimals turn into "-0.00"; the minus must go. "No
  // percentage" takes its colour from the change in price instead.
  it.each([
    ['a fall', share, ['10.00', '-0.20', '-1.96%', green]],
    [
      'a rise of a fund',
      { ...share, type: 'PUBLIC_FUND', priceChange: 0.001, priceChangePercentage: 0.0001 },
      ['10.000', '+0.001', '+0.01%', red],
    ],
    ['no change', { ...share, priceChange: -0.001, priceChangePercentage: 0 }, ['10.00', '0.00', '0.00%', grey]],
    ['no percentage', { ...share, priceChangePercentage: undefined }, ['10.00', '-0.20', '--', green]],
    ['an empty quote', {}, ['-', '--', '--', grey]],
    ['a share without a trade', describedQuote({}, { ...share, latestPrice: 0 }), ['-', '--', '--', grey]],
  ])('of %s', (_case, quote, [price, change, changePercentage, color]) => {
    expect(headline(quote)).toEqual({ price, change, changePercentage, color });
  });

  it('shows the values of the candle under the crosshair unchanged', () => {
    const close = { label: '收盘', value: '11.20', color: 'red' };
    const changes = [
      { label: '涨跌额', value: '+1.20' },
      { label: '涨跌幅', value: '' },
    ];
    // The close of 11.20 isn't multiplied again. With no change fields in the candle, the quote's
    // are used: -0.20 × 1.5 = -0.30, while the percentage needs no factor.
    expect(headline(share, [close], 1.5)).toEqual({
      price: '11.20',
      change: '-0.30',
      changePercentage: '-1.96%',
      color: 'red',
    });
    expect(headline(share, [close, ...changes], 1.5)).toMatchObject({ change: '+1.20', changePercentage: '--' });
  });
});
