/*
 * Drives the chart store from outside: tests open instruments, answer the requests caught by a
 * fake transport, put quotes on the board and then read the tabs. The clock is faked and moves
 * only when a test sets or advances it, and a test waits for `settled()` before it looks for the
 * next request. The store and the quote board outlive a test, so each one starts with a closed
 * store and new instrument ids. Several expectations count requests, since loading again without
 * need is a failure too.
 */
import type { ChartBar, ChartTab } from '@/config/charts';
import { setFailureNotifier } from '@/services/http/failures';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { quoteBoard, quoteClock } from '@/stores/market/quoteBoard';
import { fromChinaTime, toChinaTime } from '@/utils/chinaTime';
import type { Quote } from '@/utils/instrument';
import { useChartStore } from '.';
import type { ChartInstrument } from './types';

const FRIDAY = '2025-03-14';
const at = (time: string, date = FRIDAY) => fromChinaTime({ date, time });
const bar = (openTime: number, close = 10): ChartBar => ({
  openTime,
  open: close,
  high: close,
  low: close,
  close,
  volume: 1,
  value: 100,
});
const lines = (...bodies: ChartBar[]) => ({ lines: [{ bodies }] });
/**
 * The amounts are the day's totals. After one minute bar with volume 1 and value 100 they leave
 * 400 / 100 - 1 = 3 and 500 - 100 = 400 for the running minute.
 */
const quote = (quoteTimestamp: string, latestPrice = 11): Quote => ({
  quoteTimestamp,
  latestPrice,
  openingPrice: 10,
  highPrice: 12,
  lowPrice: 9,
  yesterdayClosePrice: 10,
  tradeVolume: 500,
  tradedQuantities: 400,
});

let tests = 0;
let A: ChartInstrument;
let B: ChartInstrument;

let requests: SentRequest[];
const receive = (news: Quote) =>
  quoteBoard.putLoaded([{ instrumentId: store().instrument?.instrumentId ?? '', quote: news }], quoteClock());
/**
 * Reads the state anew on each call; a snapshot kept across an await would not show later updates.
 */
const store = () => useChartStore.getState();
const closes = (tab: ChartTab) => store().items[tab].bars.map(({ close }) => close);
const shown = (tab: ChartTab) =>
  store().items[tab].bars.map(({ openTime, close }) => `${toChinaTime(openTime).time.slice(0, 5)} ${close}`);

interface Body {
  symbols: string;
  interval?: string;
  adjustedInfo?: number;
}
const bodyOf = (request: SentRequest): Body => JSON.parse(String(request.body));
const sent = (interval: string | undefined, adjustedInfo?: number) =>
  requests.filter((request) => {
    const body = bodyOf(request);
    // Without a code, requests of any adjustment match. The check is against undefined because 0
    // is a code too, that of unadjusted prices.
    return body.interval === interval && (adjustedInfo === undefined || body.adjustedInfo === adjustedInfo);
  });
/** The newest request for an interval; the request for five days has none. */
const request = (interval?: string, adjustedInfo?: number) => sent(interval, adjustedInfo).at(-1) as SentRequest;

/**
 * Lies in the same week, month and year as FRIDAY. One bar can therefore answer every candle
 * request, and today's prices merge into it everywhere but in the day tab, where they make a
 * second bar.
 */
const yesterday = bar(at('15:00:00', '2025-03-13'));
/** Answers all requests for a newly opened instrument, one after the other. */
async function answerOpening() {
  // The line and the five days are requested together; unless a tab is opened early, candles
  // follow after them. The order matters, because `request` finds only what has already been sent.
  await settled();
  await request('I1').answer(200, lines(bar(at('09:30:00'))));
  await request().answer(200, { i1: [bar(at('09:30:00'))], i2: [yesterday], i3: [], i4: [], i5: [] });
  for (const interval of ['D', 'W', 'M', 'Y']) await request(interval).answer(200, lines(yesterday));
}

