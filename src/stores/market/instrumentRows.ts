import type { BoardGroup, GroupedBoard } from '@/services/http/api/market';
import type { ApiCall } from '@/services/http/types';
import type { Instrument } from '@/utils/instrument';
import { LONG_AGO, quoteBoard, quoteClock } from './quoteBoard';

type Row = Partial<Instrument & GroupedBoard>;

const isRow = (row: unknown): row is Row => typeof row === 'object' && row !== null;

/** The instruments of a list; undefined when the response contained none, for example because it was cut off. */
export const readInstruments = (rows: unknown): Instrument[] | undefined =>
  Array.isArray(rows) ? rows.filter((row): row is Instrument => isRow(row) && Boolean(row.instrumentId)) : undefined;

/** One list from a response with several. Rows without groups are the list itself. */
export function readGroup(content: unknown, group: BoardGroup): Instrument[] | undefined {
  const isGrouped = Array.isArray(content) && content.some((row) => isRow(row) && row.groups);
  return readInstruments(isGrouped ? content.flatMap((row: Row) => row.groups?.[group] ?? []) : content);
}

/** Wraps a call for instruments, and puts their quotes on the quote board with the time of the request. */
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

/** The instruments of a stored list. */
export function readKept(rows: unknown): Instrument[] {
  const instruments = readInstruments(rows) ?? [];
  quoteBoard.putLoaded(instruments, LONG_AGO);
  return instruments;
}
