/*
 * Serves instruments, quotes, board lists and watchlists, and pushes quotes to subscribers while
 * the simulation runs. Routes find listings and turn them into rows through `instrument`, which
 * adds the current quote from the shared market state. Pushed quotes come from three places: the
 * regular tick, the optional faster stream and the route that sets a price. Each of them changes
 * the market first and then builds its frame with `currentQuotes`, so a frame carries the new
 * prices. `start` must run before anything is pushed on a timer.
 */
import type { Instrument } from '@/utils/instrument';
import { areaState, type Context } from '../context';
import type { User } from '../directory';
import { contentPage } from '../page';
import { MANAGER, MANAGER_V1 } from '../paths';
import { refuse } from '../refusal';
import { type Area, get, post } from '../route';
import {
  type Board,
  findListing,
  isIndex,
  isStill,
  LISTINGS,
  type Listing,
  listingOf,
  tickSizes,
} from '../simulation/instruments';
import { marketOf } from '../simulation/state';

const BASE = `${MANAGER_V1}/baseInfo`;
const WATCHLIST = `${MANAGER_V1}/selected-instrument`;
const TICK_MS = 1000;
const STREAM_MS = 20;
const FIRST_WATCHLIST = [
  '000001.SH',
  '609001.SH',
  '008003.SZ',
  'HSI.HK',
  '39002.HK',
  '123401.SH',
  '609013.SH',
  '159901.SZ',
  'AURQ.US',
];

/** Each user's watchlist, in its order. */
const watchlists = areaState(() => new Map<string, string[]>([['U1', FIRST_WATCHLIST]]));
/**
 * Treat the result as read-only. For a user without an entry it is a new array that the map does
 * not hold, and for U1 it starts as the shared constant.
 */
const watchlistOf = (context: Context, user: User) => watchlists(context).get(user.id) ?? [];

function instrument(context: Context, listing: Listing, includeQuote = true): Instrument {
  // A listing marked 'noQuote' gets no quote even if the client asks for one. Callers may pass
  // undefined for `includeQuote`, which then counts as true.
  const withQuote = includeQuote && listing.trouble !== 'noQuote';
  // The record is copied in both cases, so fields added to the result do not end up in the shared
  // listing.
  return withQuote ? { ...listing.record, quote: marketOf(context).quote(listing) } : { ...listing.record };
}

interface ListQuery {
  page?: number;
  pageSize?: number;
  options?: { includeQuote?: boolean };
}
interface BoardQuery extends ListQuery {
  options?: { includeQuote?: boolean; businessUnit?: string; changeSortRule?: boolean; priceSortRule?: boolean };
}

const BOARDS: Record<string, Board[]> = { SH: ['SH', 'SZ'], HK: ['MAIN_BOARD', 'INNOVATION_BOARD'] };
/**
 * An unknown unit has no boards, so the result is empty. Indexes are left out even if their board
 * matches.
 */
const boardOf = (unit: string) => LISTINGS.filter((one) => BOARDS[unit]?.includes(one.board) && !isIndex(one));

/** Each list of a board has the first `pageSize` rows; the app loads more by requesting longer lists. */
function groupedBoard(context: Context, { pageSize, options = {} }: BoardQuery) {
  const { businessUnit = 'SH', changeSortRule, priceSortRule } = options;
  // The presence of `priceSortRule` selects sorting by price, even when it is false; the value
  // only sets the direction.
  const byPrice = priceSortRule !== undefined;
  // True sorts upwards and false or a missing rule downwards. Without any rule the rows therefore
  // run from the highest percentage change to the lowest.
  const direction = (byPrice ? priceSortRule : changeSortRule) ? 1 : -1;
  const value = ({ quote }: Instrument) => (byPrice ? quote?.latestPrice : quote?.priceChangePercentage) ?? 0;
  // A row without a quote passes this test, since undefined is neither 2 nor 3. It is sorted among
  // the traded rows with the value 0.
  const isTraded = ({ quote }: Instrument) => quote?.tradingStatus !== 2 && quote?.tradingStatus !== 3;

  // Rows that are not traded go to the end in both directions: for a traded `one` and an untraded
  // `other` the first difference is 0 - 1 = -1, and the values are not compared. Only rows of the
  // same state are ordered by value.
  const rows = boardOf(businessUnit)
    .map((listing) => ({ board: listing.board, row: instrument(context, listing) }))
    .toSorted(
      ({ row: one }, { row: other }) =>
        Number(isTraded(other)) - Number(isTraded(one)) || (value(one) - value(other)) * direction,
    );
  const groups: Record<string, Instrument[]> = {
    ALL_MARKET_QUOTE: rows.map(({ row }) => row).slice(0, pageSize),
  };
  for (const board of BOARDS[businessUnit] ?? []) {
    // Filtered from the full sorted rows, not from the cut list above. Otherwise a board whose
    // rows rank low overall would come out short or empty.
    const ofBoard = rows.filter((one) => one.board === board).map(({ row }) => row);
    groups[board] = ofBoard.slice(0, pageSize);
  }
  // The counts describe the whole unit, while `content`, spread over afterwards, is replaced by
  // one element with the groups.
  return { ...contentPage(rows, { pageSize }), content: [{ groups }] };
}

