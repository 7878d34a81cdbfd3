/** @jest-environment node */
import { createContext } from '../context';
import { market } from './market';

it('sends the configured number of quotes per second, without halted shares', () => {
  // Must come before the context is created and started, because both the stream's interval and
  // its `Date.now()` readings have to follow the fake time.
  jest.useFakeTimers();
  const context = createContext(1, { quotesPerSecond: 1000 });
  market.start?.(context);
  const received: { instrumentId: string }[][] = [];
  const listeners: ((data: string) => void)[] = [];
  context.channels.accept('quotes', {
    send: (text) => void received.push(JSON.parse(text)),
    close: () => {},
    on: (event: string, listener: unknown) => void (event === 'message' && listeners.push(listener as never)),
  });
  const [customer] = context.directory.users;
  const { token } = context.sessions.logIn(context.directory.capitalPartyOf(customer ?? fail('nobody')));
  const instrumentIds = ['609001.SH', '609002.SH', '609013.SH', '39001.HK'];
  listeners[0]?.(JSON.stringify({ action: 'SUBSCRIBE', token, instrumentIds }));
  // Drops whatever arrived while subscribing, so that only later frames are counted.
  received.length = 0;

  // The stream fires every 20 ms, so its last run in this span is at 980 ms: 49 runs with 20
  // quotes each make 980.
  jest.advanceTimersByTime(990); // before the next regular tick
  const quotes = received.flat();
  expect(quotes.length).toBe(980); // one quote per millisecond, with a frame every 20
  expect(new Set(quotes.map(({ instrumentId }) => instrumentId))).toEqual(
    new Set(['609001.SH', '609002.SH', '39001.HK']),
  );
  // Stopped while the fake timers are still installed, since the clock's intervals were created
  // with them.
  context.clock.stop();
  jest.useRealTimers();
});
