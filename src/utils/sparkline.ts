/** Points of a small line chart: 0 is its lower edge and 1 its upper one. */
export type SparklinePoints = readonly number[];

const MARGIN = 0.1;
const MAX_TURNS = 10;
/** A slope counts as a turn above this share of the steepest one. */
const TURN_SHARE = 0.3;

/** Scales prices to points, with a margin above and below; constant prices give a line in the middle. */
export function toSparkline(prices: readonly number[]): SparklinePoints {
  const lowest = Math.min(...prices);
  const range = Math.max(...prices) - lowest;
  return prices.map((price) => (range === 0 ? 0.5 : MARGIN + ((price - lowest) / range) * (1 - 2 * MARGIN)));
}

/**
 * Reduces a long line to at most 120 points and keeps its shape: both ends, evenly spaced points and the steepest ones.
 */
export function sampleSparkline(points: SparklinePoints): SparklinePoints {
  const target = targetCount(points.length);
  if (points.length <= target) return points;
  const last = points.length - 1;
  const at = (share: number) => Math.floor(points.length * share);
  const anchors = [0, at(0.1), at(0.25), at(0.5), at(0.75), at(0.9), last];
  const turns = findTurns(points);
  const step = Math.max(1, Math.floor(points.length / (target - anchors.length - turns.length)));
  const grid = points.map((_, index) => index).filter((index) => index % step === 0);
  const candidates = inOrder([...anchors, ...turns, ...grid]);
  const chosen = candidates.length > target ? mostTelling(points, candidates, target) : candidates;
  return chosen.map((index) => points[index] ?? 0);
}

function targetCount(length: number): number {
  if (length <= 120) return 100;
  return length <= 200 ? 110 : 120;
}

/** Indexes at which the line is steepest, steepest first. */
function findTurns(points: SparklinePoints): number[] {
  const slopes = points.map((_, index) =>
    Math.abs(((points[index + 1] ?? Number.NaN) - (points[index - 1] ?? Number.NaN)) / 2),
  );
  const inner = slopes.flatMap((slope, index) => (Number.isNaN(slope) ? [] : { index, slope }));
  const threshold = TURN_SHARE * Math.max(...inner.map(({ slope }) => slope));
  return inner
    .filter(({ slope }) => slope > threshold)
    .sort((one, other) => other.slope - one.slope)
    .slice(0, MAX_TURNS)
    .map(({ index }) => index);
}

function mostTelling(points: SparklinePoints, candidates: readonly number[], target: number): number[] {
  const fixed = [0, Math.floor(points.length / 2), points.length - 1];
  const distance = (one: number, other: number) => Math.abs((points[one] ?? 0) - (points[other] ?? points[one] ?? 0));
  const others = candidates
    .filter((index) => !fixed.includes(index))
    .map((index) => ({ index, weight: distance(index, index - 1) + distance(index, index + 1) }))
    .sort((one, other) => other.weight - one.weight)
    .slice(0, target - fixed.length);
  return inOrder([...fixed, ...others.map(({ index }) => index)]);
}

const inOrder = (indexes: number[]) => [...new Set(indexes)].sort((one, other) => one - other);