beforeEach(async () => {
  // Half a minute after the opening, so a quote of this moment belongs to the bar stamped 09:31.
  jest.useFakeTimers({ now: at('09:30:30') });
  jest.spyOn(console, 'warn').mockImplementation();
  requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'token', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 1e6 });
  store().close();
  tests += 1; // the quote board is global and keeps the instruments of earlier tests
  A = { instrumentId: `A${tests}.SH`, securityExchange: 'SH', isIndex: false };
  B = { ...A, instrumentId: `B${tests}.SH` };
  // Has to be in place before an instrument is opened, because candles are requested with this
  // adjustment. A test that needs another one sets it before it calls `open`.
  useChartStore.setState({ chartConfig: { showMa: true, adjustment: 'normal' } });
});

it('loads all tabs, and updates the last bar of each from the quote', async () => {
  store().open(A);
  await answerOpening();
  receive(quote('09:30:31'));
  expect(shown('time')).toEqual(['09:30 10', '09:31 11']);
  expect(closes('fiveDay')).toEqual([10, 10, 11]);
  expect(closes('day')).toEqual([10, 11]);
  for (const tab of ['week', 'month', 'year'] as const) {
    // Yesterday's bar and the day's totals in one: volume 1 + 400, value 100 + 500, the open from
    // yesterday, and high, low and close from the quote.
    expect(store().items[tab].bars).toMatchObject([{ open: 10, high: 12, low: 9, close: 11, volume: 401, value: 600 }]);
  }
});

it('ignores the response for another instrument', async () => {
  store().open(A);
  await settled();
  // Kept unanswered until B is open. Their price of 99 would show up if a response were matched by
  // its tab alone.
  const ofA = [request('I1'), request()];
  store().open(B);
  await answerOpening();
  await ofA[0]?.answer(200, lines(bar(at('09:30:00'), 99)));
  await ofA[1]?.answer(200, { i1: [bar(at('09:30:00'), 99)] });
  expect(closes('time')).toEqual([10]);
  // Leaves a page of older days unanswered while B is closed and opened again; the days must still
  // load normally.
  store().loadOlder('day');
  await settled();
  store().close();
  store().open(B);
  await answerOpening();
  expect(closes('day')).toEqual([10]);
  // Only the line and the five days were requested for A: the switch also ends the background
  // loading that would have gone on to its candles.
  expect(requests.filter((one) => bodyOf(one).symbols === A.instrumentId)).toHaveLength(2);
});

it('continues loading in the background when the user opens a tab early', async () => {
  store().open(A);
  await settled();
  // The days are requested at once, although the line and the five days are still unanswered.
  store().setActiveKey('day');
  await settled();
  await request('D').answer(200, lines(yesterday));
  await answerOpening();
  expect(['day', 'week', 'month', 'year'].map((tab) => store().items[tab as ChartTab].status)).toEqual(
    Array(4).fill('loaded'),
  );
  // The background loading reaches the other candle tabs without requesting the days a second
  // time.
  expect(sent('D')).toHaveLength(1);
});

