/*
 * Checks the trading hours and chart sizes looked up by exchange, and that the exchange codes and
 * the market map stay in step.
 */
import { SecurityExchange } from './instrumentTypes';
import {
  getMarketCloseTime,
  getMarketOpenTime,
  getTimeGridTicks,
  getTradingMinutesCount,
  TYPE_TO_BUSINESS_UNIT_MAP,
} from './markets';

// Shenzhen has two sessions of 120 minutes and one closing point, hence 241. ICEEU, blank and
// missing exchanges fall back to Shanghai.
it.each([
  ['SZ', '09:30:00', '15:00:00', 241, '9:30'],
  ['HK', '09:30:00', '16:00:00', 331, '9:30'],
  ['COMEX', '21:30:00', '05:00:00', 391, '21:30'],
  ['ICEEU', '09:30:00', '15:00:00', 241, '9:30'],
  ['', '09:30:00', '15:00:00', 241, '9:30'],
  [undefined, '09:30:00', '15:00:00', 241, '9:30'],
])('the exchange %p trades from %s to %s', (exchange, open, close, points, firstTick) => {
  expect(getMarketOpenTime(exchange)).toBe(open);
  expect(getMarketCloseTime(exchange)).toBe(close);
  expect(getTradingMinutesCount(exchange)).toBe(points);
  expect(getTimeGridTicks(exchange)[0]).toBe(firstTick);
});

// A new exchange code without a market fails here.
it('gives every exchange but ICEEU a market', () => {
  const homeless = Object.keys(SecurityExchange).filter((exchange) => !TYPE_TO_BUSINESS_UNIT_MAP[exchange]);
  expect(homeless).toEqual(['ICEEU']);
});
