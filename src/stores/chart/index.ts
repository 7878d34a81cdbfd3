import { create } from 'zustand';
import { type Adjustment, type ChartConfig, type ChartTab, isMinuteTab, isPeriodTab } from '@/config/charts';
import { getStockChartDataApi, getStockFiveDayChartDataApi } from '@/services/http/api/market';
import type { QuietRequest } from '@/services/http/types';
import { onSessionEnded } from '@/services/session';
import { quoteBoard } from '@/stores/market/quoteBoard';
import { throttle } from '@/utils/throttle';
import type { Remover } from '@/utils/types';
import { readBars } from './bars';
import {
  type CandleAnswer,
  freshChartState,
  hasNews,
  isNewDay,
  needsLine,
  withCandles,
  withDayLine,
  withFiveDays,
  withMinutes,
  withOlderCandles,
  withStatus,
} from './chartState';
import { INITIAL_CHART_CONFIG, keepChartConfig, readChartConfig } from './config';
import { withQuote } from './liveBars';
import {
  adjustmentOf,
  type CandleTab,
  candleQuery,
  fiveDayQuery,
  hasOwnBars,
  lineQuery,
  type PageTab,
} from './requests';
import type { ChartInstrument, ChartState, ChartStore } from './types';

export { isTimeLineHidden } from './chartState';
export { hfqAdjustmentFactor, shownHfqFactor } from './liveBars';

const LIVE_INTERVAL_MS = 500;
/** The order matters: live quotes update weeks, months and years from the days and months loaded before them. */
const FOLLOWING_TABS = ['day', 'week', 'month', 'year'] as const;

/**
 * A request to the server. It is aborted when the user leaves its instrument, and its response must then be ignored.
 */
interface Load {
  instrument: ChartInstrument;
  signal: AbortSignal;
}

/** State of the open instrument, from `open` to `close`. */
interface Visit {
  instrument: ChartInstrument;
  underWay: Map<string, { controller: AbortController; done: Promise<boolean> }>;
  stopFollowingQuotes: Remover;
}

async function askForCandles(
  { instrument, signal }: Load,
  { tab, adjustment, endTime, isQuiet }: { tab: PageTab; adjustment: Adjustment; endTime?: number } & QuietRequest,
): Promise<CandleAnswer | undefined> {
  const query = candleQuery(instrument, tab, adjustment, endTime);
  const { data } = await getStockChartDataApi(query, { signal, isQuiet });
  if (!data) return undefined;
  return { tab, adjustment, bars: readBars(data.lines?.[0]?.bodies, { skipUntraded: isPeriodTab(tab) }) };
}

