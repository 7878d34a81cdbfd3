import { TYPE_TO_BUSINESS_UNIT_MAP } from '@/config/markets';
import { webSocketManager } from '@/services/realtime/webSocketManager';
import { type Instrument, mergeQuotes, type Quote, type QuoteUpdate, splitInstrumentId } from '@/utils/instrument';
import { sessionDay } from '@/utils/tradingHours';
import type { Remover } from '@/utils/types';

/** The direction of a price change. */
export type PriceMove = 'up' | 'down';

/** How long a price change is highlighted. */
export const FLASH_MS = 1000;
/** The time of rows that were stored on the phone: any other quote is newer. */
export const LONG_AGO = Number.NEGATIVE_INFINITY;

interface Received {
  /** In `quoteClock` time. */
  at: number;
  /** In the phone's time; missing for a quote that was stored on the phone. */
  instant?: number;
}

const HOUR_MS = 3600 * 1000;

/**
 * Whether two instants are of the same trading day in the instrument's market: a US day continues after midnight in
 * China. Trading days begin at full hours, which spares nearly all live quotes the look at their market.
 */
function isSameDay(instrumentId: string, one?: number, other?: number): boolean {
  if (one === undefined || other === undefined) return one === other;
  if (Math.floor(one / HOUR_MS) === Math.floor(other / HOUR_MS)) return true;
  const unit = TYPE_TO_BUSINESS_UNIT_MAP[splitInstrumentId(instrumentId).market] ?? 'SH';
  return sessionDay(unit, one) === sessionDay(unit, other);
}

/**
 * A monotonic clock, unaffected by changes of the phone's time. Read it before a request whose rows are put on the
 * board.
 */
export const quoteClock = () => performance.now();

/**
 * The latest quote of every instrument, for all screens. Merges live quotes with those of loaded rows, so that cells
 * show the newest price after sorting, reloading or returning to a screen. Updates are batched.
 */
export class QuoteBoard {
  private readonly newest = new Map<string, { quote: Quote; received: Received }>();
  /** The quotes that cells render; an object is replaced only when a value in it has changed. */
  private readonly shown = new Map<string, Quote>();
  /** When the shown quotes arrived. */
  private readonly shownTimes = new Map<string, number>();
  private readonly moves = new Map<string, { move: PriceMove }>();
  /** Instruments for the next update, with whether one of their new quotes was live. */
  private readonly due = new Map<string, boolean>();
  /** Instruments that have shown a live quote since the last restart: only their further changes are highlighted. */
  private readonly followed = new Set<string>();
  private readonly listeners = new Map<string, Set<() => void>>();
  private readonly writeListeners = new Set<() => void>();
  private readonly watchers = new Set<{ pauseMs: number }>();
  private stopFollowingConnection: Remover = () => {};
  private lastFrame: readonly QuoteUpdate[] | undefined;
  private lastWrite = Number.NEGATIVE_INFINITY;
  private timer: ReturnType<typeof setTimeout> | undefined;

  quoteOf = (instrumentId: string): Quote | undefined => this.shown.get(instrumentId);

  /** When the shown quote arrived, in `quoteClock` time. */
  timeOf = (instrumentId: string): number => this.shownTimes.get(instrumentId) ?? LONG_AGO;

  /** The direction of a price change within the last second. */
  moveOf = (instrumentId: string): PriceMove | undefined => this.moves.get(instrumentId)?.move;

  /** Called when the instrument's quote or highlight has changed. */
  subscribe(instrumentId: string, listener: () => void): Remover {
    const listeners = this.listeners.get(instrumentId) ?? new Set();
    this.listeners.set(instrumentId, listeners.add(listener));
    return () => {
      listeners.delete(listener);
      if (listeners.size === 0 && this.listeners.get(instrumentId) === listeners) this.listeners.delete(instrumentId);
    };
  }

  /** Called after every update, for lists that depend on many instruments. */
  subscribeToWrites = (listener: () => void): Remover => {
    this.writeListeners.add(listener);
    return () => void this.writeListeners.delete(listener);
  };

  /**
   * Subscribes to live quotes. The screen is updated at most once per `pauseMs`; with several watchers the shortest
   * applies. `onGap` is called whenever quotes may have been missed.
   */
  watch(instrumentIds: readonly string[], pauseMs: number, onGap?: () => void): Remover {
    return this.watchSource(pauseMs, (receive) =>
      webSocketManager.subscribe('quotes', { instrumentIds }, receive, onGap),
    );
  }

  /** The same for quotes from any connection; `subscribe` returns its remover. */
  watchSource(pauseMs: number, subscribe: (receive: (frame: readonly QuoteUpdate[]) => void) => Remover): Remover {
    const watcher = { pauseMs };
    this.watchers.add(watcher);
    if (this.watchers.size === 1) this.followConnection();
    this.startAnew();
    const unsubscribe = subscribe((frame) => this.receive(frame));
    return () => {
      if (!this.watchers.delete(watcher)) return;
      unsubscribe();
      if (this.watchers.size > 0) return;
      this.stopFollowingConnection();
      clearTimeout(this.timer);
      this.timer = undefined;
    };
  }

