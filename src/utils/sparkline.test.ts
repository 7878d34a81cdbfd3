/*
 * Checks the scaling of prices to points and the thinning of long lines, where rising integers
 * make each kept point show its own index.
 */
import { sampleSparkline, toSparkline } from './sparkline';

it.each([
  [
    [10, 15, 20],
    [0.1, 0.5, 0.9],
  ],
  [
    [7, 7],
    [0.5, 0.5],
  ],
  [[], []],
])('prices %j', (prices, points) => {
  expect(toSparkline(prices).map((point) => Number(point.toFixed(9)))).toEqual(points);
});

const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, index) => from + index);
const rise = (length: number) => range(0, length - 1);

// For 150 points the step is 1, so all are candidates for 110 places. Equal weights keep their
// order: 0, 75 and 149 are fixed, and 107 others fill 1 to 108.
it.each([
  ['a short line', rise(100), rise(100)],
  ['a steady rise, all of whose points weigh the same', rise(150), [...range(0, 108), 149]],
  ['a rise that needs no thinning out', rise(200), [...rise(200).filter((at) => at % 2 === 0 || at < 10), 199]],
])('of %s the right points are left', (_case, points, left) => {
  expect(sampleSparkline(points)).toEqual(left);
});

it('keeps the jump of a line that is flat otherwise, and at most 120 points', () => {
  // Only 129 and 130 weigh anything.
  const jump = rise(150).map((at) => (at < 130 ? 0 : 10));
  expect(sampleSparkline(jump)).toEqual([...Array(108).fill(0), 10, 10]);
  expect(sampleSparkline(rise(500))).toHaveLength(120);
});
