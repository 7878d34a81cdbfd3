/*
 * Checks when `createReloads` starts a load, how long it pauses, and what it tells the page
 * meanwhile. `open` supplies a load that stays pending until the test answers it, so a test can
 * send news while one is running. The clock, the app state, the connection status and the random
 * factor are all faked, which makes the pauses exact. `show` starts the loading and returns the
 * function that ends it; the tests call that at their end, since `news` and `outdated` are shared
 * between them.
 */
import { fakeAppState } from '@/platform/fakeAppState';
import type { QuietRequest } from '@/services/http/types';
import type { FundEvent } from '@/services/realtime/frames';
import { webSocketManager } from '@/services/realtime/webSocketManager';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { news } from './news';
import { createReloads, outdated, type ReloadOptions } from './reloads';

const pass = (seconds = 0) => jest.advanceTimersByTimeAsync(seconds * 1000);
const push = (topic: FundEvent['topic']) => news.emit({ topic, data: [] });

/** Each load waits for the test's answer. `count` tells how many were started since the last call. */
function open(options?: ReloadOptions) {
  const loads: { isQuiet?: boolean; answer: (isLoaded: boolean) => Promise<void> }[] = [];
  // Keeps the resolver of each load, so that replaced loads can still be answered, in any order.
  const load = ({ isQuiet }: QuietRequest) =>
    new Promise<boolean>((resolve) => {
      const answer = async (isLoaded: boolean) => {
        resolve(isLoaded);
        // Lets the code after the awaited load run, so the status and the next timer are set when
        // `answer` returns.
        await pass();
      };
      loads.push({ isQuiet, answer });
    });
  let counted = 0;
  const count = () => {
    const before = counted;
    counted = loads.length;
    return counted - before;
  };
  // Answers the newest load only; an older one has to be reached through `loads`.
  const answer = (isLoaded = true) => loads.at(-1)?.answer(isLoaded);
  const reloads = createReloads(load, { topics: ['FUND_UPDATE'], ...options });
  return { reloads, loads, count, answer };
}

let changeAppState: ReturnType<typeof fakeAppState>;
let isConnected: boolean;
beforeEach(() => {
  jest.useFakeTimers();
  changeAppState = fakeAppState();
  // A factor of 0 leaves the retry pauses at full length.
  jest.spyOn(Math, 'random').mockReturnValue(0);
  isConnected = true;
  // Reads the variable at each call, so a test can cut the connection midway.
  jest
    .spyOn(webSocketManager, 'getConnectionStatus')
    .mockImplementation(() => ({ isConnected, readyState: 1, subscriptionCount: 1 }));
});

it('completes each load in a busy market, and one more follows after a growing pause', async () => {
  const { reloads, loads, count, answer } = open();
  const hide = reloads.show('');
  const pauses: number[] = [];
  while (pauses.length < 12) {
    await pass(1.5);
    // Comes during the load and only marks it as outdated, so that another one follows its answer.
    push('FUND_UPDATE');
    const before = loads.length;
    await answer();
    // Counts the steps of 0.1 seconds until the next load in the last element. The pushes don't
    // postpone it, because the pause is measured from the end of the last load.
    for (pauses.push(0); loads.length === before; pauses.push((pauses.pop() ?? 0) + 1)) {
      push('FUND_UPDATE');
      await pass(0.1);
    }
  }
  // The pause is 300 ms times the number of loads in a row, up to 3000 ms, which the tenth load
  // reaches.
  expect(pauses).toEqual([3, 6, 9, 12, 15, 18, 21, 24, 27, 30, 30, 30]); // in tenths of a second
  hide();
  count();
  push('FUND_UPDATE');
  await pass(100);
  expect(count()).toBe(0);
});

it('loads at once for news after a quiet time, but not for what does not concern it', async () => {
  const { reloads, loads, count, answer } = open();
  const hide = reloads.show('');
  await answer();
  // Ten seconds are longer than the pause of 300 ms after the first load, so nothing is left to
  // wait for.
  await pass(10);
  push('POSITION_UPDATE');
  await pass();
  expect(count()).toBe(1);
  push('FUND_UPDATE');
  await pass();
  expect([count(), loads.map(({ isQuiet }) => isQuiet)]).toEqual([1, [false, true]]);
  hide();
});

it('replaces a running load for the customer and for the first gap, but not for each of a breaking connection', async () => {
  const { reloads, count, answer } = open();
  const hide = reloads.show('');
  news.emit({ topic: 'GAP' });
  // The load of `show` and the one for the gap, which replaces it.
  expect(count()).toBe(2);
  // The running load is already one for a gap, so it is only marked as outdated.
  news.emit({ topic: 'GAP' });
  expect(count()).toBe(0);
  news.emit({ topic: 'NOW' });
  void reloads.reload();
  expect(count()).toBe(2);
  await answer();
  news.emit({ topic: 'GAP' });
  // No load had ended before the answer, so the row still counts as one load and the pause is 300
  // ms.
  await pass(0.2);
  expect(count()).toBe(0);
  await pass(0.1);
  expect(count()).toBe(1);
  hide();
});

