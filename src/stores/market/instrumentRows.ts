import type { BoardGroup, GroupedBoard } from '@/services/http/api/market';
import type { Instrument } from '@/utils/instrument';
import { quoteBoard } from './quoteBoard';

const isRow = (row: unknown): row is Partial<Instrument & GroupedBoard> => typeof row === 'object' && row !== null;

/**
 * The instruments of a list that the server has sent or the phone has kept, and their quotes on the board; undefined when
 * the list has broken off on the way. `sentAt` is the `quoteClock` at which it was asked for.
 */
export function takeInstruments(rows: unknown, sentAt: number): Instrument[] | undefined {
  if (!Array.isArray(rows)) return undefined;
  const instruments = rows.filter((row): row is Instrument => isRow(row) && Boolean(row.instrumentId));
  quoteBoard.putLoaded(instruments, sentAt);
  return instruments;
}

/** The same for one list out of several: rows that come without groups are the list themselves. */
export function takeGroup(content: unknown, group: BoardGroup, sentAt: number): Instrument[] | undefined {
  if (!Array.isArray(content) || !content.some((row) => isRow(row) && row.groups))
    return takeInstruments(content, sentAt);
  return takeInstruments(
    content.flatMap((row) => (isRow(row) && row.groups?.[group]) || []),
    sentAt,
  );
}
