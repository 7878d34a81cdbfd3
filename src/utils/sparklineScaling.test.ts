/*
 * Runs the scalings through one table, comparing points to three decimals.
 */
import { gentleChartData, normalizeChartData, percentageChangeData, processSparklineData } from './sparklineScaling';

const rounded = (points: readonly number[]) => points.map((point) => Number(point.toFixed(3)));

// By change, 10, 11, 8 gives 0, 0.1 and -0.2. The largest, 0.2, becomes 0.22 with its margin, so
// 11 lands at 0.1 + (0.5 + 0.1 / 0.22 * 0.4) * 0.8 = 0.645.
it.each([
  ['normalized', normalizeChartData, [10, 15, 20], [0.167, 0.5, 0.833]],
  ['gentle', gentleChartData, [10, 15, 20], [0.214, 0.5, 0.786]],
  ['by change', percentageChangeData, [10, 11, 8], [0.5, 0.645, 0.209]],
  ['by change, since the range is narrow', processSparklineData, [100, 101, 100], [0.5, 0.791, 0.5]],
  ['normalized, since the range is wide', processSparklineData, [10, 20], [0.167, 0.833]],
  ['normalized, constant', normalizeChartData, [7, 7], [0.5, 0.5]],
  ['by change, from nothing', percentageChangeData, [0, 5], [0.5, 0.5]],
  ['none', processSparklineData, [], []],
])('%s', (_name, scale, prices, points) => expect(rounded(scale(prices))).toEqual(points));
