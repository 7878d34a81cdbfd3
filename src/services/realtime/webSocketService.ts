// Unused, and stays. New pages get live quotes from `useLiveQuotes`.

import type { QuoteUpdate } from '@/utils/instrument';
import { ChannelWebSocketService } from './channelSocket';
import { readFrame } from './frames';

interface QuoteSocketOptions {
  /** Such as "/api/ws-trs-manager/quotes". */
  path: string;
  onQuotes: (quotes: readonly QuoteUpdate[]) => void;
}

/** The server's older quote socket: a connection for one list, without pings, whose subscription has no token. */
export class WebSocketService extends ChannelWebSocketService {
  private instrumentIds: readonly string[] = [];

  constructor({ path, onQuotes }: QuoteSocketOptions) {
    super({
      channel: 'quotes',
      path,
      isPlain: true,
      onOpen: () => this.subscribe(this.instrumentIds),
      onFrame: (text) => {
        const quotes = readFrame.quotes(text);
        if (quotes) onQuotes(quotes);
      },
    });
  }

  /** Replaces the subscription; it outlasts reconnects. */
  subscribe(instrumentIds: readonly string[]): void {
    this.instrumentIds = instrumentIds;
    this.sendMessage(JSON.stringify({ action: 'SUBSCRIBE', instrumentIds }));
  }
}
