import { SecurityExchange } from './instrumentTypes';
import { getMarketOpenTime, getTradingMinutesCount, TYPE_TO_BUSINESS_UNIT_MAP } from './markets';

it.each([
  ['SZ', '09:30:00', 241],
  ['HK', '09:30:00', 331],
  ['COMEX', '21:30:00', 391],
  ['ICEEU', '09:30:00', 241],
  ['', '09:30:00', 241],
  [undefined, '09:30:00', 241],
])('the exchange %p opens at %s, with %i points a day', (exchange, open, points) => {
  expect(getMarketOpenTime(exchange)).toBe(open);
  expect(getTradingMinutesCount(exchange)).toBe(points);
});

it('gives every exchange but ICEEU a market', () => {
  const homeless = Object.keys(SecurityExchange).filter((exchange) => !TYPE_TO_BUSINESS_UNIT_MAP[exchange]);
  expect(homeless).toEqual(['ICEEU']);
});
