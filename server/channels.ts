import type { Party, User } from './directory';
import type { Sessions } from './sessions';

export type ChannelName = 'quotes' | 'fund' | 'notification';

export type FundTopic =
  | 'FUND_UPDATE'
  | 'FUND_SUMMARY_UPDATE'
  | 'FUND_ACCOUNT_CREATE'
  | 'FUND_ACCOUNT_REJECT'
  | 'ORDER_ACCOUNT_STATUS_CHANGE'
  | 'ORDER_UPDATE'
  | 'POSITION_UPDATE'
  | 'ORDER_FUND_UPDATE'
  | 'ACCOUNT_STATUS_UPDATE'
  | 'OPTION_ENQUIRY_REFRESH'
  | 'OPTION_ORDER_REFRESH';

/** What this module needs of a WebSocket. */
export interface Socket {
  send(text: string): void;
  close(code?: number, reason?: string): void;
  on(event: 'message', listener: (data: { toString(): string }) => void): void;
  on(event: 'close', listener: (code: number) => void): void;
}

export interface Subscription {
  username?: string;
  partyCode?: string;
  orderAccounts?: string[];
  instrumentIds?: string[];
}

interface OpenSocket {
  channel: ChannelName;
  socket: Socket;
  /** False for the older quote socket, whose frames carry no token. */
  needsToken: boolean;
  muted: boolean;
  subscription?: Subscription;
}

/** "Service restart": any code but 1000 makes the app connect again. */
const RECONNECT_CODE = 1012;

/** The open sockets, and the ways to send through them. */
export class Channels {
  private open = new Set<OpenSocket>();
  private refusals = new Map<ChannelName, number>();

  /** Answers the present quotes of some instruments; the market area sets it at its start. */
  currentQuotes: (instrumentIds: string[]) => { instrumentId: string }[] = () => [];

  constructor(private sessions: Sessions) {}

  /** Sends each quote socket, in one frame, those of the quotes it has subscribed to. Quotes must be whole. */
  sendQuotes(quotes: readonly { instrumentId: string }[]) {
    for (const socket of this.subscribed('quotes')) {
      const wanted = quotes.filter(({ instrumentId }) => socket.subscription?.instrumentIds?.includes(instrumentId));
      if (wanted.length > 0) this.sendQuoteFrame(socket, wanted);
    }
  }

  /** Every instrument that some open socket wants quotes of. */
  subscribedInstruments(): string[] {
    return [...new Set(this.subscribed('quotes').flatMap(({ subscription }) => subscription?.instrumentIds ?? []))];
  }

  /** News for the user, whatever accounts are on screen. */
  sendToUser(user: User, topic: FundTopic, data: unknown[] = []) {
    this.sendFund(({ username }) => username === user.username, topic, data);
  }

  /** News of a capital account for whoever watches it, or of a trade account for whoever has it among `orderAccounts`. */
  sendToParty({ kind, partyCode }: Party, topic: FundTopic, data: unknown[] = []) {
    this.sendFund(
      (subscription) =>
        kind === 'capital' ? subscription.partyCode === partyCode : !!subscription.orderAccounts?.includes(partyCode),
      topic,
      data,
    );
  }

  /** Tells the app that there are new messages. Never call it because of a "read": the app answers with another one. */
  notify(user: User) {
    for (const { socket, subscription } of this.subscribed('notification')) {
      if (subscription?.username === user.username) socket.send('NEW_NOTIFICATION');
    }
  }

  accept(channel: ChannelName, socket: Socket, { needsToken = true } = {}) {
    if (this.refusals.get(channel)) {
      this.refusals.set(channel, (this.refusals.get(channel) ?? 1) - 1);
      socket.close(RECONNECT_CODE);
      return;
    }
    const opened: OpenSocket = { channel, socket, needsToken, muted: false };
    this.open.add(opened);
    socket.on('message', (data) => this.receive(opened, data.toString()));
    socket.on('close', () => this.open.delete(opened));
  }

  closeAll() {
    for (const { socket } of this.open) socket.close(RECONNECT_CODE);
    this.open.clear();
  }

  private receive(opened: OpenSocket, text: string) {
    if (text === 'PING') {
      if (!opened.muted) opened.socket.send('PONG');
      return;
    }
    const frame = readFrame(text);
    if (frame?.action !== 'SUBSCRIBE') return;
    const login = this.sessions.find(frame.token);
    if (opened.needsToken && !login) return;
    // Users and capital accounts are the login's own, whatever the frame says: nobody listens in on others.
    opened.subscription = subscriptionOf(frame);
    if (opened.channel === 'quotes') {
      const quotes = this.currentQuotes(opened.subscription.instrumentIds ?? []);
      if (quotes.length > 0) this.sendQuoteFrame(opened, quotes);
    }
  }

  private sendQuoteFrame({ socket, muted }: OpenSocket, quotes: readonly { instrumentId: string }[]) {
    if (!muted) socket.send(JSON.stringify(quotes.map((quote) => ({ instrumentId: quote.instrumentId, quote }))));
  }

  private sendFund(wants: (subscription: Subscription) => boolean, topic: FundTopic, data: unknown[]) {
    for (const { socket, subscription } of this.subscribed('fund')) {
      if (subscription && wants(subscription)) socket.send(JSON.stringify({ topic, data }));
    }
  }

  private subscribed(channel: ChannelName) {
    return [...this.open].filter((opened) => opened.channel === channel && opened.subscription && !opened.muted);
  }
}

function readFrame(text: string): Record<string, unknown> | undefined {
  try {
    const frame: unknown = JSON.parse(text);
    return frame !== null && typeof frame === 'object' ? (frame as Record<string, unknown>) : undefined;
  } catch {
    return undefined;
  }
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : undefined);
const textsOf = (value: unknown) =>
  Array.isArray(value) ? value.filter((item): item is string => typeof item === 'string') : undefined;

const subscriptionOf = (frame: Record<string, unknown>): Subscription => ({
  username: textOf(frame.username),
  partyCode: textOf(frame.partyCode),
  orderAccounts: textsOf(frame.orderAccounts),
  instrumentIds: textsOf(frame.instrumentIds),
});
