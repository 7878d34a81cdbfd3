/** @jest-environment node */
import { Clock } from '../clock';
import { chart, fiveDays } from './charts';
import { findListing, LISTINGS, type Listing } from './instruments';
import { Market } from './market';
import { type Trades, tickOf } from './priceDay';

/**
 * The explicit offset makes the tests independent of the time zone of the machine that runs them.
 */
const at = (time: string) => Date.parse(`${time}+08:00`);
const wednesday = '2026-03-18';

/**
 * Each call has its own clock and market, always with seed 1, so two of them at the same time
 * start with identical prices.
 */
function marketAt(time: string, alwaysOpen = false) {
  const clock = new Clock();
  clock.set(at(time));
  return { clock, market: new Market(1, clock, { alwaysOpen }) };
}
/**
 * The cast hides a mistyped id, which would then fail only inside the market.
 */
const listed = (id: string) => findListing(id) as Listing;
const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);
const request = { limit: 500, adjustment: 0 };

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

describe('quotes and charts agree', () => {
  // One case for each way of rounding prices or counting quantities: a mainland share, a Hong Kong
  // share, a bond with a fine tick, and an index.
  it.each(['609001.SH', '39002.HK', '123401.SH', '000001.SH'])('for %s while it trades', (id) => {
    const { clock, market } = marketAt(`${wednesday}T10:20:30`);
    // Creates the instrument's day now, with bars up to the present minute, so that the trades
    // below join a day already running.
    market.quote(listed(id));
    // The clock goes from 10:20:30 to 10:22:40, which covers two ends of minutes and leaves the
    // last bar unfinished.
    for (let second = 0; second < 130; second++) {
      clock.set(clock.now() + 1000);
      market.tick();
    }
    const quote = market.quote(listed(id));
    const minutes = chart(1, market, listed(id), { ...request, interval: 'I1' });
    const days = chart(1, market, listed(id), { ...request, interval: 'D' });
    const today = days.at(-1);

    // The 53 minutes from 9:30 to 10:23 and the auction's bar make 54.
    expect(minutes).toHaveLength(54); // the auction, and 10:20:30 + 130 s, whose minute ends at 10:23
    expect(minutes.at(-1)).toMatchObject({ openTime: at(`${wednesday}T10:23:00`), close: quote.latestPrice });
    expect(sum(minutes.map(({ value }) => value))).toBeCloseTo(quote.tradeVolume, 1);
    // Volume in the minute chart is a hundredth of the quote's quantity, while in the day chart,
    // checked next, it equals it.
    expect(sum(minutes.map(({ volume }) => volume))).toBeCloseTo(quote.tradedQuantities / 100, 3);
    expect(today).toMatchObject({
      open: quote.openingPrice,
      high: quote.highPrice,
      low: quote.lowPrice,
      close: quote.latestPrice,
      volume: quote.tradedQuantities,
    });
    // Generated history must end exactly where today starts; both take that price from the
    // listing.
    expect(days.at(-2)?.close).toBe(quote.yesterdayClosePrice);
    // The quote subtracts integers before dividing, whereas here two fractions are subtracted, so
    // the last binary digits may differ.
    expect(quote.priceChange).toBeCloseTo(quote.latestPrice - quote.yesterdayClosePrice, 6);
  });

  it('keeps the recorded minutes of a day when the next one begins', () => {
    const { clock, market } = marketAt('2026-03-20T14:59:00'); // a Friday
    // This moves the running minute's target as well, so completing the day later doesn't pull the
    // close away from 24.5.
    market.setPrice('609001.SH', 24.5);
    const lastClose = market.quote(listed('609001.SH')).latestPrice;
    expect(lastClose).toBe(24.5);
    // Monday counts as the day after Friday, so the market closes Friday's bars and keeps them
    // instead of starting afresh.
    clock.set(at('2026-03-23T09:31:00'));
    expect(market.quote(listed('609001.SH')).yesterdayClosePrice).toBe(lastClose);
    const [, friday] = fiveDays(1, market, listed('609001.SH'));
    expect(friday?.at(-1)).toMatchObject({ openTime: at('2026-03-20T15:00:00') });
    expect(friday).toHaveLength(241);
  });
});

it('ends each minute at the same price with live trades as without, and never moves far within one', () => {
  // Shanghai closes during these ten minutes, Hong Kong trades, and it is night in New York.
  const [live, quiet] = [marketAt(`${wednesday}T14:55:00`, true), marketAt(`${wednesday}T14:55:00`, true)];
  const listings = ['000001.SH', '609001.SH', '39002.HK', '88906.HK', 'AURQ.US'].map(listed);
  // Without this the quiet market would have no state on the 18th, and the jump to the next day
  // would leave it no lived day to compare.
  for (const listing of listings) quiet.market.quote(listing);
  for (let second = 0; second < 600; second++) {
    live.clock.set(live.clock.now() + 1000);
    live.market.tick();
  }
  for (const { clock } of [live, quiet]) clock.set(at('2026-03-19T09:31:00'));
  for (const listing of listings) {
    const [minutes = [], expected] = [live, quiet].map(({ market }) => market.pastDays(listing).lived[0]?.minutes);
    // A day is closed without bringing its last minute to the target price, so only the minutes
    // before it must match.
    const closes = (bars: Trades[] = []) => bars.slice(0, -1).map(({ close }) => close); // the day ends with a trade
    expect(closes(minutes)).toEqual(closes(expected));
    // Four ticks are allowed for because one can be a large step: for 88906 at 0.123 a tick of
    // 0.001 is about 0.8% of the price, far above the bound of 0.15%.
    const reach = ({ high, low, close }: Trades) => (high - low - 4 * tickOf(listing, high)) / close;
    expect(Math.max(...minutes.map(reach))).toBeLessThan(0.0015);
  }
});

