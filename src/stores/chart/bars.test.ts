/*
 * Checks how raw chart items become sorted, unique bars: first the generic validation with its
 * counts and reasons, then the parsing of the server's bars that builds on it.
 */
import { deduplicateWithValidation, readBars } from './bars';

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation());

it('sorts by time, keeps the last of several items with the same, and reports what was wrong', () => {
  const [older, newer] = [
    { openTime: 2, close: 1 },
    { openTime: 2, close: 5 },
  ];
  const first = { openTime: 1, close: 3 };
  const empty = { openTime: 3, value: 0, volume: 0 };
  const list = [older, first, newer, { close: 4 }, 7, { openTime: 4, close: '4' }, empty];
  // The counts add up to 7 only with `empty`, which is neither valid nor invalid; the 3 valid ones
  // include `older`, later replaced by `newer`.
  expect(deduplicateWithValidation(list, { validateFields: ['close'], removeEmpty: true })).toEqual({
    data: [first, newer],
    stats: { original: 7, valid: 3, duplicates: 1, invalid: 3 },
    invalidItems: [
      { index: 3, reason: '缺少 openTime 字段', item: { close: 4 } },
      { index: 4, reason: '数据项不是对象', item: 7 },
      { index: 5, reason: '字段无效: close', item: { openTime: 4, close: '4' } },
    ],
  });
  expect(console.warn).toHaveBeenCalledWith('发现重复时间 2 在索引 2');
});

it("reads the server's numbers, also from texts, and drops bars without a price or with zeros", () => {
  const bar = { openTime: '5', open: '1.5', high: 2, low: 1, close: 2 };
  const read = [{ openTime: 5, open: 1.5, high: 2, low: 1, close: 2, volume: 0, value: 0 }];
  const zeros = { ...bar, open: 0, high: '0', low: '0.00', close: 0 };
  // A null price becomes NaN, not 0, and fails validation; '0.00' becomes 0, so `zeros` is dropped
  // before it.
  expect(readBars([{ ...bar, close: null }, bar, null, zeros])).toEqual(read);
  const untraded = { ...bar, openTime: 6, volume: 0, value: '0' };
  // `bar` has no volume, which is NaN rather than 0 at that point, so it stays.
  expect(readBars([bar, untraded], { skipUntraded: true })).toEqual(read);
  expect(readBars(null)).toEqual([]);
});
