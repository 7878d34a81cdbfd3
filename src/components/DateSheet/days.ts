/** Days are "YYYY-MM-DD" texts: independent of the phone's time zone, and comparable as strings. */
export interface DayRange {
  min: string;
  max: string;
}

const part = (day: string, index: number) => Number(day.split('-')[index]);
const twoDigits = (number: number) => String(number).padStart(2, '0');

export const toDay = (year: number, month: number, day: number): string =>
  `${String(year).padStart(4, '0')}-${twoDigits(month)}-${twoDigits(day)}`;

export const yearOf = (day: string): number => part(day, 0);
export const monthOf = (day: string): number => part(day, 1);
export const dayOf = (day: string): number => part(day, 2);

/** Day 0 of the next month is the last day of this one. */
const daysIn = (year: number, month: number) => new Date(Date.UTC(year, month, 0)).getUTCDate();

const within = (day: string, { min, max }: DayRange) => (day < min ? min : day > max ? max : day);

/** The wanted day, moved into the range and into its month: 31 April becomes 30 April. */
export function nearestDay(year: number, month: number, day: number, range: DayRange): string {
  const monthStart = within(toDay(year, month, 1), range);
  const [nearestYear, nearestMonth] = [yearOf(monthStart), monthOf(monthStart)];
  return within(toDay(nearestYear, nearestMonth, Math.min(day, daysIn(nearestYear, nearestMonth))), range);
}

const upTo = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, index) => first + index);

/** The options of the three lists for the chosen day. */
export function choicesBeside(chosen: string, { min, max }: DayRange) {
  const year = yearOf(chosen);
  const month = monthOf(chosen);
  const isIn = (first: string, last: string) => last >= min && first <= max;
  return {
    years: upTo(yearOf(min), yearOf(max)),
    months: upTo(1, 12).filter((one) => isIn(toDay(year, one, 1), toDay(year, one, 31))),
    days: upTo(1, daysIn(year, month)).filter((one) => isIn(toDay(year, month, one), toDay(year, month, one))),
  };
}

/** 29 February becomes 1 March in other years. */
export function yearsLater(day: string, years: number): string {
  const date = new Date(Date.UTC(yearOf(day) + years, monthOf(day) - 1, dayOf(day)));
  return toDay(date.getUTCFullYear(), date.getUTCMonth() + 1, date.getUTCDate());
}
