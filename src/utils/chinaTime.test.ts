import { chinaNow, fromChinaTime } from './chinaTime';

afterEach(() => jest.useRealTimers());

it.each([
  ['2025-03-09T01:30:00Z', '2025-03-09', '09:30:00'],
  ['2025-03-09T07:30:00Z', '2025-03-09', '15:30:00'], // the night in which New York's clocks go forward
  ['2025-12-31T16:00:00Z', '2026-01-01', '00:00:00'],
])('at %s it is %s %s in China', (instant, date, time) => {
  jest.useFakeTimers({ now: Date.parse(instant) });
  expect(chinaNow()).toEqual({ date, time });
  expect(fromChinaTime({ date, time })).toBe(Date.parse(instant));
});
