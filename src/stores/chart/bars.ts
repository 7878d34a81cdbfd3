import type { ChartBar } from '@/config/charts';

const PRICES = ['open', 'high', 'low', 'close'] as const;

/**
 * Parses the server's bars: sorted by time, without duplicates (the later one in the list wins) and without bars that
 * lack a time or a price. `skipUntraded` also drops days without trades.
 */
export function readBars(answer: unknown, { skipUntraded = false } = {}): ChartBar[] {
  if (!Array.isArray(answer)) return [];
  const readable = answer.map(readBar).filter((bar) => bar !== undefined);
  if (readable.length < answer.length) {
    console.warn(`[chart] ${answer.length - readable.length} of ${answer.length} bars can't be read`);
  }
  const traded = skipUntraded ? readable.filter((bar) => bar.value !== 0 || bar.volume !== 0) : readable;
  const bars = new Map(traded.map((bar) => [bar.openTime, bar]));
  return [...bars.values()].sort((one, other) => one.openTime - other.openTime);
}

function readBar(item: unknown): ChartBar | undefined {
  if (typeof item !== 'object' || item === null) return undefined;
  const source = item as Partial<Record<keyof ChartBar, unknown>>;
  const number = (field: keyof ChartBar) => (source[field] === null ? Number.NaN : Number(source[field]));
  const openTime = number('openTime');
  if (!(openTime > 0) || !PRICES.every((field) => Number.isFinite(number(field)))) return undefined;
  const avgPrice = number('avgPrice');
  return {
    openTime,
    open: number('open'),
    high: number('high'),
    low: number('low'),
    close: number('close'),
    ...(Number.isFinite(avgPrice) && { avgPrice }),
    volume: number('volume') || 0,
    value: number('value') || 0,
  };
}

/** Merges several bars into one, with the time of the last. */
export function foldBars(bars: ChartBar[]): ChartBar | undefined {
  const [first] = bars;
  const last = bars[bars.length - 1];
  if (!first || !last) return undefined;
  return {
    openTime: last.openTime,
    open: first.open,
    high: Math.max(...bars.map((bar) => bar.high)),
    low: Math.min(...bars.map((bar) => bar.low)),
    close: last.close,
    volume: bars.reduce((sum, bar) => sum + bar.volume, 0),
    value: bars.reduce((sum, bar) => sum + bar.value, 0),
  };
}