describe('failures', () => {
  it('show on a tab without bars, keep the bars of others, and can be retried', async () => {
    store().open(A);
    await settled();
    await request('I1').answer(500);
    await request().fail();
    expect(['time', 'fiveDay'].map((tab) => store().items[tab as ChartTab].status)).toEqual(['failed', 'failed']);
    // The candles are still requested after both minute requests have failed, so one broken
    // response doesn't stop the rest.
    await request('D').answer(200, lines(yesterday));

    jest.setSystemTime(at('20:00:00')); // a line that was never loaded is requested at any hour
    store().refresh();
    await settled();
    await request('I1').answer(200, lines(bar(at('15:00:00'))));
    expect(closes('time')).toEqual([10]);

    store().reload('fiveDay');
    await settled();
    expect(store().items.fiveDay.status).toBe('loading');
    await request().answer(200, { i1: [bar(at('15:00:00'))], i2: [yesterday] });
    expect(closes('fiveDay')).toEqual([10, 10]);

    store().refresh();
    await settled();
    // These two are the failed request and its retry. Once the line is there, a refresh in the
    // evening requests nothing more.
    expect(sent('I1')).toHaveLength(2);
  });

  it('show a toast only for loads that the user has started', async () => {
    const tell = jest.fn();
    setFailureNotifier(tell);
    store().open(A);
    await settled();
    // The `undefined` stands for the request for five days. Opening an instrument loads all of
    // these by itself, so even six failures stay silent.
    for (const interval of ['I1', undefined, 'D', 'W', 'M', 'Y']) await request(interval).answer(500);
    expect(tell).not.toHaveBeenCalled();
    store().reload('week');
    await settled();
    await request('W').answer(500);
    expect(tell).toHaveBeenCalledTimes(1);
  });

  it('of a refresh, or a response without bars, keep every line', async () => {
    store().open(A);
    await answerOpening();
    // The first answer has an empty list of bars, the second no content at all. Neither may
    // replace a line that is already shown.
    for (const answer of [lines(), null]) {
      store().refresh();
      await settled();
      await request('I1').answer(200, answer);
    }
    expect([closes('time'), closes('fiveDay')]).toEqual([[10], [10, 10]]);
  });
});

describe('1分 without the lines of five days', () => {
  beforeEach(async () => {
    store().open(A);
    await settled();
    // Only the line has failed so far. The request for five days is still open when the tab is
    // chosen, so each test can decide how it ends.
    await request('I1').fail();
    store().setActiveKey('1min');
    await settled();
  });

  it('loads candles of its own, which continue with the line of today', async () => {
    await request().fail();
    // The failure of the five days doesn't count for this tab while its own candles are on their
    // way.
    expect(store().items['1min'].status).toBe('loading');
    await request('1').answer(200, lines(yesterday, bar(at('09:30:00'))));
    receive(quote('09:30:31'));
    expect(shown('1min')).toEqual(['15:00 10', '09:30 10', '09:31 11']);

    jest.setSystemTime(at('09:31:30'));
    store().refresh();
    await settled();
    // The new line has a corrected first minute but not yet the running one. The bar of 09:31 from
    // the quote must survive, and yesterday's candle must stay in front. The five days remain
    // failed, since candles don't fill that tab.
    await request('I1').answer(200, lines(bar(at('09:30:00'), 12)));
    expect(shown('1min')).toEqual(['15:00 10', '09:30 12', '09:31 11']);
    expect([closes('time'), store().items.fiveDay.status]).toEqual([[12, 11], 'failed']);
  });

  it('keeps the five days when they arrive first', async () => {
    await request().answer(200, { i1: [bar(at('09:30:00'))], i2: [yesterday] });
    // This late response has one bar only; if it won, yesterday would disappear from both tabs.
    await request('1').answer(200, lines(bar(at('09:30:00'))));
    expect([closes('1min'), closes('fiveDay')]).toEqual([
      [10, 10],
      [10, 10],
    ]);
  });
});

describe('a quote that is outdated, or of another day', () => {
  // The line ends at 10:30. The first quote belongs to the bar of 10:01, which is older. The
  // second has no date: as yesterday's it is older as well, and as today's it is hours ahead of
  // the clock, beyond the tolerance of five minutes.
  it.each([
    ['10:00:05', '10:30:20', 'overtaken'],
    ['14:30:00', '10:30:20', 'of yesterday'],
  ])('%s at %s changes nothing: it is %s', async (quotedAt, now) => {
    store().open(A);
    await answerOpening();
    jest.setSystemTime(at(now));
    store().refresh();
    await settled();
    await request('I1').answer(200, lines(bar(at('09:30:00')), bar(at('10:30:00'))));
    receive(quote(quotedAt));
    expect([closes('time'), closes('day')]).toEqual([[10, 10], [10]]);
  });
});

