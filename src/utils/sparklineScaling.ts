// Unused, and stays. New pages take `toSparkline`.

import type { SparklinePoints } from './sparkline';

// Other ways to scale prices than `toSparkline`, with a margin as a share of the range. Constant prices give a line in
// the middle.

const MIDDLE = 0.5;
const LOWEST = 0.1;
const HEIGHT = 0.8;

/** Scales from the lowest price to the highest. */
export function normalizeChartData(prices: readonly number[], margin = 0.1): SparklinePoints {
  const lowest = Math.min(...prices);
  const range = Math.max(...prices) - lowest;
  const scale = (price: number) => LOWEST + (((price - lowest) / range + margin) / (1 + 2 * margin)) * HEIGHT;
  return prices.map((price) => (range === 0 ? MIDDLE : scale(price)));
}

/** The same with a larger margin, for a flatter line. */
export const gentleChartData = (prices: readonly number[], margin = 0.2) => normalizeChartData(prices, margin);

/** Scales the change since the first price, which is in the middle. */
export function percentageChangeData(prices: readonly number[], margin = 0.1): SparklinePoints {
  const [first = 0] = prices;
  const changes = prices.map((price) => (first === 0 ? 0 : (price - first) / first));
  const largest = Math.max(...changes.map(Math.abs)) * (1 + margin);
  return changes.map((change) => (largest === 0 ? MIDDLE : LOWEST + (0.5 + (change / largest) * 0.4) * HEIGHT));
}

/** Without a mode, prices that differ by less than 10 % are scaled by their change. */
export function processSparklineData(
  prices: readonly number[],
  mode: 'auto' | 'percentage' | 'normalize' = 'auto',
  margin = 0.1,
): SparklinePoints {
  const [lowest, highest] = [Math.min(...prices), Math.max(...prices)];
  const isNarrow = (highest - lowest) / ((highest + lowest) / 2) < 0.1;
  const isByChange = mode === 'percentage' || (mode === 'auto' && isNarrow);
  return isByChange ? percentageChangeData(prices, margin) : normalizeChartData(prices, margin);
}

const twoDecimals = (value: number) => Math.round(value * 100) / 100;

/** How much `sampleSparkline` has shortened a line. */
export const getSamplingStats = (originalLength: number, sampledLength: number) => ({
  originalLength,
  sampledLength,
  compressionRatio: twoDecimals(originalLength / sampledLength),
  reductionPercentage: twoDecimals(((originalLength - sampledLength) / originalLength) * 100),
});
