// Runs under Jest, which mocks the phone's native modules; `measurements/liveQuotes.ts` starts it.
import { writeFileSync } from 'node:fs';
import { type FakeSocket, fakeSockets } from '@/services/realtime/fakeSockets';
import { WebSocketManager } from '@/services/realtime/webSocketManager';
import { startCapitalLogin } from '@/services/session';
import { compare } from './compare';

const FRAMES = 200;
const QUOTES = 50;
const SUBSCRIBERS = 20;

/**
 * Returns pairs instead of an object so that both sides can be merged into one book. For side b at
 * price 10, level 2 gives b2Price 10.02 and b2Stocks 200.
 */
const bookSide = (side: 'b' | 's', price: number) =>
  [1, 2, 3, 4, 5].flatMap((level) => [
    [`${side}${level}Price`, price + level / 100],
    [`${side}${level}Stocks`, 100 * level],
  ]);

const quote = (number: number, frame: number) => {
  const instrumentId = `60${1000 + number}.SH`;
  // Differs from one frame to the next and repeats after ten: instrument 3 costs 13.07 in frame
  // 17.
  const latestPrice = 10 + number + (frame % 10) / 100;
  const book = Object.fromEntries([...bookSide('b', latestPrice), ...bookSide('s', latestPrice)]);
  const day = { openingPrice: 10, highPrice: 99.5, lowPrice: 9.5, yesterdayClosePrice: 10.02 };
  const change = { priceChange: 0.12, priceChangePercentage: 0.0119 };
  const volume = { tradeVolume: 123456789.01 + frame, tradedQuantities: 1234567 + frame };
  const state = { tradingStatus: 1, quoteTimestamp: '10:15:30', securityExchange: 'SH', type: 'STOCK' };
  return { instrumentId, quote: { instrumentId, latestPrice, ...day, ...change, ...volume, ...state, ...book } };
};

/**
 * Turned into text beforehand, so that neither side of the comparison pays for it.
 */
const frames = Array.from({ length: FRAMES }, (_, frame) =>
  JSON.stringify(Array.from({ length: QUOTES }, (__, number) => quote(number, frame))),
);

/**
 * Times only the work done before `handle` returns, since its result is not awaited.
 */
const time = (handle: (text: string) => unknown) => async () => {
  const start = performance.now();
  for (const text of frames) handle(text);
  return performance.now() - start;
};

it('measures', async () => {
  const sockets = fakeSockets();
  const manager = new WebSocketManager();
  await startCapitalLogin({ token: 'token' });
  let received = 0;
  for (let subscriber = 0; subscriber < SUBSCRIBERS; subscriber += 1) {
    manager.subscribe('quotes', { instrumentIds: ['601000.SH'] }, (quotes) => {
      received += quotes.length;
    });
  }
  // The loop has no limit of its own; the timeout of the test bounds the wait.
  while (sockets.length === 0) await new Promise((resolve) => setTimeout(resolve, 1));
  const socket = sockets[0] as FakeSocket;
  socket.open();

  const finding = await compare('reading and handing on live quotes, against JSON.parse alone', {
    subject: time((text) => socket.receive(text)),
    baseline: time(JSON.parse),
  });
  // One timed run hands 200 frames of 50 quotes to 20 subscribers, which makes 200,000. The number
  // of runs is up to `compare`, so a multiple passes. Zero is a multiple too and needs its own
  // check.
  if (received % (FRAMES * QUOTES * SUBSCRIBERS) !== 0 || received === 0) throw new Error('Quotes were lost');
  manager.cleanup();
  writeFileSync(process.env.BENCH_RESULT ?? '', JSON.stringify(finding));
}, 60_000);