it('updates once per half second, with the newest quote', async () => {
  store().open(A);
  await answerOpening();
  for (const price of [11, 12, 13]) receive(quote('09:30:31', price));
  // The first price is shown at once; 12 and 13 arrive within the same half second and have to
  // wait, and only the last of them is ever applied.
  expect(closes('time')).toEqual([10, 11]);
  await jest.advanceTimersByTimeAsync(500);
  expect(closes('time')).toEqual([10, 13]);

  // This quote of A may still be waiting when B is opened. The price of 14 must not reach B's
  // line.
  receive(quote('09:30:32', 14));
  store().open(B);
  await answerOpening();
  await jest.advanceTimersByTimeAsync(500);
  expect(closes('time')).toEqual([10]);
});

it('loads the closing price a minute after the close, once', async () => {
  store().open(A);
  await answerOpening();
  // At 15:00:30 it is too early for the closing price, at 15:01:05 it is requested, and later
  // refreshes find it loaded. With the request from opening that makes two.
  for (const time of ['15:00:30', '15:01:05', '15:01:15', '23:00:00']) {
    jest.setSystemTime(at(time));
    store().refresh();
    await settled();
    if (time === '15:01:05') await request('I1').answer(200, lines(bar(at('15:00:00'), 13)));
  }
  expect(sent('I1')).toHaveLength(2);
  expect(closes('time')).toEqual([13]);
});

it('notices on a candle tab that the market has opened', async () => {
  jest.setSystemTime(at('09:20:00'));
  store().open(A);
  await settled();
  // The latest line is yesterday's, so today doesn't count as a trading day yet and the quote of
  // 09:20 adds no day bar.
  await request('I1').answer(200, lines(yesterday));
  await request().answer(200, { i1: [yesterday] });
  for (const interval of ['D', 'W', 'M', 'Y']) await request(interval).answer(200, lines(yesterday));
  store().setActiveKey('day');
  receive(quote('09:20:00'));
  expect(closes('day')).toEqual([10]);

  jest.setSystemTime(at('09:30:05'));
  receive(quote('09:30:04'));
  // The quote of 09:30:04 alone changes nothing, as the known line is still yesterday's. The
  // refresh requests the line even though a candle tab is open, and its first minute of today lets
  // the waiting quote through.
  store().refresh();
  await settled();
  await request('I1').answer(200, lines(bar(at('09:30:00'))));
  expect(closes('day')).toEqual([10, 11]);
  expect(closes('fiveDay')).toEqual([10, 10, 11]); // yesterday's line is now the second

  await request().answer(200, { i1: [yesterday] }); // this one has no bars of the new day yet
  expect(closes('fiveDay')).toEqual([10, 10, 11]);
  for (const interval of ['D', 'W', 'M', 'Y']) await request(interval).answer(200, lines(yesterday));
  store().refresh();
  await settled();
  // Now that today's line is known, a refresh on a candle tab doesn't request it again.
  expect(sent('I1')).toHaveLength(2);

  store().setActiveKey('time');
  await settled();
  await request('I1').answer(200, lines(yesterday)); // and neither has this one
  expect(closes('fiveDay')).toEqual([10, 10, 11]);
});

it('gives a US session one day bar, also after midnight', async () => {
  jest.setSystemTime(at('23:59:59'));
  store().open({ ...A, securityExchange: 'NASDQ' });
  await settled();
  await request('I1').answer(200, lines(bar(at('21:30:00')), bar(at('23:59:00'))));
  await request().answer(200, { i1: [bar(at('23:59:00'))] });
  for (const interval of ['D', 'W', 'M', 'Y']) await request(interval).answer(200, lines(yesterday));
  // A second before midnight, this quote already belongs to the minute stamped 00:00 of the next
  // date.
  receive(quote('23:59:58'));
  jest.setSystemTime(at('00:00:01', '2025-03-15'));
  await jest.advanceTimersByTimeAsync(500);
  // Arrives after midnight with a time from before it. It must be placed on the evening just past,
  // where it updates the bar of 00:00 from 11 to 12 instead of being ignored as far ahead of the
  // clock.
  receive(quote('23:59:59', 12));
  await jest.advanceTimersByTimeAsync(500);
  receive(quote('00:00:01', 13));
  expect(store().items.day.bars.map(({ openTime, close }) => [toChinaTime(openTime).date, close])).toEqual([
    ['2025-03-13', 10],
    ['2025-03-14', 13],
  ]);
  expect(shown('time').slice(-2)).toEqual(['00:00 12', '00:01 13']);
});