it('lets a running load end when the live channel connects for the first time, unless the last one has failed', async () => {
  const { reloads, count, answer } = open();
  const hide = reloads.show('');
  // Without a failure this only marks the running load, which is the one counted here; the next
  // follows 0.3 seconds after its answer.
  news.emit({ topic: 'START' });
  expect(count()).toBe(1);
  await answer();
  await pass(0.3);
  expect(count()).toBe(1);

  await answer(false);
  // The first retry starts after three seconds and is still running when the connection comes.
  await pass(3);
  expect(count()).toBe(1);
  news.emit({ topic: 'START' }); // the network is back, so the repetition, sent without it, would only fail late
  expect(count()).toBe(1);
  hide();
});

it('repeats a failed load at once on a connection, but not for other news, nor in step with other apps', async () => {
  const { reloads, count, answer } = open();
  const hide = reloads.show('');
  for (const topic of ['START', 'GAP'] as const) {
    await answer(false);
    count();
    news.emit({ topic: 'LATER' });
    // Less than the retry pause of three seconds, so a load here could only come from the news.
    await pass(1);
    expect(count()).toBe(0);
    news.emit({ topic });
    // A second after the failure the pause for news is over, so the load starts with the next
    // timers.
    await pass();
    expect(count()).toBe(1);
  }
  // Takes 0.3 off the factor: the third pause is 12 s × 0.7 = 8.4 s.
  jest.spyOn(Math, 'random').mockReturnValue(0.9);
  await answer(false);
  await pass(8.4); // the third pause: 12 seconds without the random factor
  expect(count()).toBe(1);
  hide();
});

it("tells the customer's refresh the outcome of the load that has replaced it", async () => {
  const { reloads, loads, answer } = open();
  const hide = reloads.show('');
  await answer();
  const refresh = reloads.reload();
  // Replaces the load of the press, whose promise then follows the newer one.
  news.emit({ topic: 'NOW' });
  expect(loads.at(-1)?.isQuiet).toBe(false); // so that a failure is told
  // The replaced load ignores its own result, so this `false` reaches neither the status nor
  // `refresh`.
  await loads.at(-2)?.answer(false); // aborted
  await answer();
  expect([await refresh, reloads.statusOf('').state]).toEqual([true, 'loaded']);
  hide();
});

it('counts an answer that breaks the code as a failure, and a long silence as more than a short one', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const load = jest.fn<Promise<boolean>, []>().mockResolvedValueOnce(true).mockRejectedValue(new Error('null'));
  const reloads = createReloads(load);
  const hide = reloads.show('');
  await pass(30);
  // The second load is the poll after 30 seconds. It failed at once, and less than six seconds of
  // failing aren't told.
  expect([load.mock.calls.length, reloads.statusOf('').state, outdated.getState().size]).toEqual([2, 'failed', 0]);
  // Fails only after 30 seconds. The failing time counts from the start of the load, so a single
  // slow failure is enough for the notice.
  load.mockImplementation(() => new Promise((resolve) => setTimeout(resolve, 30_000, false)));
  hide();
  const hideAgain = reloads.show('');
  await pass(30);
  expect([load.mock.calls.length, outdated.getState().size]).toEqual([3, 1]);
  hideAgain();
});

it('repeats a failed load after growing pauses, and keeps what was loaded', async () => {
  const { reloads, loads, answer } = open();
  let hide = reloads.show('');
  expect(reloads.statusOf('')).toMatchObject({ state: 'loading', isKnown: false });
  const pauses: number[] = [];
  for (let failure = 0; failure < 7; failure += 1) {
    await answer(false);
    expect(reloads.statusOf('')).toMatchObject({ state: 'failed', isKnown: false });
    const before = loads.length;
    push('FUND_UPDATE'); // no reason to hurry
    for (pauses.push(0); loads.length === before; pauses.push((pauses.pop() ?? 0) + 1)) await pass(1);
  }
  // Doubles from 3 seconds; the sixth would be 96 and is cut to 60.
  expect(pauses).toEqual([3, 6, 12, 24, 48, 60, 60]);
  hide();
  // Hiding has reset the failures, so the first retry for the other subject comes after 3 seconds
  // again, not 60.
  const hideOther = reloads.show('another account');
  await answer(false);
  const before = loads.length;
  await pass(3);
  expect(loads.length).toBe(before + 1);
  hideOther();
  hide = reloads.show('');
  await answer();
  await pass(30);
  const isTold = () => outdated.getState().size > 0;
  await answer(false);
  expect([reloads.statusOf(''), isTold()]).toMatchObject([{ state: 'failed', isKnown: true }, false]);
  // The second failure comes 3 seconds after the first failed load began, the third after 9, which
  // is past the limit of 6.
  for (const pause of [3, 6]) {
    await pass(pause);
    await answer(false);
  }
  expect(isTold()).toBe(true);
  // Without it, the retry after the third failure would come only after 12 seconds.
  news.emit({ topic: 'GAP' }); // the network is back
  await pass(3);
  await answer();
  expect([reloads.statusOf(''), isTold()]).toMatchObject([{ state: 'loaded', isKnown: true }, false]);
  hide();
});

