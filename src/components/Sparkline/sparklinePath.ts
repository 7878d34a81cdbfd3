import type { SparklinePoints } from '@/utils/sparkline';

/** A smooth line through the points as an SVG path, in a box of this size. */
export function sparklinePath(points: SparklinePoints, width: number, height: number): string {
  const places = points.map((point, index) => ({
    x: points.length > 1 ? (index / (points.length - 1)) * width : width / 2,
    y: height - (Number.isFinite(point) ? point : 0) * height,
  }));
  const write = (value: number) => Number(value.toFixed(2));
  return places
    .map(({ x, y }, index) => {
      const before = places[index - 1];
      if (!before) return `M${write(x)} ${write(y)}`;
      const bend = 0.3 * (x - before.x);
      return `C${write(before.x + bend)} ${write(before.y)} ${write(x - bend)} ${write(y)} ${write(x)} ${write(y)}`;
    })
    .join('');
}
