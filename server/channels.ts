import type { FundTopic } from '@/config/fundTopics';
import type { Directory, Party, User } from './directory';
import type { Sessions } from './sessions';

export type ChannelName = 'quotes' | 'fund' | 'notification';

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
  /** The frames it sent, pings apart, oldest first. */
  frames: unknown[];
  subscription?: Subscription;
}

/** "Service restart": any code but 1000 makes the app connect again. */
const RECONNECT_CODE = 1012;

/** The open sockets, and the ways to send through them. */
export class Channels {
  private open = new Set<OpenSocket>();
  private refused = new Set<ChannelName>();

  /** Returns the present quotes of some instruments; the market area sets it at its start. */
  currentQuotes: (instrumentIds: string[]) => { instrumentId: string }[] = () => [];

  constructor(
    private sessions: Sessions,
    private directory: Directory,
    private log: (line: string) => void,
  ) {}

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

  /** Tells the app of new messages. Never call it because of a "read": the app responds with another one. */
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

  /** True when a test wants the next connection refused. */
  takeRefusal(channel: ChannelName) {
    return this.refused.delete(channel);
  }

  list() {
    return [...this.open].map(({ channel, subscription, frames }) => ({ channel, subscription, frames }));
  }

  /**
   * For tests; returns how many sockets it affected. "mute" leaves a socket open and silent, as a dead connection is.
   * With `partyCode` it meets only those that have subscribed to this capital or trade account.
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
    // The new subscription replaces the old one whole.
    opened.subscription = subscription;
    if (opened.channel === 'quotes') {
      const quotes = this.currentQuotes(opened.subscription.instrumentIds ?? []);
      if (quotes.length > 0) this.sendQuoteFrame(opened, quotes);
    }
  }

  /** Nobody listens in on other customers. */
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