  /** Adds the quotes of loaded rows. `sentAt` is the `quoteClock` at the time of the request. */
  putLoaded(rows: readonly Instrument[], sentAt: number): void {
    const received = { at: sentAt, instant: sentAt === LONG_AGO ? undefined : Date.now() };
    for (const { instrumentId, quote } of rows) if (quote) this.put(instrumentId, quote, received, false);
    this.write();
  }

  private followConnection(): void {
    const isConnected = () => webSocketManager.getConnectionStatus('quotes').isConnected;
    let wasConnected = isConnected();
    this.stopFollowingConnection = webSocketManager.onStatusChange(() => {
      if (isConnected() !== wasConnected) this.startAnew();
      wasConnected = isConnected();
    });
  }

  /**
   * After a screen has subscribed or the connection has changed: the next quotes are shown at once and without
   * highlight, since the user hasn't seen the old price just now.
   */
  private startAnew(): void {
    this.followed.clear();
    this.endMoves([...this.moves]);
    this.write();
    this.lastWrite = Number.NEGATIVE_INFINITY;
  }

  private receive(frame: readonly QuoteUpdate[]): void {
    if (frame === this.lastFrame) return; // each watcher passes on the same frame
    this.lastFrame = frame;
    const now = quoteClock();
    const received = { at: now, instant: Date.now() };
    for (const { instrumentId, quote } of frame) this.put(instrumentId, quote, received, true);
    if (this.timer !== undefined || this.due.size === 0) return;
    const pause = Math.min(...[...this.watchers].map(({ pauseMs }) => pauseMs));
    const wait = this.lastWrite + pause - now;
    if (wait <= 0) this.write();
    else this.timer = setTimeout(() => this.write(), wait);
  }

  private put(instrumentId: string, quote: Quote, received: Received, isLive: boolean): void {
    const known = this.newest.get(instrumentId);
    // Don't merge quotes of different days: before the opening a quote may have no price yet, and yesterday's would
    // look like today's.
    const canMerge =
      isSameDay(instrumentId, known?.received.instant, received.instant) && hasSameClose(known?.quote, quote);
    if (!known || received.at >= known.received.at) {
      this.newest.set(instrumentId, { quote: mergeQuotes(canMerge ? known?.quote : undefined, quote), received });
    } else if (canMerge) {
      this.newest.set(instrumentId, {
        quote: mergeQuotes(mergeQuotes(undefined, quote), known.quote),
        received: known.received,
      });
    }
    if (isLive || !this.due.has(instrumentId)) this.due.set(instrumentId, isLive);
  }

  private write(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
    this.lastWrite = quoteClock();
    const changed: string[] = [];
    const moved: [instrumentId: string, mark: { move: PriceMove }][] = [];
    for (const [instrumentId, isLive] of this.due) {
      const before = this.shown.get(instrumentId);
      const { quote, received } = this.newest.get(instrumentId) ?? {};
      this.shownTimes.set(instrumentId, received?.at ?? LONG_AGO);
      if (quote && !isSame(before, quote)) {
        this.shown.set(instrumentId, quote);
        changed.push(instrumentId);
        const move = this.followed.has(instrumentId) && moveBetween(before?.latestPrice, quote.latestPrice);
        if (move) moved.push([instrumentId, { move }]);
      } else if (!isLive || !this.followed.has(instrumentId)) {
        changed.push(instrumentId); // the same price, but now confirmed as the present one
      }
      if (isLive) this.followed.add(instrumentId);
    }
    this.due.clear();
    if (changed.length === 0) return;
    for (const [instrumentId, mark] of moved) this.moves.set(instrumentId, mark);
    if (moved.length > 0) setTimeout(() => this.endMoves(moved), FLASH_MS);
    this.tell(changed);
    for (const listener of this.writeListeners) listener();
  }

  /** A price that has changed again since keeps its newer highlight. */
  private endMoves(marks: [instrumentId: string, mark: { move: PriceMove }][]): void {
    const over = marks.filter(([instrumentId, mark]) => this.moves.get(instrumentId) === mark);
    for (const [instrumentId] of over) this.moves.delete(instrumentId);
    this.tell(over.map(([instrumentId]) => instrumentId));
  }

  private tell(instrumentIds: string[]): void {
    for (const instrumentId of instrumentIds) {
      for (const listener of this.listeners.get(instrumentId) ?? []) listener();
    }
  }
}

/**
 * Whether two quotes can be of one trading day. In the morning the server still sends yesterday's quote until it begins
 * the new day; from then on `yesterdayClosePrice` is another one. Lists and live quotes may round it differently.
 */
function hasSameClose(known: Quote | undefined, { yesterdayClosePrice }: Quote): boolean {
  const close = known?.yesterdayClosePrice;
  return !close || !yesterdayClosePrice || Math.abs(close - Number(yesterdayClosePrice)) < close / 100_000;
}

function isSame(before: Quote | undefined, quote: Quote): boolean {
  const fields = Object.keys(quote) as (keyof Quote)[];
  if (!before || Object.keys(before).length !== fields.length) return false;
  return fields.every((field) => before[field] === quote[field]);
}

function moveBetween(before: number | undefined, latest: number | undefined): PriceMove | undefined {
  if (!before || !latest || before === latest) return undefined; // 0 is no price
  return latest > before ? 'up' : 'down';
}

export const quoteBoard = new QuoteBoard();
