import type { BoardGroup, GroupedBoard } from '@/services/http/api/market';
import type { ApiCall } from '@/services/http/types';
import type { Instrument } from '@/utils/instrument';
import { LONG_AGO, quoteBoard, quoteClock } from './quoteBoard';

type Row = Partial<Instrument & GroupedBoard>;

const isRow = (row: unknown): row is Row => typeof row === 'object' && row !== null;

/** The instruments of a list; undefined when it has broken off on its way. */
export const readInstruments = (rows: unknown): Instrument[] | undefined =>
  Array.isArray(rows) ? rows.filter((row): row is Instrument => isRow(row) && Boolean(row.instrumentId)) : undefined;

/** One list out of an answer with several. Rows that come without groups are the list themselves. */
export function readGroup(content: unknown, group: BoardGroup): Instrument[] | undefined {
  const isGrouped = Array.isArray(content) && content.some((row) => isRow(row) && row.groups);
  return readInstruments(isGrouped ? content.flatMap((row: Row) => row.groups?.[group] ?? []) : content);
}

/** A call for instruments whose quotes go on the board, as of the time of the request. */
export const withQuotes =
  <Body, Answer extends { content?: unknown }>(call: ApiCall<Body, Answer>): ApiCall<Body, Answer> =>
  async (body, options) => {
    const sentAt = quoteClock();
    const result = await call(body, options);
    const content = result.data?.content;
    const rows = Array.isArray(content) ? content.filter(isRow) : [];
    const grouped = rows.flatMap(({ groups }) => Object.values(groups ?? {}).flat());
    quoteBoard.putLoaded(readInstruments([...rows, ...grouped]) ?? [], sentAt);
    return result;
  };

/** The instruments of a list that the phone has kept. */
export function readKept(rows: unknown): Instrument[] {
  const instruments = readInstruments(rows) ?? [];
  quoteBoard.putLoaded(instruments, LONG_AGO);
  return instruments;
}