/** The state of the stock page's chart, for one instrument at a time. */
export const useChartStore = create<ChartStore>()((set, get) => {
  let visit: Visit | undefined;
  const configRestored = restoreConfig();

  async function restoreConfig() {
    const chartConfig = await readChartConfig();
    if (get().chartConfig === INITIAL_CHART_CONFIG) set({ chartConfig });
  }

  function changeConfig(change: Partial<ChartConfig>) {
    const chartConfig = { ...get().chartConfig, ...change };
    set({ chartConfig });
    void keepChartConfig(chartConfig);
  }

  /** Applies a change from the server, and then the newest quote on top of it. */
  function apply(change: (state: ChartState, now: number) => Partial<ChartState>) {
    const now = Date.now();
    set((state) => {
      const changed = { ...state, ...change(state, now) };
      return { ...changed, ...withQuote(changed, now) };
    });
  }

  /** Runs a load, or shares the one of the same name that is running. Resolves to whether it succeeded. */
  async function once(name: string, load: (question: Load) => Promise<boolean>): Promise<boolean> {
    if (!visit) return false;
    const { instrument, underWay } = visit;
    const running = underWay.get(name);
    if (running) return running.done;
    const controller = new AbortController();
    const done = load({ instrument, signal: controller.signal }).finally(() => underWay.delete(name));
    underWay.set(name, { controller, done });
    return done;
  }

  const loadLine = () =>
    once('line', async ({ instrument, signal }) => {
      const lineAskedAt = Date.now();
      // Polled every few seconds: a toast for each failure would cover the price, and the chart itself shows the first
      // one.
      const { data } = await getStockChartDataApi(lineQuery(instrument), { signal, isQuiet: true });
      if (signal.aborted) return false;
      if (!data) {
        set(withStatus(get(), ['time'], 'failed'));
        return false;
      }
      const line = readBars(data.lines?.[0]?.bodies);
      const hasNewDay = isNewDay(get(), line);
      apply((state, now) => ({ ...withDayLine(state, line, now), lineAskedAt }));
      if (hasNewDay) {
        void loadHistory({ again: true });
        loadTab(get().activeKey, { isQuiet: true }); // a minute tab lacks the rest of the last day
      }
      return true;
    });

  const loadFiveDays = ({ isQuiet }: QuietRequest = {}) =>
    once('fiveDay', async ({ instrument, signal }) => {
      set(withStatus(get(), ['fiveDay'], 'loading'));
      const { data } = await getStockFiveDayChartDataApi(fiveDayQuery(instrument), { signal, isQuiet });
      if (signal.aborted) return false;
      if (!data) {
        set(withStatus(get(), ['fiveDay'], 'failed'));
        return false;
      }
      const lines = [data.i1, data.i2, data.i3, data.i4, data.i5].map((bars) => readBars(bars));
      apply((state, now) => withFiveDays(state, lines, now));
      return true;
    });

  /** For 1分 while the five days are missing. They may arrive first, and are then kept. */
  const loadMinutes = ({ isQuiet }: QuietRequest = {}) =>
    once('1min', async (question) => {
      set(withStatus(get(), ['1min'], 'loading'));
      const answer = await askForCandles(question, { tab: '1min', adjustment: 'normal', isQuiet });
      if (question.signal.aborted || get().items['1min'].status === 'loaded') return false;
      if (answer) apply((state, now) => withMinutes(state, answer.bars, now));
      else set(withStatus(get(), ['1min'], 'failed'));
      return Boolean(answer);
    });

  const wantedAdjustment = (tab: CandleTab) => adjustmentOf(tab, get().chartConfig.adjustment);

  function loadCandles(tab: CandleTab, { isQuiet }: QuietRequest = {}): Promise<boolean> {
    const adjustment = wantedAdjustment(tab);
    return once(`${tab} ${adjustment}`, async ({ instrument, signal }) => {
      set(withStatus(get(), [tab], 'loading'));
      const answer = await askForCandles({ instrument, signal }, { tab, adjustment, isQuiet });
      // The user has chosen another adjustment meanwhile, which loads the tab again.
      if (signal.aborted || wantedAdjustment(tab) !== adjustment) return false;
      if (!answer || !hasNews(get(), answer)) {
        set(withStatus(get(), [tab], 'failed'));
        return false;
      }
      apply((state) => withCandles(state, answer));
      return true;
    });
  }

  async function loadHistory({ again = false } = {}) {
    const mine = visit;
    await Promise.all([loadFiveDays({ isQuiet: true }), configRestored]);
    if (mine === visit) await loadFollowingTabs({ again });
  }

  async function loadFollowingTabs({ again = false } = {}) {
    const mine = visit;
    for (const tab of FOLLOWING_TABS) {
      if (mine === visit && (again || !isServed(tab))) await loadCandles(tab, { isQuiet: true });
    }
  }

  const isServed = (tab: CandleTab) =>
    get().items[tab].status === 'loaded' && get().items[tab].adjustment === wantedAdjustment(tab);

  /**
   * Minute candles are loaded each time the tab is chosen, since live quotes don't fill the gap since the last load.
   */
  function loadTab(tab: ChartTab, quiet?: QuietRequest) {
    if (hasOwnBars(tab)) {
      if (isMinuteTab(tab) || !isServed(tab)) void loadCandles(tab, quiet);
      return;
    }
    // The other tabs are built from the minute lines: once they are loaded, only today's is missing.
    const needsOnlyToday = tab === 'time' || get().items[tab].status === 'loaded';
    if (needsOnlyToday) void loadLine();
    else if (tab === '1min') void loadMinutes(quiet);
    else void loadFiveDays(quiet);
  }

  /**
   * Loads the shown tab again when its bars still have the old adjustment, because the load after the change failed.
   */
  function followMissedAdjustment() {
    const { activeKey, items, adjustmentLoading } = get();
    const isLeftBehind = hasOwnBars(activeKey) && items[activeKey].status === 'loaded' && !isServed(activeKey);
    if (isLeftBehind && !adjustmentLoading) void loadCandles(activeKey, { isQuiet: true });
  }

  /** The day tab decides: if it can't be loaded with the new adjustment, the setting is reverted. */
  async function followAdjustment(previous: Adjustment): Promise<'changed' | 'failed'> {
    const mine = visit;
    const isDayLoaded = await loadCandles('day', { isQuiet: true }); // the caller shows the failure
    if (mine !== visit) return 'changed';
    if (!isDayLoaded) changeConfig({ adjustment: previous });
    void loadFollowingTabs().finally(() => {
      if (mine === visit) set({ adjustmentLoading: false });
    });
    return isDayLoaded ? 'changed' : 'failed';
  }

  const moveLastBars = throttle(() => set((state) => withQuote(state, Date.now())), LIVE_INTERVAL_MS);

  function followQuote() {
    const quote = visit && quoteBoard.quoteOf(visit.instrument.instrumentId);
    if (!quote || quote === get().quote) return;
    set({ quote, quotedAt: Date.now() });
    moveLastBars();
  }

  function endVisit() {
    for (const { controller } of visit?.underWay.values() ?? []) controller.abort();
    visit?.stopFollowingQuotes();
    visit = undefined;
    moveLastBars.cancel();
  }

  return {
    ...freshChartState(),
    chartConfig: INITIAL_CHART_CONFIG,
    open: (instrument) => {
      endVisit();
      const stopFollowingQuotes = quoteBoard.subscribe(instrument.instrumentId, followQuote);
      visit = { instrument, underWay: new Map(), stopFollowingQuotes };
      set({ ...freshChartState(), instrument });
      followQuote();
      set(withStatus(get(), ['time'], 'loading'));
      void loadLine();
      void loadHistory();
    },
    close: () => {
      endVisit();
      set(freshChartState());
    },
    setActiveKey: (tab) => {
      if (tab === get().activeKey) return;
      set({ activeKey: tab, selectCandleFieldList: [] });
      loadTab(tab);
    },
    reload: (tab) => {
      set(withStatus(get(), [tab], 'loading'));
      loadTab(tab);
    },
    loadOlder: (tab) => {
      if (!hasOwnBars(tab)) return;
      const { adjustment, bars } = get().items[tab];
      if (bars.length === 0) return;
      void once(`older ${tab} ${adjustment}`, async (question) => {
        const answer = await askForCandles(question, { tab, adjustment, endTime: bars[0]?.openTime });
        if (!answer || question.signal.aborted) return false;
        apply((state) => withOlderCandles(state, answer));
        return true;
      });
    },
    refresh: () => {
      if (needsLine(get(), Date.now())) void loadLine();
      followMissedAdjustment();
    },
    setShowMa: (showMa) => changeConfig({ showMa }),
    setAdjustment: async (adjustment) => {
      const previous = get().chartConfig.adjustment;
      if (adjustment === previous) return 'changed';
      if (get().adjustmentLoading) return 'busy';
      changeConfig({ adjustment });
      set({ adjustmentLoading: true });
      return followAdjustment(previous);
    },
    setSelectCandleFieldList: (fields) => set({ selectCandleFieldList: fields }),
  };
});

onSessionEnded(() => useChartStore.getState().close());
