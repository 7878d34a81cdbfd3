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
