import { createStore } from 'zustand/vanilla';
import type { OrderCalcBody, OrderCalcResult } from '@/services/http/api/orders';
import { latestOnly } from '@/services/http/latestOnly';
import type { ApiCall, QuietRequest } from '@/services/http/types';
import { withoutSeparators } from '@/utils/number';

/** Debounces changes of the form. */
const PAUSE_MS = 300;

interface Calculation {
  isLoading: boolean;
  held?: HeldResult;
}

/** The order as the customer has entered it, without the market prices that a request also has. */
type EnteredOrder = Pick<OrderCalcBody, 'partyCode' | 'instrumentId' | 'side' | 'orderType' | 'price' | 'quantity'>;

/** The latest result, and the order that it belongs to. */
interface HeldResult {
  order: EnteredOrder;
  result: OrderCalcResult;
}

const isSameSubject = (one: EnteredOrder, other: EnteredOrder) =>
  one.partyCode === other.partyCode && one.instrumentId === other.instrumentId;

const isSameOrder = (one: EnteredOrder, other: EnteredOrder) =>
  isSameSubject(one, other) &&
  one.side === other.side &&
  one.orderType === other.orderType &&
  one.price === other.price &&
  one.quantity === other.quantity;

/** The latest result for this account and instrument, otherwise an empty one. Fees belong to a single order. */
export function resultAbout(wanted: EnteredOrder | undefined, held: HeldResult | undefined): OrderCalcResult {
  if (!wanted || !held || !isSameSubject(wanted, held.order)) return {};
  if (isSameOrder(wanted, held.order)) return held.result;
  const { predictiveFees, ...result } = held.result;
  return result;
}

/** After a failed calculation: the maximum belongs to an earlier price and may be too high for this one. */
function withoutMaximum({ order, result: { buyableQuantity, ...result } }: HeldResult): HeldResult {
  return { order, result };
}

interface Question extends QuietRequest {
  body: OrderCalcBody;
}

/** Calculates what the account can buy or sell with the order in the form. Stale responses are ignored. */
export function createOrderCalculator(request: ApiCall<OrderCalcBody, OrderCalcResult>) {
  const store = createStore<Calculation>(() => ({ isLoading: false }));
  const load = latestOnly(({ body, isQuiet }: Question, options) => request(body, { ...options, isQuiet }));
  let wanted: OrderCalcBody | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  /** The request that is under way. It is outdated when there has been news since. */
  let running: { isOutdated: boolean } | undefined;
  /** Resolves to whether the request succeeded or, if it was superseded, whether the newer one did. */
  let latest: Promise<boolean> | undefined;

  async function calculate({ body, isQuiet }: Question): Promise<boolean> {
    const mine = { isOutdated: false };
    running = mine;
    if (!isQuiet) store.setState({ isLoading: true });
    const answer = await load({ body, isQuiet });
    if (running !== mine) return running !== undefined && latest !== undefined && latest; // the newer request resets the loading state
    running = undefined;
    const result = withoutSeparators(answer?.data);
    const hasResult = result != null && Object.keys(result).length > 0;
    if (hasResult) store.setState({ isLoading: false, held: { order: body, result } });
    else store.setState(({ held }) => ({ isLoading: false, held: held && withoutMaximum(held) }));
    if (mine.isOutdated) refresh();
    return hasResult;
  }

  function start(request?: QuietRequest): void {
    clearTimeout(timer);
    timer = undefined;
    if (wanted) latest = calculate({ body: wanted, ...request });
  }

  function startLater(run: () => void): void {
    clearTimeout(timer);
    timer = setTimeout(() => {
      timer = undefined;
      run();
    }, PAUSE_MS);
  }

  /**
   * Calculates again, for example after a fill. A running calculation is completed first, since frequent news would
   * otherwise abort each one. The user hasn't asked for it, so there is no loading state, and a failure shows no toast.
   */
  function refresh(): void {
    if (timer !== undefined) return; // a request follows anyway
    if (running) running.isOutdated = true;
    else start({ isQuiet: true });
  }

  function abort(): void {
    clearTimeout(timer);
    timer = undefined;
    running = undefined;
    load.abort();
  }

  return {
    store,
    refresh,
    /** For `useReloads`. The first load is that of `follow`. */
    async load({ isQuiet }: QuietRequest): Promise<boolean> {
      if (isQuiet) refresh();
      return (await latest) ?? true;
    },
    /** Call it after every change of the form. Debounced, except for another account or instrument. */
    follow(body: OrderCalcBody | undefined): void {
      const former = wanted;
      wanted = body;
      if (!body) {
        abort();
        store.setState({ isLoading: false });
      } else if (!former || !isSameSubject(body, former)) start();
      else if (!isSameOrder(body, former)) startLater(start);
      else if (timer === undefined) startLater(refresh); // a new market price
    },
    /** Resolves to a calculation with all news up to the call. Skips the debounce. */
    async settled(order: EnteredOrder): Promise<OrderCalcResult> {
      const isMissing = !running && resultAbout(order, store.getState().held).buyableQuantity === undefined;
      if (timer !== undefined || running?.isOutdated || isMissing) start();
      await latest;
      return resultAbout(order, store.getState().held);
    },
    stop: abort,
  };
}

export type OrderCalculator = ReturnType<typeof createOrderCalculator>;
