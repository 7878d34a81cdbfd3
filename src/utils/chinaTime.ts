/** A wall-clock time in China. Both texts can be compared as strings. */
export interface ChinaTime {
  /** YYYY-MM-DD */
  date: string;
  /** HH:mm:ss */
  time: string;
}

export const CHINA_OFFSET_MS = 8 * 3600 * 1000; // the whole year: China has no summer time

/** The clock in China at an instant (milliseconds since 1970), wherever the phone is. */
export function toChinaTime(instant: number): ChinaTime {
  const text = new Date(instant + CHINA_OFFSET_MS).toISOString();
  return { date: text.slice(0, 10), time: text.slice(11, 19) };
}

/** Market hours are China times: compare them with this clock, never with the phone's own. */
export const chinaNow = () => toChinaTime(Date.now());

/** The instant at which the clock in China shows this time. */
export const fromChinaTime = ({ date, time }: ChinaTime) => Date.parse(`${date}T${time}+08:00`);

const COMPACT_DATE = /^(\d{4})(\d{2})(\d{2})$/;
const SERVER_TIME = /^(\d{4}-\d{2}-\d{2})(?:[T ]([\d:.]+)(Z|[+-]\d{2}:?\d{2})?)?$/;

/**
 * The instant of a time that the server sends: milliseconds, also as a text, or a date that is China's without a zone, also
 * as "20270117". NaN for the rest.
 */
export function parseServerTime(sent: unknown): number {
  if (typeof sent === 'number') return new Date(sent).getTime(); // NaN beyond the calendar
  const text = typeof sent === 'string' ? sent.trim().replaceAll('/', '-').replace(COMPACT_DATE, '$1-$2-$3') : '';
  if (/^\d{13}$/.test(text)) return Number(text);
  const [, date, time = '00:00', zone = '+08:00'] = SERVER_TIME.exec(text) ?? [];
  return Date.parse(`${date}T${time}${zone.replace(/(\d{2})(\d{2})$/, '$1:$2')}`); // phones refuse "+0000"
}

/** The time of a record in China, as "YYYY-MM-DD HH:mm:ss"; only the date if the server sends no more. */
export function recordTime(sent: unknown, missing = '--'): string {
  const instant = parseServerTime(sent);
  if (Number.isNaN(instant)) return missing;
  const { date, time } = toChinaTime(instant);
  return typeof sent === 'string' && sent.trim().length <= date.length ? date : `${date} ${time}`;
}