// A quote of 15:33:11 makes the minute 15:34, which is trading minute 304 in Hong Kong. Rounded up
// to 305 it falls into the bar of 15:35. Two rounds with different prices show that this bar is
// replaced each time and not appended again.
it('grows no second bar in a minute tab of Hong Kong after 15:00', async () => {
  jest.setSystemTime(at('15:33:10'));
  store().open({ ...A, securityExchange: 'HK' });
  await settled();
  const minutes = [bar(at('15:31:00')), bar(at('15:33:00'))];
  await request('I1').answer(200, lines(...minutes));
  store().setActiveKey('5min');
  await settled();
  await request('5').answer(200, lines(bar(at('15:30:00')), bar(at('15:35:00'))));
  for (const price of [11, 12]) {
    receive(quote('15:33:11', price));
    store().refresh();
    await settled();
    await request('I1').answer(200, lines(...minutes));
  }
  expect(shown('5min')).toEqual(['15:30 10', '15:35 12']);
});

it('leaves no gap in a minute tab after a long time in the background', async () => {
  jest.setSystemTime(at('10:00:30'));
  store().open(A);
  await answerOpening();
  store().setActiveKey('5min');
  await settled();
  await request('5').answer(
    200,
    lines(bar(at('09:50:00')), bar(at('09:55:00')), bar(at('10:00:00')), bar(at('10:05:00'))),
  );
  jest.setSystemTime(at('10:20:30'));
  store().refresh();
  await settled();
  // Fifty minutes from 09:31 to 10:20. The last two of the four loaded bars may have been
  // incomplete, so everything after 09:55 is built from the line: 10:00 and 10:05 change to 11,
  // three bars are new, and the first two keep their 10.
  const minutes = Array.from({ length: 50 }, (_, minute) => bar(at('09:31:00') + minute * 60_000, 11));
  await request('I1').answer(200, lines(...minutes));
  expect(shown('5min')).toEqual(['09:50 10', '09:55 10', '10:00 11', '10:05 11', '10:10 11', '10:15 11', '10:20 11']);

  jest.setSystemTime(at('09:40:30', '2025-03-17'));
  store().refresh();
  await settled();
  await request('I1').answer(200, lines(bar(at('09:40:00', '2025-03-17'))));
  expect(sent('5')).toHaveLength(2); // only its own response has the afternoon between
});

