/** @jest-environment node */
import { once } from 'node:events';
import { SOCKETS } from './paths';
import { startTestServer, type TestServer } from './testClient';

let client: TestServer;
beforeEach(async () => {
  client = await startTestServer();
});
afterEach(() => client.server.close());

/**
 * Opens a socket that collects its frames. The listener is attached in `onInit`, before the
 * connection is up, so that not even the first frame is missed.
 */
async function open(path: string) {
  const received: string[] = [];
  const socket = await client.server.app.injectWS(`${SOCKETS}/${path}`, undefined, {
    onInit: (created) => created.on('message', (data: Buffer) => received.push(data.toString())),
  });
  return {
    received,
    subscribe: (frame: object) => socket.send(JSON.stringify({ action: 'SUBSCRIBE', ...frame })),
    /**
     * Sends a PING and waits for the PONG. Since a socket answers in order, all earlier frames have been handled then.
     */
    async settled() {
      socket.send('PING');
      // The collecting listener was added first, so the new frame is already in `received` when
      // `once` resolves.
      while (received.at(-1) !== 'PONG') await once(socket, 'message');
      received.pop();
      // Empties the list, so each call returns just the frames since the previous one.
      return received.splice(0);
    },
    closed: once(socket, 'close').then(([code]) => code),
  };
}

const idsIn = (frame = '[]') => JSON.parse(frame).map(({ instrumentId }: { instrumentId: string }) => instrumentId);

it('sends the quotes of the newest subscription only, the first ones at once', async () => {
  const { token } = await client.logIn();
  const quotes = await open('v2/quotes');
  quotes.subscribe({ token, instrumentIds: ['000001.SH', 'HSI.HK'] });
  expect(idsIn((await quotes.settled())[0])).toEqual(['000001.SH', 'HSI.HK']);

  quotes.subscribe({ token, instrumentIds: ['399001.SZ'] });
  await quotes.settled();
  // The second SUBSCRIBE has replaced the first, so HSI.HK is filtered out and only one quote is
  // left in the frame.
  client.server.context.channels.sendQuotes([{ instrumentId: 'HSI.HK' }, { instrumentId: '399001.SZ' }]);
  expect((await quotes.settled()).map(idsIn)).toEqual([['399001.SZ']]);

  // An empty list ends the quotes: the subscription is kept but matches nothing.
  quotes.subscribe({ token, instrumentIds: [] });
  await quotes.settled();
  client.server.context.channels.sendQuotes([{ instrumentId: '399001.SZ' }]);
  expect(await quotes.settled()).toEqual([]);
});

it('sends account events to the subscribers of the account, if it is their own', async () => {
  const { directory, channels } = client.server.context;
  const [owner, stranger] = [await client.logIn(), await client.logIn('+8613800138001')];
  const account = directory.parties.find(({ partyCode }) => partyCode === 'TRS800101');
  const own = await open('v2/fund');
  const spying = await open('v2/fund');
  own.subscribe({ token: owner.token, username: 'user600101', orderAccounts: ['TRS800101'] });
  // Refused as a whole, since TRS800101 belongs to the other customer: the socket stays open but
  // has no subscription, and so gets no event.
  spying.subscribe({ token: stranger.token, username: 'user600102', orderAccounts: ['TRS800101'] });
  await Promise.all([own.settled(), spying.settled()]);

  // The condition is for TypeScript; without the account no event is sent and the next check
  // fails.
  if (account) channels.sendToParty(account, 'ORDER_FUND_UPDATE');
  expect(await own.settled()).toEqual(['{"topic":"ORDER_FUND_UPDATE","data":[]}']);
  expect(await spying.settled()).toEqual([]);
});

it('lets tests list, close and refuse sockets, and push frames', async () => {
  const { token } = await client.logIn();
  const order = (action: string, more = {}) =>
    client.post('/__dev/sockets', { body: { channel: 'notification', action, ...more } });
  const socket = await open('v2/notification');
  socket.subscribe({ token, username: 'user600101' });
  await socket.settled();
  expect((await client.get('/__dev/sockets')).data).toMatchObject([
    { channel: 'notification', subscription: { username: 'user600101' } },
  ]);

  await order('push', { frame: { hello: 1 } });
  // This socket has subscribed with a username and no account, so a push for TRS800101 passes it
  // by.
  await order('push', { frame: 'for others', partyCode: 'TRS800101' });
  expect(await socket.settled()).toEqual(['{"hello":1}']);
  await order('close');
  expect(await socket.closed).not.toBe(1000);
  // One order refuses one connection: `takeRefusal` deletes the mark, so the second attempt below
  // succeeds.
  await order('refuse');
  await expect(open('v2/notification')).rejects.toThrow('503');
  await open('v2/notification');
});
