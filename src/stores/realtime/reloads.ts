import { createStore } from 'zustand/vanilla';
import type { FundTopic } from '@/config/fundTopics';
import { currentAppState } from '@/platform/appState';
import type { QuietRequest } from '@/services/http/types';
import { webSocketManager } from '@/services/realtime/webSocketManager';
import { sessionNumber } from '@/services/session';
import { monotonicNow } from '@/utils/monotonicTime';
import type { Remover } from '@/utils/types';
import { type News, news } from './news';

/**
 * Between two loads for news: in a busy market there is some every second. The pause grows with each load, so that the few
 * pushes about one order or payment show at once.
 */
const NEWS_MS = 3000;
const NEWS_STEP_MS = 300;
const QUIET_MS = 4000;
/** Not everything is pushed, such as the approval of an application. */
const POLL_MS = 30_000;
/** Some networks block WebSockets. */
const POLL_WITHOUT_CHANNEL_MS = 5000;
const LONGEST_RETRY_MS = 60_000;
/** A short failure stays unnoticed, since the next load follows soon. */
const TOLD_AFTER_MS = 6000;

export interface ReloadOptions {
  /** The pushes that are a reason to load again. */
  topics?: readonly FundTopic[];
  pollMs?: number;
  /** Seldom changes by itself, so a missing live channel is no reason to load it more often. */
  isSteady?: boolean;
  /** Whether the page has a record to show before the first load: from a list, or from the last run of the app. */
  hasRecord?: () => boolean;
}

/** Resolves to whether everything was loaded. A later call replaces an earlier one. */
export type Load = (request: QuietRequest) => Promise<boolean>;

export type LoadState = 'loading' | 'loaded' | 'failed';

/** Why something is loaded. "customer": they have opened the page, returned to the app or sent something. */
type Reason = 'press' | 'customer' | 'gap' | 'news';

export interface LoadStatus {
  /** What the page shows: a quiet load changes it only at its end. */
  state: LoadState;
  /** Something has been loaded. It is outdated while the state is "failed". */
  isKnown: boolean;
  /**
   * For what is sent or limits an entry, which must be "loaded": also "loading" during a quiet load after the customer has
   * opened the page, returned to the app or sent something.
   */
  freshness: LoadState;
}

const NOTHING: LoadStatus = { state: 'loading', isKnown: false, freshness: 'loading' };

/** What is on screen although it couldn't be loaded again: a notice has to say so. */
export const outdated = createStore<ReadonlySet<object>>(() => new Set());

function setOutdated(part: object, isOutdated: boolean) {
  if (outdated.getState().has(part) === isOutdated) return;
  const others = [...outdated.getState()].filter((one) => one !== part);
  outdated.setState(new Set(isOutdated ? [...others, part] : others), true);
}

/**
 * Keeps something up to date while pages show it. It is loaded again at the customer's press and return, when there is
 * news, and from time to time. News never aborts a load, or none would be completed in a busy market: one more follows
 * instead. All but the first load and those for a press are quiet, and a failed one is repeated after growing pauses.
 */