it('tells that a record from a list may be outdated when its first load fails or is slow', async () => {
  const { reloads, answer } = open({ hasRecord: () => true });
  const hide = reloads.show('');
  const told: number[] = [];
  for (const pause of [0, 3, 6]) {
    await pass(pause);
    await answer(false);
    told.push(outdated.getState().size);
  }
  hide();
  expect([...told, outdated.getState().size]).toEqual([0, 0, 1, 0]);

  const hideAgain = reloads.show('');
  // This load has no answer yet: the timer that is set with it gives the notice after six seconds.
  await pass(9);
  expect(outdated.getState().size).toBe(1);
  await answer();
  expect(outdated.getState().size).toBe(0);
  hideAgain();
});

it('shows no failure of a hidden page on return, whenever it came', async () => {
  const { reloads, answer } = open();
  const hide = reloads.show('');
  await answer(false);
  hide();
  expect(reloads.statusOf('').state).toBe('loading');
  // Shown and hidden at once, so that the failure arrives when nobody is viewing.
  reloads.show('')();
  await answer(false);
  expect(reloads.statusOf('').state).toBe('loading');
});

it('is fresh enough to be sent unless a load for the customer is running or the last one has failed', async () => {
  const { reloads, loads, answer } = open();
  const freshness = () => reloads.statusOf('').freshness;
  let hide = reloads.show('');
  news.emit({ topic: 'NOW' });
  expect(loads.at(-1)?.isQuiet).toBe(false); // the customer still waits for the first load, which this one replaces
  await answer();
  push('FUND_UPDATE');
  await pass(3);
  // The load for the push is running, but news leaves the freshness alone.
  expect([loads.length, freshness()]).toEqual([3, 'loaded']);
  await answer(false);
  expect(freshness()).toBe('failed');
  // Both ways start a load for the customer. The page keeps its state, so the load is quiet, while
  // the freshness goes back to "loading". The second way also renews `hide`, which the first round
  // has used up.
  for (const start of [() => news.emit({ topic: 'NOW' }), () => (hide = reloads.show(''))]) {
    start();
    expect([freshness(), loads.at(-1)?.isQuiet]).toEqual(['loading', true]);
    await answer();
    expect(freshness()).toBe('loaded');
    hide();
  }
});

it('polls, more often without the live channel, and not in the background', async () => {
  const { reloads, count, answer } = open();
  const hide = reloads.show('');
  await answer();
  await pass(29);
  expect(count()).toBe(1);
  await pass(1);
  expect(count()).toBe(1);
  isConnected = false;
  // The pause is chosen when a load ends, so the lost connection counts from this answer on.
  await answer();
  await pass(5);
  expect(count()).toBe(1);
  await answer();
  changeAppState('background');
  // The timer fires once, finds the app in the background and sets no other.
  await pass(100);
  expect(count()).toBe(0);
  hide();
});

it('is loaded once for several viewers, and starts anew for another subject or customer', async () => {
  const { reloads, loads, count, answer } = open();
  const hide = reloads.show('A');
  const hideOther = reloads.show('A');
  await answer();
  expect([count(), reloads.statusOf('A').isKnown, reloads.statusOf('B').isKnown]).toEqual([1, true, false]);
  // One viewer remains, so the poll goes on.
  hide();
  await pass(30);
  expect(count()).toBe(1);
  await answer();
  hideOther();
  reloads.show('A')();
  reloads.show('B')();
  await clearStorage();
  await startCapitalLogin({ token: 'another customer', expiredAt: 4e9 });
  expect(reloads.statusOf('B').isKnown).toBe(false);
  reloads.show('B')();
  // A was loaded before, so showing it again is quiet. B begins with the loading state, under
  // either login.
  expect(loads.slice(-3).map(({ isQuiet }) => isQuiet)).toEqual([true, false, false]);
});