describe('the price adjustment', () => {
  const choose = async (adjustment: 'qfq' | 'normal') => {
    // The promise is wrapped in an object because an async function that returned it directly
    // would wait for it, and it is only fulfilled after the test has answered the requests.
    const outcome = store().setAdjustment(adjustment);
    await settled();
    return { outcome };
  };

  it("is that of the loaded bars, not of the setting, and can't be changed twice at once", async () => {
    store().open(A);
    await answerOpening();
    store().loadOlder('day');
    await settled();
    // Taken now, while the newest request for days is the older page with unadjusted prices. It is
    // answered only after the change.
    const older = request('D', 0);

    const first = await choose('qfq');
    expect(await (await choose('normal')).outcome).toBe('busy');
    receive(quote('09:30:31'));
    expect(store().items.day.adjustment).toBe('normal');

    for (const interval of ['D', 'W', 'M', 'Y']) {
      // Stays true until the last of the four tabs has its answer, not just the one on screen.
      expect(store().adjustmentLoading).toBe(true);
      await request(interval, 1).answer(200, lines({ ...yesterday, close: 5 }));
    }
    expect(store().adjustmentLoading).toBe(false);
    expect(await first.outcome).toBe('changed');
    // Holds unadjusted prices, while the tab has adjusted ones by now, so the 99 is dropped. The
    // live 11 needs no factor with this adjustment.
    await older.answer(200, lines(bar(at('15:00:00', '2025-03-12'), 99)));
    expect(closes('day')).toEqual([5, 11]);
    expect(store().items.day.adjustment).toBe('qfq');
  });

  it('is applied later to a tab that could not be loaded at once', async () => {
    store().open(A);
    await answerOpening();
    store().setActiveKey('week');
    await choose('qfq');
    await request('D', 1).answer(200, lines(yesterday));
    // Only the days decide whether the change succeeds. The week keeps its old bars together with
    // their old adjustment until a refresh loads it again.
    await request('W', 1).answer(500);
    for (const interval of ['M', 'Y']) await request(interval, 1).answer(200, lines(yesterday));
    expect(store().items.week.adjustment).toBe('normal');
    store().refresh();
    await settled();
    await request('W', 1).answer(200, lines({ ...yesterday, close: 5 }));
    expect([store().items.week.adjustment, closes('week')]).toEqual(['qfq', [5]]);
    store().refresh();
    await settled();
    // The failed request and the retry: once the week has the chosen adjustment, refreshes leave
    // it alone.
    expect(sent('W', 1)).toHaveLength(2);
  });

  it('is reverted when loading the days fails', async () => {
    store().open(A);
    await answerOpening();
    const { outcome } = await choose('qfq');
    await request('D', 1).answer(500);
    expect(await outcome).toBe('failed');
    expect(store()).toMatchObject({ chartConfig: { adjustment: 'normal' }, adjustmentLoading: false });
    expect(closes('day')).toEqual([10]);
    // Would be refused as busy, without setting the flag, if the failure had left the first change
    // pending.
    await choose('qfq');
    expect(store().adjustmentLoading).toBe(true);
  });
});

// The factor is yesterday's back-adjusted close over its real one, 15 / 10 = 1.5, so the live 11
// becomes 16.5. After midnight the session still has Friday's date: Thursday remains yesterday,
// and the new bar replaces Friday's 16 instead of following it.
it.each([
  ['by day', 'SH', at('09:30:00'), [yesterday.openTime]],
  ['after midnight in a US night', 'NASDQ', at('00:30:00', '2025-03-15'), [yesterday.openTime, at('15:00:00')]],
])('multiplies live prices next to back-adjusted ones, %s', async (_when, securityExchange, now, days) => {
  jest.setSystemTime(now + 30_000);
  useChartStore.setState({ chartConfig: { showMa: true, adjustment: 'hfq' } });
  store().open({ ...A, securityExchange });
  await settled();
  await request('I1').answer(200, lines(bar(now)));
  // One second ahead of the faked clock, which is within the tolerance.
  receive(quote(toChinaTime(now + 31_000).time));
  await request().answer(200, {});
  await request('D').answer(200, lines(...days.map((time, index) => bar(time, 15 + index))));
  expect(closes('day')).toEqual([15, 16.5]);
  // The time line shows real prices, so the factor isn't applied to it.
  expect(closes('time')).toEqual([10, 11]);
});

it('adds older bars before the first one', async () => {
  store().open(A);
  await answerOpening();
  // The second call comes while the first page is still loading and sends nothing: the two
  // requests counted below are the opening's and one page.
  store().loadOlder('week');
  store().loadOlder('week');
  await settled();
  expect(sent('W')).toHaveLength(2);
  // The page overlaps the loaded bars. Its second bar has the time of the first one held, so the
  // 99 is left out.
  await request('W').answer(200, lines(bar(at('15:00:00', '2025-03-07'), 8), bar(yesterday.openTime, 99)));
  expect(closes('week')).toEqual([8, 10]);
});