export const market: Area = {
  routes: [
    post('capital', `${BASE}/listInstrument`, () =>
      Object.fromEntries(LISTINGS.map(({ record }) => [record.instrumentId, record.instrumentName])),
    ),
    post<ListQuery & { keywordLike?: string }>(
      'capital',
      `${BASE}/listInstrumentSimpleInfoPaged`,
      ({ context, body }) => {
        const keyword = (body.keywordLike ?? '').trim().toUpperCase();
        const found = LISTINGS.filter(({ record }) =>
          [record.instrumentId, record.instrumentName].some((text) => text.includes(keyword)),
        );
        // Paging comes before `instrument`, so quotes are built just for the rows of the requested
        // page.
        const { content, ...counts } = contentPage(found, body);
        return { ...counts, content: content.map((one) => instrument(context, one, body.options?.includeQuote)) };
      },
    ),
    post<ListQuery>('capital', `${BASE}/getCustomerInstrumentSimpleInfo`, ({ context, user, body }) => ({
      content: watchlistOf(context, user).map((id) => instrument(context, listingOf(id), body.options?.includeQuote)),
    })),
    post<ListQuery & { instrumentIds?: string[] }>(
      'capital',
      `${BASE}/listMarketQuoteListPaged`,
      ({ context, body }) => {
        // Ids that match no listing are skipped without an error; the others keep the order of the
        // request.
        const wanted = (body.instrumentIds ?? []).flatMap((id) => findListing(id) ?? []);
        return contentPage(
          wanted.map((listing) => instrument(context, listing)),
          body,
        );
      },
    ),
    post<BoardQuery>('capital', `${BASE}/listMarketQuotesByPaged`, ({ context, body }) => groupedBoard(context, body)),
    post('capital', `${BASE}/importDefaultIndex`, ({ context }) =>
      Object.fromEntries(
        LISTINGS.filter(isIndex).map((listing) => [listing.record.instrumentId, instrument(context, listing)]),
      ),
    ),
    get('capital', `${MANAGER}/priceChangeScoreStats`, ({ context, query }) => {
      // Any market other than 'HK' is counted as 'SH'.
      const changes = boardOf(query.market === 'HK' ? 'HK' : 'SH').map(
        (listing) => marketOf(context).quote(listing).priceChange,
      );
      return {
        gt0: changes.filter((change) => change > 0).length,
        lt0: changes.filter((change) => change < 0).length,
        eq0: changes.filter((change) => change === 0).length,
      };
    }),

    get('capital', `${WATCHLIST}/detail`, ({ context, user, query }) => {
      const listing = listingOf(String(query.instrumentId));
      return {
        ...instrument(context, listing),
        isSelected: watchlistOf(context, user).includes(listing.record.instrumentId),
      };
    }),
    get('capital', `${WATCHLIST}/tick-sizes`, ({ query }) =>
      tickSizes(String(query.exchange), String(query.instrumentType), Number(query.instrumentTickSize) || undefined),
    ),
    post('capital', `${WATCHLIST}/list`, ({ context, user }) =>
      watchlistOf(context, user).map((instrumentId) => ({ instrumentId })),
    ),
    post<{ instrumentId: string }>('capital', `${WATCHLIST}/save`, ({ context, user, body }) => {
      const { instrumentId } = listingOf(body.instrumentId).record;
      const known = watchlistOf(context, user);
      // New entries go to the front, and saving a known one leaves the order alone: B saved to [A]
      // gives [B, A], and saving A again changes nothing. A new array is stored, which keeps the
      // constant first watchlist intact.
      if (!known.includes(instrumentId)) watchlists(context).set(user.id, [instrumentId, ...known]);
    }),
    post<{ instrumentId: string }>('capital', `${WATCHLIST}/delete`, ({ context, user, body }) => {
      const others = watchlistOf(context, user).filter((id) => id !== body.instrumentId);
      watchlists(context).set(user.id, others);
    }),

    post<{ instrumentId: string; price: number }>('public', '/__dev/price', ({ context, body }) => {
      // Written as a negated comparison so that NaN or a missing price is refused too; `price <=
      // 0` would let them through. `setPrice` runs only for a valid price.
      if (!(body.price > 0) || !marketOf(context).setPrice(body.instrumentId, body.price)) {
        refuse(400, 'Wanted: the id of a traded instrument, and a price above 0.');
      }
      // Sent at once, so subscribers need not wait for the next tick to see the new price.
      context.channels.sendQuotes(currentQuotes(context, [body.instrumentId]));
      return { latestPrice: marketOf(context).latestPrice(listingOf(body.instrumentId)) };
    }),
  ],

  start(context) {
    // Gives the channels a way to fetch quotes by id without knowing the market themselves.
    context.channels.currentQuotes = (ids) => currentQuotes(context, ids);
    context.clock.every(TICK_MS, () => {
      // The market moves even if nobody is subscribed; the subscriptions only decide what is sent.
      const moved = marketOf(context).tick();
      const watched = new Set(context.channels.subscribedInstruments());
      const wanted = moved.filter((id) => watched.has(id));
      // Without this test, ticks that moved no watched instrument would send empty frames.
      if (wanted.length > 0) context.channels.sendQuotes(currentQuotes(context, wanted));
    });
    streamQuotes(context);
  },
};

