import type { QuoteUpdate } from '@/utils/instrument';
import type { Remover } from '@/utils/types';
import { ChannelWebSocketService } from './channelSocket';
import { readFrame } from './frames';

/** Quotes over the oldest channel, for lists that are told to use it: a connection of its own, without pings. */
export function subscribeLegacyQuotes(
  instrumentIds: readonly string[],
  onQuotes: (quotes: readonly QuoteUpdate[]) => void,
): Remover {
  const socket = new ChannelWebSocketService({
    channel: 'quotes',
    path: '/api/ws-trs-manager/quotes',
    hasPings: false,
    onOpen: () => socket.sendMessage(JSON.stringify({ action: 'SUBSCRIBE', instrumentIds })),
    onFrame: (text) => {
      const quotes = readFrame.quotes(text);
      if (quotes) onQuotes(quotes);
    },
  });
  socket.connect();
  return () => socket.close();
}
