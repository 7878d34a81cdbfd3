import { createStore } from 'zustand/vanilla';
import type { OrderCalcBody, OrderCalcResult } from '@/services/http/api/orders';
import { latestOnly } from '@/services/http/latestOnly';
import type { ApiCall } from '@/services/http/types';

/** A burst of changes costs one request. */
const PAUSE_MS = 300;

interface Calculation {
  isLoading: boolean;
  held?: HeldResult;
}

/** The last result, with the account and the instrument that it is about. */
interface HeldResult {
  subject: string;
  result: OrderCalcResult;
}

/** Whose buying power it is, and for what. */
type Subject = Pick<OrderCalcBody, 'partyCode' | 'instrumentId'>;

const subjectOf = ({ partyCode, instrumentId }: Subject) => `${partyCode} ${instrumentId}`;

/** The last result if it is about this account and instrument, at whatever price; else an empty one. */
export const resultAbout = (wanted: Subject | undefined, held: HeldResult | undefined): OrderCalcResult =>
  wanted && held?.subject === subjectOf(wanted) ? held.result : {};

interface Question {
  body: OrderCalcBody;
  isQuiet?: boolean;
}

/** Keeps up to date what the account can buy or sell with the order in the form. Only the latest question counts. */
export function createOrderCalculator(request: ApiCall<OrderCalcBody, OrderCalcResult>) {
  const store = createStore<Calculation>(() => ({ isLoading: false }));
  const load = latestOnly(({ body, isQuiet }: Question, options) => request(body, { ...options, isQuiet }));
  let wanted: OrderCalcBody | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let latest: Promise<void> | undefined;

  async function calculate({ body, isQuiet }: Question): Promise<void> {
    if (!isQuiet) store.setState({ isLoading: true });
    const answer = await load({ body, isQuiet });
    if (!answer) return; // the newer request has the loading flag now
    const result = answer.data;
    const isResult = result && Object.keys(result).length > 0;
    store.setState({ isLoading: false, ...(isResult && { held: { subject: subjectOf(body), result } }) });
  }

  /** Asks at once, as after a fill or a change of funds, which the form itself doesn't show. */
  function refresh(): void {
    clearTimeout(timer);
    timer = undefined;
    if (wanted) latest = calculate({ body: wanted });
  }

  /** For a poll: nothing shows that it loads, and a request that is due or under way goes first. */
  async function refreshQuietly(): Promise<void> {
    if (!wanted || timer !== undefined || store.getState().isLoading) return;
    latest = calculate({ body: wanted, isQuiet: true });
    await latest;
  }

  return {
    store,
    refresh,
    refreshQuietly,
    /** Takes the order as it now stands in the form. Another account or instrument is asked about at once. */
    follow(body: OrderCalcBody | undefined): void {
      const isSameSubject = body && wanted && subjectOf(body) === subjectOf(wanted);
      wanted = body;
      clearTimeout(timer);
      timer = undefined;
      if (!body) {
        load.abort();
        store.setState({ isLoading: false });
      } else if (isSameSubject) timer = setTimeout(refresh, PAUSE_MS);
      else refresh();
    },
    /** Waits until nothing is being calculated any more, without a pause first. */
    async settled(subject: Subject): Promise<OrderCalcResult> {
      const { isLoading, held } = store.getState();
      if (timer !== undefined || (!isLoading && Object.keys(resultAbout(subject, held)).length === 0)) refresh();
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
