/*
 * Checks the names, the order and the exact range texts of the risk bands, in both directions of
 * danger and with one line, none, or one without a threshold.
 */
import type { RiskControlLine } from '@/services/http/api/accounts';
import { riskBands } from './riskBands';

/**
 * Sets just the fields that matter here; the cast covers the rest.
 */
const line = (ruleName: string, rejectThreshold?: number) => ({ ruleName, rejectThreshold }) as RiskControlLine;
/**
 * Listed from high to low, so the case "danger above" passes only if the lines are sorted: 0.6
 * must come before 0.8.
 */
const lines = [line('平仓线', 0.8), line('预警线', 0.6)];

it.each([
  ['danger above', false, lines, ['安全 X ≤ 60.00%', '预警线 60.00% < X ≤ 80.00%', '平仓线 X > 80.00%']],
  ['danger below', true, lines, ['安全 X ≥ 80.00%', '平仓线 60.00% ≤ X < 80.00%', '预警线 X < 60.00%']],
  ['one line', false, [line('预警线', 0.6)], ['安全 X ≤ 60.00%', '预警线 X > 60.00%']],
  ['one line, danger below', true, [line('预警线', 0.6)], ['安全 X ≥ 60.00%', '预警线 X < 60.00%']],
  ['a line without a threshold', false, [line('预警线')], ['安全', '预警线']],
  ['no lines', false, [], ['安全']],
])('the ranges have no overlap and no gap with %s', (_, isMarginMode, given, shown) => {
  const bands = riskBands({ lines: given, isMarginMode, indicator: 'X' });
  // Joins name and range, so a band without a range must appear as its bare name.
  expect(bands.map(({ name, range }) => (range ? `${name} ${range}` : name))).toEqual(shown);
});
