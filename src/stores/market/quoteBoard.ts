import { TYPE_TO_BUSINESS_UNIT_MAP } from '@/config/markets';
import { webSocketManager } from '@/services/realtime/webSocketManager';
import { type ChinaTime, chinaNow } from '@/utils/chinaTime';
import { type Instrument, mergeQuotes, type Quote, type QuoteUpdate, splitInstrumentId } from '@/utils/instrument';
import { sessionDate } from '@/utils/tradingHours';
import type { Remover } from '@/utils/types';

/** How a price has just moved. */
export type PriceMove = 'up' | 'down';

/** How long a moved price is marked. */
export const FLASH_MS = 1000;
/** For rows that were kept on the phone: any other quote is newer. */
export const LONG_AGO = Number.NEGATIVE_INFINITY;

interface Received {
  /** On the clock of `quoteClock`. */
  at: number;
  /** The trading day; none for a quote that was kept on the phone. */
  day?: string;
}

/** By the instrument's market: a day in the United States goes on past China's midnight. */
const tradingDay = (instrumentId: string, moment: ChinaTime): string =>
  sessionDate(TYPE_TO_BUSINESS_UNIT_MAP[splitInstrumentId(instrumentId).market] ?? 'SH', moment);

/** Runs on evenly, also when the phone's own clock is set. Take it before a request whose rows go on the board. */
export const quoteClock = () => performance.now();

/**
 * The latest known quote of every instrument, for all screens. Live quotes and loaded rows meet here, so that a cell shows
 * the newest price whatever was sorted, loaded again or left in the meantime. What comes within a pause is written at once.
 */
export class QuoteBoard {
  private readonly newest = new Map<string, { quote: Quote; received: Received }>();
  /** What the cells show; a quote stays the same object until something in it changes. */
  private readonly shown = new Map<string, Quote>();
  /** When these quotes came. */
  private readonly shownTimes = new Map<string, number>();
  private readonly moves = new Map<string, { move: PriceMove }>();
  /** Instruments to write next, and whether a live quote was among their news. */
  private readonly due = new Map<string, boolean>();
  /** Whose live quotes have been shown since somebody came back to look: only their moves are news. */
  private readonly followed = new Set<string>();
  private readonly listeners = new Map<string, Set<() => void>>();
  private readonly writeListeners = new Set<() => void>();
  private readonly watchers = new Set<{ pauseMs: number }>();
  private stopFollowingConnection: Remover = () => {};
  private lastFrame: readonly QuoteUpdate[] | undefined;
  private lastWrite = Number.NEGATIVE_INFINITY;
  private timer: ReturnType<typeof setTimeout> | undefined;

  quoteOf = (instrumentId: string): Quote | undefined => this.shown.get(instrumentId);

  /** When that quote came, on the clock of `quoteClock`. */
  timeOf = (instrumentId: string): number => this.shownTimes.get(instrumentId) ?? LONG_AGO;

  /** Which way the price moved within the last second. */
  moveOf = (instrumentId: string): PriceMove | undefined => this.moves.get(instrumentId)?.move;

  /** Tells when the quote of one instrument or its move has changed. */
  subscribe(instrumentId: string, listener: () => void): Remover {
    const listeners = this.listeners.get(instrumentId) ?? new Set();
    this.listeners.set(instrumentId, listeners.add(listener));
    return () => {
      listeners.delete(listener);
      if (listeners.size === 0 && this.listeners.get(instrumentId) === listeners) this.listeners.delete(instrumentId);
    };
  }

  /** Tells after every write, for what depends on many instruments. */
  subscribeToWrites = (listener: () => void): Remover => {
    this.writeListeners.add(listener);
    return () => void this.writeListeners.delete(listener);
  };

  /**
   * Keeps instruments up to date, written at most once per pause; with several watchers the shortest pause counts. `onGap`
   * hears whenever quotes may have been missed.
   */
  watch(instrumentIds: readonly string[], pauseMs: number, onGap?: () => void): Remover {
    const watcher = { pauseMs };
    this.watchers.add(watcher);
    if (this.watchers.size === 1) this.followConnection();
    this.startAnew();
    const unsubscribe = webSocketManager.subscribe('quotes', { instrumentIds }, (frame) => this.receive(frame), onGap);
    return () => {
      if (!this.watchers.delete(watcher)) return;
      unsubscribe();
      if (this.watchers.size > 0) return;
      this.stopFollowingConnection();
      clearTimeout(this.timer);
      this.timer = undefined;
    };
  }

  /** Takes the quotes of loaded rows. `sentAt` is the `quoteClock` at which they were asked for. */
  putLoaded(rows: readonly Instrument[], sentAt: number): void {
    const moment = sentAt === LONG_AGO ? undefined : chinaNow();
    for (const { instrumentId, quote } of rows) {
      const received = { at: sentAt, day: moment && tradingDay(instrumentId, moment) };
      if (quote) this.put(instrumentId, quote, received, false);
    }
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
   * Somebody has just come to look, or has missed quotes: what comes next is shown at once, and is no move that they have
   * seen.
   */
  private startAnew(): void {
    this.followed.clear();
    this.endMoves([...this.moves]);
    this.write();
    this.lastWrite = Number.NEGATIVE_INFINITY;
  }

  private receive(frame: readonly QuoteUpdate[]): void {
    if (frame === this.lastFrame) return; // every watcher hands on the same frame
    this.lastFrame = frame;
    const now = quoteClock();
    const moment = chinaNow();
    for (const { instrumentId, quote } of frame) {
      this.put(instrumentId, quote, { at: now, day: tradingDay(instrumentId, moment) }, true);
    }
    if (this.timer !== undefined || this.due.size === 0) return;
    const pause = Math.min(...[...this.watchers].map(({ pauseMs }) => pauseMs));
    const wait = this.lastWrite + pause - now;
    if (wait <= 0) this.write();
    else this.timer = setTimeout(() => this.write(), wait);
  }

  private put(instrumentId: string, quote: Quote, received: Received, isLive: boolean): void {
    const known = this.newest.get(instrumentId);
    // Before the market opens a quote may have no price yet, and yesterday's must not pass for today's.
    const isSameDay = known?.received.day === received.day;
    if (!known || received.at >= known.received.at) {
      this.newest.set(instrumentId, { quote: mergeQuotes(isSameDay ? known?.quote : undefined, quote), received });
    } else if (isSameDay) {
      this.newest.set(instrumentId, {
        quote: mergeQuotes(mergeQuotes(undefined, quote), known.quote),
        received: known.received,
      });
    }
    this.due.set(instrumentId, isLive || this.due.get(instrumentId) === true);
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
        changed.push(instrumentId); // the same price, but now it is known to be the present one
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

  /** A price that has moved again since keeps its newer mark. */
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

function isSame(before: Quote | undefined, quote: Quote): boolean {
  const fields = Object.keys(quote) as (keyof Quote)[];
  if (!before || Object.keys(before).length !== fields.length) return false;
  return fields.every((field) => before[field] === quote[field]);
}

function moveBetween(before: number | undefined, latest: number | undefined): PriceMove | undefined {
  if (before === undefined || latest === undefined || before === latest) return undefined;
  return latest > before ? 'up' : 'down';
}

export const quoteBoard = new QuoteBoard();
