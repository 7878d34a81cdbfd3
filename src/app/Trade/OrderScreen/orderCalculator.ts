import { createStore } from 'zustand/vanilla';
import type { OrderCalcBody, OrderCalcResult } from '@/services/http/api/orders';
import { latestOnly } from '@/services/http/latestOnly';
import type { ApiCall, LoadRequest } from '@/services/http/types';
import { withoutSeparators } from '@/utils/number';

/** Debounces changes of the form. */
const PAUSE_MS = 300;

interface Calculation {
  isLoading: boolean;
  held?: HeldResult;
}

/** The latest result, and the account and instrument that it belongs to. */
interface HeldResult {
  subject: string;
  result: OrderCalcResult;
}

type Subject = Pick<OrderCalcBody, 'partyCode' | 'instrumentId'>;

const subjectOf = ({ partyCode, instrumentId }: Subject) => `${partyCode} ${instrumentId}`;

/** The latest result for this account and instrument, even if the price has changed; otherwise an empty one. */
export const resultAbout = (wanted: Subject | undefined, held: HeldResult | undefined): OrderCalcResult =>
  wanted && held?.subject === subjectOf(wanted) ? held.result : {};

/** After a failed calculation: maximum and fees belong to an earlier price or quantity and may be too high for this one. */
function withoutOrder({ subject, result: { buyableQuantity, predictiveFees, ...result } }: HeldResult): HeldResult {
  return { subject, result };
}

interface Question extends LoadRequest {
  body: OrderCalcBody;
}

/** Calculates what the account can buy or sell with the order in the form. Stale responses are ignored. */
export function createOrderCalculator(request: ApiCall<OrderCalcBody, OrderCalcResult>) {
  const store = createStore<Calculation>(() => ({ isLoading: false }));
  const load = latestOnly(({ body, isQuiet }: Question, options) => request(body, { ...options, isQuiet }));
  let wanted: OrderCalcBody | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let latest: Promise<void> | undefined;

  async function calculate({ body, isPoll = false, isQuiet = isPoll }: Question): Promise<void> {
    if (!isPoll) store.setState({ isLoading: true });
    const answer = await load({ body, isQuiet });
    if (!answer) return; // superseded: the newer request resets the loading state
    const result = withoutSeparators(answer.data);
    if (result && Object.keys(result).length > 0) {
      store.setState({ isLoading: false, held: { subject: subjectOf(body), result } });
    } else if (isPoll) store.setState({ isLoading: false });
    else store.setState(({ held }) => ({ isLoading: false, held: held && withoutOrder(held) }));
  }

  function start(request?: LoadRequest): void {
    clearTimeout(timer);
    timer = undefined;
    if (wanted) latest = calculate({ body: wanted, ...request });
  }

  return {
    store,
    /** Recalculates at once, for example after a fill. The user hasn't asked for it, so a failure shows no toast. */
    refresh: () => start({ isQuiet: true }),
    /** Has no loading state, and is skipped while another request is pending or debounced. */
    async poll(): Promise<void> {
      if (timer !== undefined || store.getState().isLoading) return;
      start({ isPoll: true });
      await latest;
    },
    /** Call it after every change of the form. Debounced, except for another account or instrument. */
    follow(body: OrderCalcBody | undefined): void {
      const isSameSubject = body && wanted && subjectOf(body) === subjectOf(wanted);
      wanted = body;
      clearTimeout(timer);
      timer = undefined;
      if (!body) {
        load.abort();
        store.setState({ isLoading: false });
      } else if (isSameSubject) timer = setTimeout(start, PAUSE_MS);
      else start();
    },
    /** Resolves when no calculation is pending any more. Skips the debounce. */
    async settled(subject: Subject): Promise<OrderCalcResult> {
      const { isLoading, held } = store.getState();
      if (timer !== undefined || (!isLoading && resultAbout(subject, held).buyableQuantity === undefined)) start();
      let awaited: typeof latest;
      while (awaited !== latest) {
        awaited = latest;
        await awaited;
      }
      return resultAbout(subject, store.getState().held);
    },
    stop(): void {
      clearTimeout(timer);
      load.abort();
    },
  };
}

export type OrderCalculator = ReturnType<typeof createOrderCalculator>;