/** The extra quotes of `quotesPerSecond`, in small frames that go through the instruments in turn. */
function streamQuotes(context: Context) {
  let before = Date.now();
  // Quotes owed but not yet sent, fractions included. At 30 per second a run of 20 ms adds 0.6:
  // the first sends nothing, the second reaches 1.2, sends one and keeps 0.2.
  let due = 0;
  // Kept across runs, so a frame goes on where the last one stopped and instruments late in the
  // list get their turn.
  let turn = 0;
  context.clock.every(STREAM_MS, () => {
    const now = Date.now();
    // Leaves out instruments that stand still or have no quote, as well as ids without a listing.
    const isTraded = (id: string) => {
      const listing = findListing(id);
      return listing && !isStill(listing) && listing.trouble !== 'noQuote';
    };
    const ids = context.settings.quotesPerSecond > 0 ? context.channels.subscribedInstruments().filter(isTraded) : [];
    // Uses the time that really passed, so a late timer is made up for. With nothing to send the
    // debt is reset; otherwise it would grow and burst out at the next subscription.
    due = ids.length > 0 ? due + (context.settings.quotesPerSecond * (now - before)) / 1000 : 0;
    // Updated on idle runs too, so that idle time is not counted later.
    before = now;
    while (due >= 1) {
      // A frame takes each place in `ids` at most once. With 5 quotes due and 3 instruments, the
      // loop sends frames of 3 and 2.
      const count = Math.min(Math.floor(due), ids.length);
      const next = Array.from({ length: count }, () => ids[turn++ % ids.length] ?? '');
      // Trades come first, since the quotes for the frame are read from the market just after.
      for (const id of next) marketOf(context).trade(listingOf(id));
      context.channels.sendQuotes(currentQuotes(context, next));
      due -= count;
    }
  });
}

/**
 * The result can be shorter than the list of ids: unknown ids and listings marked 'noQuote' drop
 * out.
 */
const currentQuotes = (context: Context, instrumentIds: string[]) =>
  instrumentIds
    .flatMap((id) => findListing(id) ?? [])
    .filter(({ trouble }) => trouble !== 'noQuote')
    .map((listing) => marketOf(context).quote(listing));
