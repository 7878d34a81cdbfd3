import type { ChartBar } from '@/config/charts';

const PRICES = ['open', 'high', 'low', 'close'] as const;

/**
 * Parses the server's bars: sorted by time, without duplicates and without bars that lack a time or a price. Some
 * servers send minutes without trades as bars of 0, which are dropped. `skipUntraded` also drops days without trades.
 */
export function readBars(answer: unknown, { skipUntraded = false } = {}): ChartBar[] {
  const bars = Array.isArray(answer) ? answer.map(toBar).filter((bar) => !isOfZeros(bar)) : answer;
  const { data } = deduplicateWithValidation<ChartBar>(bars, {
    validateFields: PRICES,
    removeEmpty: skipUntraded,
  });
  // Only now, since a day without these fields isn't one without trades: some indexes have no volume.
  return data.map((bar) => ({ ...bar, volume: bar.volume || 0, value: bar.value || 0 }));
}

const isOfZeros = (bar: unknown) => PRICES.every((field) => (bar as Partial<ChartBar> | null)?.[field] === 0);

/** Converts numbers sent as texts. Missing ones become NaN. */
function toBar(item: unknown): unknown {
  if (typeof item !== 'object' || item === null) return item;
  const source = item as Partial<Record<keyof ChartBar, unknown>>;
  const number = (field: keyof ChartBar) => (source[field] === null ? Number.NaN : Number(source[field]));
  const avgPrice = number('avgPrice');
  return {
    openTime: number('openTime'),
    open: number('open'),
    high: number('high'),
    low: number('low'),
    close: number('close'),
    ...(Number.isFinite(avgPrice) && { avgPrice }),
    volume: number('volume'),
    value: number('value'),
  };
}

interface ValidationOptions {
  /** The field with the time, which identifies an item. */
  timeField?: string;
  /** Whether duplicates and invalid items are logged. */
  enableLog?: boolean;
  /** Fields that must be numbers. */
  validateFields?: readonly string[];
  /** Drops items without turnover and volume. They count as neither valid nor invalid. */
  removeEmpty?: boolean;
}

interface InvalidItem {
  index: number;
  reason: string;
  item: unknown;
}

interface ValidatedList<Item> {
  data: Item[];
  /** `valid` includes the duplicates. */
  stats: { original: number; valid: number; duplicates: number; invalid: number };
  /** The first ten; undefined if there was no list. */
  invalidItems?: InvalidItem[];
}

/** Sorts a list by time and drops invalid items. Of several with the same time, the last one in the list is kept. */
export function deduplicateWithValidation<Item extends object>(
  list: unknown,
  { timeField = 'openTime', enableLog = true, validateFields = [], removeEmpty = false }: ValidationOptions = {},
): ValidatedList<Item> {
  const stats = { original: 0, valid: 0, duplicates: 0, invalid: 0 };
  if (!Array.isArray(list)) return { data: [], stats };
  stats.original = list.length;
  const byTime = new Map<number, Item>();
  const invalidItems: InvalidItem[] = [];

  for (const [index, item] of list.entries()) {
    const time = item?.[timeField];
    if (time && removeEmpty && item.value === 0 && item.volume === 0) continue;
    const reason = whyInvalid(item, timeField, validateFields);
    if (reason) {
      invalidItems.push({ index, reason, item });
      continue;
    }
    stats.valid += 1;
    if (byTime.has(time)) {
      stats.duplicates += 1;
      if (enableLog) console.warn(`发现重复时间 ${time} 在索引 ${index}`);
    }
    byTime.set(time, item);
  }

  stats.invalid = invalidItems.length;
  if (enableLog && stats.invalid > 0) console.warn('无效数据示例:', invalidItems.slice(0, 3));
  const data = [...byTime].sort(([one], [other]) => one - other).map(([, item]) => item);
  return { data, stats, invalidItems: invalidItems.slice(0, 10) };
}

function whyInvalid(item: unknown, timeField: string, numbers: readonly string[]): string | undefined {
  if (typeof item !== 'object' || item === null) return '数据项不是对象';
  const fields = item as Record<string, unknown>;
  if (!fields[timeField]) return `缺少 ${timeField} 字段`;
  const missing = numbers.filter((field) => typeof fields[field] !== 'number' || Number.isNaN(fields[field]));
  return missing.length > 0 ? `字段无效: ${missing.join(', ')}` : undefined;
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
