/** Mock of `WebSocket` for tests, which open, answer and close the connections. */
export class FakeSocket {
  readyState = 0;
  sent: string[] = [];
  onopen?: () => void;
  onmessage?: (event: { data: string }) => void;
  onerror?: () => void;
  onclose?: (event: { code: number }) => void;

  constructor(readonly url: string) {}

  send(text: string) {
    this.sent.push(text);
  }

  /** The app's own closing. */
  close(code: number) {
    this.readyState = 3;
    this.onclose?.({ code });
  }

  open() {
    this.readyState = 1;
    this.onopen?.();
  }

  receive(frame: unknown) {
    this.onmessage?.({ data: typeof frame === 'string' ? frame : JSON.stringify(frame) });
  }

  /** A lost network: the platform fires both events. */
  fail() {
    this.readyState = 3;
    this.onerror?.();
    this.onclose?.({ code: 1006 });
  }

  /** Frames sent so far without pings and tokens. */
  get subscriptions() {
    return this.sent.filter((text) => text !== 'PING').map((text) => ({ ...JSON.parse(text), token: undefined }));
  }
}

/** Replaces `WebSocket`. The list given grows with every connection. Lost ones come back after their average delay. */
export function fakeSockets(): FakeSocket[] {
  jest.spyOn(Math, 'random').mockReturnValue(0.5);
  const sockets: FakeSocket[] = [];
  globalThis.WebSocket = class extends FakeSocket {
    constructor(url: string) {
      super(url);
      sockets.push(this);
    }
  } as never;
  return sockets;
}
