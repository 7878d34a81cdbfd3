import type { FundTopic } from '@/config/fundTopics';
import type { Directory, Party, User } from './directory';
import type { Sessions } from './sessions';

export type ChannelName = 'quotes' | 'fund' | 'notification';

/** The part of a WebSocket that this module uses. */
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

export const SOCKET_ACTIONS = ['close', 'mute', 'refuse', 'push'] as const;

export interface SocketOrder {
  channel: ChannelName;
  action: (typeof SOCKET_ACTIONS)[number];
  /** For "push": a text goes out as it is, anything else as JSON. */
  frame?: unknown;
  partyCode?: string;
}

const watches = (subscription: Subscription | undefined, partyCode: string) =>
  subscription?.partyCode === partyCode || !!subscription?.orderAccounts?.includes(partyCode);

interface OpenSocket {
  channel: ChannelName;
  socket: Socket;
  /** False for the older quote socket, whose frames carry no token. */
  needsToken: boolean;
  muted: boolean;
  /** The frames received from the app, oldest first, without pings. */
  frames: unknown[];
  subscription?: Subscription;
}

/** "Service restart": any code but 1000 makes the app connect again. */
const RECONNECT_CODE = 1012;

/** The open sockets, and the ways to send through them. */
export class Channels {
  private open = new Set<OpenSocket>();
  private refused = new Set<ChannelName>();

  /** Returns the present quotes of some instruments; set by the market area at its start. */
  currentQuotes: (instrumentIds: string[]) => { instrumentId: string }[] = () => [];

  constructor(
    private sessions: Sessions,
    private directory: Directory,
    private log: (line: string) => void,
  ) {}

  /** Sends each quote socket the quotes that it has subscribed to, in one frame. The quotes must be complete. */
  sendQuotes(quotes: readonly { instrumentId: string }[]) {
    for (const socket of this.subscribed('quotes')) {
      const wanted = quotes.filter(({ instrumentId }) => socket.subscription?.instrumentIds?.includes(instrumentId));
      if (wanted.length > 0) this.sendQuoteFrame(socket, wanted);
    }
  }

  /** All instruments that open sockets have subscribed to. */
  subscribedInstruments(): string[] {
    return [...new Set(this.subscribed('quotes').flatMap(({ subscription }) => subscription?.instrumentIds ?? []))];
  }

  /** An event for the user, whatever accounts they have subscribed to. */
  sendToUser(user: User, topic: FundTopic, data: unknown[] = []) {
    this.sendFund(({ username }) => username === user.username, topic, data);
  }

  /**
   * An event of a capital account for its subscribers, or of a trade account for those who have it in `orderAccounts`.
   */
  sendToParty({ kind, partyCode }: Party, topic: FundTopic, data: unknown[] = []) {
    this.sendFund(
      (subscription) =>
        kind === 'capital' ? subscription.partyCode === partyCode : !!subscription.orderAccounts?.includes(partyCode),
      topic,
      data,
    );
  }

  /**
   * Tells the app about new messages. Don't call it after a "read", or the app would respond with the next "read", and
   * so on.
   */
  notify(user: User) {
    for (const { socket, subscription } of this.subscribed('notification')) {
      if (subscription?.username === user.username) socket.send('NEW_NOTIFICATION');
    }
  }

  accept(channel: ChannelName, socket: Socket, { needsToken = true } = {}) {
    const opened: OpenSocket = { channel, socket, needsToken, muted: false, frames: [] };
    this.open.add(opened);
    socket.on('message', (data) => this.receive(opened, data.toString()));
    socket.on('close', () => this.open.delete(opened));
  }

  /** True once after a test has asked to refuse the next connection. */
  takeRefusal(channel: ChannelName) {
    return this.refused.delete(channel);
  }

  list() {
    return [...this.open].map(({ channel, subscription, frames }) => ({ channel, subscription, frames }));
  }

  /**
   * For tests; returns the number of affected sockets. "mute" keeps a socket open but silent, like a dead connection.
   * With `partyCode` only sockets that have subscribed to this capital or trade account are affected.
   */
  disturb({ channel, action, frame, partyCode }: SocketOrder): number {
    if (action === 'refuse') this.refused.add(channel);
    const met = [...this.open].filter(
      (opened) => opened.channel === channel && (!partyCode || watches(opened.subscription, partyCode)),
    );
    for (const opened of met) {
      if (action === 'close') opened.socket.close(RECONNECT_CODE);
      if (action === 'mute') opened.muted = true;
      if (action === 'push') opened.socket.send(typeof frame === 'string' ? frame : JSON.stringify(frame));
    }
    return met.length;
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
    opened.frames.push(frame ?? text);
    if (frame?.action !== 'SUBSCRIBE') return this.log(`!! ${opened.channel} socket: unknown frame ${text}`);
    const login = this.sessions.find(frame.token);
    if (opened.needsToken && login?.party.kind !== 'capital') {
      return this.log(`!! ${opened.channel} socket: SUBSCRIBE without a good capital token`);
    }
    const subscription = subscriptionOf(frame);
    const stranger = login && this.strangerIn(subscription, login.user);
    if (stranger) return this.log(`!! ${opened.channel} socket: "${stranger}" is not the caller's own`);
    // The new subscription replaces the old one completely.
    opened.subscription = subscription;
    if (opened.channel === 'quotes') {
      const quotes = this.currentQuotes(opened.subscription.instrumentIds ?? []);
      if (quotes.length > 0) this.sendQuoteFrame(opened, quotes);
    }
  }

  /** Rejects subscriptions to accounts of other customers. */
  private strangerIn({ username, partyCode, orderAccounts = [] }: Subscription, user: User): string | undefined {
    if (username && username !== user.username) return username;
    const own = this.directory.parties.filter(({ userId }) => userId === user.id).map((party) => party.partyCode);
    return [partyCode, ...orderAccounts].find((code) => code && !own.includes(code));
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
