const WINDOW_MS = 5 * 60_000;
const FLUSH_COUNT = 5;

/** Something that happened to a request, worth a report only in numbers. */
interface Counted {
  endpoint: string;
  method: string;
}

/** Collects until there are enough for a report, or the oldest has waited long enough. */
export class Aggregate<Item extends Counted> {
  private items: (Item & { time: number })[] = [];
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly report: (items: readonly (Item & { time: number })[]) => void) {}

  add(item: Item): void {
    this.items.push({ ...item, time: Date.now() });
    if (this.items.length >= FLUSH_COUNT) this.flush();
    else this.timer ??= setTimeout(() => this.flush(), WINDOW_MS);
  }

  private flush(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
    const { items } = this;
    this.items = [];
    this.report(items);
  }
}

/** How often each value occurs, in the order of their first occurrence. */
export const countEach = (values: readonly (string | number)[]): Record<string, number> =>
  Object.fromEntries(values.map((value) => [value, values.filter((other) => other === value).length]));

/** A summary of each endpoint's items. */
export const byEndpoint = <Item extends Counted, Summary>(
  items: readonly Item[],
  summarize: (items: readonly Item[]) => Summary,
): Record<string, Summary> =>
  Object.fromEntries(
    items.map(({ endpoint }) => [endpoint, summarize(items.filter((item) => item.endpoint === endpoint))]),
  );

export const methodsOf = (items: readonly Counted[]): string =>
  [...new Set(items.map(({ method }) => method))].sort().join(',');

export const windowOf = (items: readonly { time: number }[]) => ({
  window_first_ms: items[0]?.time,
  window_last_ms: items.at(-1)?.time,
});