it('keeps a price that a test sets until the minute ends, and goes on from there', () => {
  const { clock, market } = marketAt(`${wednesday}T10:20:00`);
  const share = listed('609001.SH');
  market.setPrice('609001.SH', 25.5);
  expect(market.latestPrice(share)).toBe(25.5);
  for (let second = 0; second < 180; second++) {
    market.tick();
    // Two new minutes can each shift the target by about 0.025, and a trade lands at most 1.5
    // ticks, or 0.015, from it. With rounding that stays near 0.07.
    expect(Math.abs(market.latestPrice(share) - 25.5)).toBeLessThan(0.1);
    clock.set(clock.now() + 1000);
  }
  // Three minutes later the fourth bar from the end is the one in which the price was set. Its
  // close is in thousandths, and has returned to the target after the scattered trades.
  expect(market.today(share).minutes.at(-4)?.close).toBe(25_500);

  // Far above the limit: 23.68 × 1.1 = 26.048, which rounds to the tick at 26.05, and the price is
  // held there.
  market.setPrice('609001.SH', 99);
  const { latestPrice, highLimited } = market.quote(share);
  expect(latestPrice).toBe(highLimited);
  clock.set(clock.now() + 30 * 60_000);
  // The limit rules out a rise, so this shows that the price is not stuck there.
  expect(market.latestPrice(share)).toBeLessThan(latestPrice);
});

it('merges past days into longer periods without gaps, and returns pages without overlap', () => {
  const { market } = marketAt(`${wednesday}T16:30:00`);
  const share = listed('609001.SH');
  const hours = chart(1, market, share, { ...request, interval: '60', limit: 5 });
  // Adding eight hours lets `toISOString` print Shanghai time in UTC form; the slice keeps hours
  // and minutes.
  expect(hours.map(({ openTime }) => new Date(openTime + 8 * 3600_000).toISOString().slice(11, 16))).toEqual([
    '09:30',
    '10:30',
    '13:00',
    '14:00',
    '15:00',
  ]);
  const days = chart(1, market, share, { ...request, interval: 'D', limit: 3 });
  // The five bars cover one whole day, so their turnover is that of the latest of the three days.
  expect(sum(hours.map(({ value }) => value))).toBeCloseTo(days[2]?.value ?? 0, 1);

  const older = chart(1, market, share, { ...request, interval: 'D', limit: 3, endTime: days[0]?.openTime });
  expect(older).toHaveLength(3);
  // `endTime` is exclusive; otherwise the first day of one page would be repeated as the last of
  // the next.
  expect(older[2]?.openTime).toBeLessThan(days[0]?.openTime ?? 0);
  expect(chart(1, market, share, { ...request, interval: 'Y', endTime: at('1990-01-01T00:00:00') })).toEqual([]);
});

it('returns unadjusted and adjusted prices for a share with a split or dividend', () => {
  const { market } = marketAt(`${wednesday}T16:30:00`);
  // The modes are 0 for unadjusted, 1 for forward and 2 for back.
  const closes = [0, 1, 2].map((adjustment) => {
    const days = chart(1, market, listed('609001.SH'), { interval: 'D', limit: 100, adjustment });
    return { old: days[0]?.close ?? 0, present: days.at(-1)?.close ?? 0 };
  });
  const [paid, forward, back] = closes as [(typeof closes)[0], (typeof closes)[0], (typeof closes)[0]];
  expect(forward.present).toBe(paid.present);
  // Forward adjustment scales old prices and keeps the present one; back adjustment does the
  // reverse. With the ratio 0.8, an old 10.00 becomes 8.00 forward, and a present 24.00 becomes
  // 30.00 back.
  expect(forward.old).toBeCloseTo(paid.old * 0.8, 2);
  expect(back.old).toBe(paid.old);
  expect(back.present).toBeCloseTo(paid.present / 0.8, 2);
});

it.each([
  ['2026-03-18T10:00:00', 1, true],
  ['2026-03-18T12:00:00', 1, false], // the lunch break
  ['2026-03-18T15:00:00', 4, false],
  ['2026-03-18T08:00:00', 5, false],
  ['2026-03-21T10:00:00', 4, false], // a Saturday
])('at %s a Shanghai share has status %i, and prices move: %s', (time, status, moves) => {
  const { market } = marketAt(time);
  expect(market.quote(listed('609001.SH')).tradingStatus).toBe(status);
  // Checked apart from the status, since during the lunch break the status is still 1 although
  // prices stand still.
  expect(market.moment(listed('609001.SH')).open).toBe(moves);
});

it('generates the same prices for the same seed and time, and trades at night with the setting `alwaysOpen`', () => {
  const run = () => {
    const { clock, market } = marketAt(`${wednesday}T22:00:00`, true);
    const moved = new Set<string>();
    for (let second = 0; second < 30; second++) {
      clock.set(clock.now() + 1000);
      for (const id of market.tick()) moved.add(id);
    }
    // Takes in halted and delisted instruments too, whose quotes must be just as repeatable.
    return { moved: moved.size, quotes: LISTINGS.map((one) => market.quote(one)) };
  };
  const first = run();
  expect(run()).toEqual(first);
  // Of the 70 listings 68 can move, and each tick picks 23 of them, so thirty ticks reach nearly
  // all.
  expect(first.moved).toBeGreaterThan(50);
  // A short line is padded with yesterday's close to 30 points, which also serves instruments that
  // don't trade.
  expect(first.quotes.every(({ lines }) => lines.length >= 30)).toBe(true);
});