export function createReloads(
  load: Load,
  { topics = [], pollMs = POLL_MS, isSteady, hasRecord = () => false }: ReloadOptions = {},
) {
  /** The status, and the login and subject that it belongs to. */
  const store = createStore(() => ({ owner: '', status: NOTHING }));
  const status = () => store.getState().status;
  let viewers = 0;
  let running: { reason: Reason; isOutdated: boolean } | undefined;
  let newest: Promise<boolean>;
  let endedAt = Number.NEGATIVE_INFINITY;
  /** The number of loads since a quiet time. */
  let inARow = 0;
  let failures = 0;
  let failingSince = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let stopListening: Remover | undefined;

  /** A load that has been replaced resolves like the one that replaced it. */
  function start(reason: Reason): Promise<boolean> {
    newest = run(reason);
    return newest;
  }

  async function run(reason: Reason): Promise<boolean> {
    clearTimeout(timer);
    const startedAt = monotonicNow();
    inARow = startedAt - endedAt < QUIET_MS ? inARow + 1 : 1;
    const mine = { reason, isOutdated: false };
    running = mine;
    if (reason === 'press') store.setState({ status: { ...status(), state: 'loading', freshness: 'loading' } });
    if (reason === 'customer') store.setState({ status: { ...status(), freshness: 'loading' } });
    // a record from elsewhere may be old, so it doesn't pass as the latest until a slow first load has ended
    const notice = setTimeout(() => {
      if (running === mine && viewers > 0 && !status().isKnown && hasRecord()) setOutdated(store, true);
    }, TOLD_AFTER_MS);
    // also one that replaces a load with the loading state isn't quiet
    const isLoaded = await load({ isQuiet: status().state !== 'loading' }).catch(reportBroken);
    clearTimeout(notice);
    if (running !== mine) return newest;
    running = undefined;
    endedAt = monotonicNow();
    failures = isLoaded ? 0 : failures + 1;
    if (failures === 1) failingSince = startedAt;
    const state = isLoaded ? 'loaded' : 'failed';
    store.setState({ status: { state, isKnown: isLoaded || status().isKnown, freshness: state } });
    if (viewers > 0) {
      startIn(pauseAfter(mine));
      setOutdated(store, (status().isKnown || hasRecord()) && !isLoaded && endedAt - failingSince >= TOLD_AFTER_MS);
    } else forgetFailure();
    return isLoaded;
  }

  /** On return it is no longer news. */
  function forgetFailure() {
    failures = 0;
    if (!status().isKnown) store.setState({ status: NOTHING });
  }

  function pauseAfter({ isOutdated }: { isOutdated: boolean }): number {
    if (failures > 0) return retryPause(failures);
    if (isOutdated) return newsPause();
    const { isConnected } = webSocketManager.getConnectionStatus('fund');
    return isConnected || isSteady ? pollMs : Math.min(pollMs, POLL_WITHOUT_CHANNEL_MS);
  }

  const newsPause = () => Math.max(endedAt + Math.min(inARow * NEWS_STEP_MS, NEWS_MS) - monotonicNow(), 0);

  /** Loads nothing in the background: the return to the app is a reason of its own. */
  function startIn(pauseMs: number) {
    clearTimeout(timer);
    timer = setTimeout(() => {
      if (currentAppState() !== 'background') void start('news');
    }, pauseMs);
  }

  function hear(one: News) {
    const isNetworkBack = one.topic === 'GAP' || (one.topic === 'START' && failures > 0);
    if (one.topic === 'NOW') void start('customer');
    else if (isNetworkBack && running && running.reason !== 'gap') void start('gap');
    else if ('data' in one && !topics.includes(one.topic)) return;
    else if (running) running.isOutdated = true;
    // a failed load is repeated anyway
    else if (failures === 0 || isNetworkBack) startIn(newsPause());
  }

  return {
    /** The status of this subject under the present login. */
    statusOf: (subject: string): LoadStatus => (store.getState().owner === ownerOf(subject) ? status() : NOTHING),
    store,
    /** Loads for a press: with the loading state, and a toast on failure. */
    reload: () => start('press'),
    /** For a page that becomes visible. Call the remover when it is hidden, or shows another subject. */
    show(subject: string): Remover {
      const owner = ownerOf(subject);
      const isOther = owner !== store.getState().owner;
      if (isOther) store.setState({ owner, status: NOTHING });
      if (isOther || viewers === 0) void start('customer');
      viewers += 1;
      stopListening ??= news.on(hear);
      return () => {
        viewers -= 1;
        if (viewers > 0) return;
        forgetFailure();
        clearTimeout(timer);
        setOutdated(store, false);
        stopListening?.();
        stopListening = undefined;
      };
    },
  };
}

export type Reloads = ReturnType<typeof createReloads>;

/** An answer that the app can't read is a failed one. */
function reportBroken(error: unknown): false {
  console.error('[reloads] An answer could not be used:', error);
  return false;
}

/** Shortened at random, so that thousands of apps don't come back in step when the server has failed. */
const retryPause = (failures: number) =>
  Math.min(NEWS_MS * 2 ** (failures - 1), LONGEST_RETRY_MS) * (1 - Math.random() / 3);

const ownerOf = (subject: string) => `${sessionNumber()} ${subject}`;
