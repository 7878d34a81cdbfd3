import type { LinePoint } from '../messages';

const NIGHT_MS = 8 * 3600_000;
const DAYS = 5;

/**
 * The place of each minute on a plot that five days share equally. Days are told apart by the night between them and not
 * by their date, since American trading runs past midnight. Points and days both come oldest first.
 */
export function placeFiveDays(points: LinePoint[], { minutes, dayStarts }: { minutes: number; dayStarts?: number[] }) {
  const firsts = points.flatMap(({ time }, index) =>
    index === 0 || time - (points[index - 1]?.time ?? time) > NIGHT_MS ? index : [],
  );
  const lengths = firsts.map((first, index) => (firsts[index + 1] ?? points.length) - first);
  const width = Math.max(Math.ceil(minutes / DAYS), ...lengths);
  const days = daysOf(
    firsts.map((first) => points[first]?.time ?? 0),
    dayStarts,
  );
  const places = days.flatMap((day, index) =>
    Array.from({ length: lengths[index] ?? 0 }, (_, minute) => day * width + minute),
  );
  return { places, slots: DAYS * width };
}

/** Which of the five days each begins. The last one drawn need not be the last of the five: it may have no trades yet. */
function daysOf(begins: number[], dayStarts: number[] = []) {
  const nearest = begins.map((time) => {
    const distances = dayStarts.map((start) => Math.abs(start - time));
    return distances.indexOf(Math.min(...distances));
  });
  const isInOrder = nearest.every((day, index) => day > (nearest[index - 1] ?? -1));
  return isInOrder ? nearest : begins.map((_, index) => DAYS - begins.length + index);
}
