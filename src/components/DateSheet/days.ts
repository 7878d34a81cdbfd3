/** Days are texts, YYYY-MM-DD, so that no phone's time zone moves them; they sort as they are. */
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

/** Day 0 of the next month is the last one of this. */
const daysIn = (year: number, month: number) => new Date(Date.UTC(year, month, 0)).getUTCDate();

const within = (day: string, { min, max }: DayRange) => (day < min ? min : day > max ? max : day);

/** The wanted day in the nearest month of the range, or what comes closest to it; 31 April is the 30th. */
export function nearestDay(year: number, month: number, day: number, range: DayRange): string {
  const monthStart = within(toDay(year, month, 1), range);
  const [nearestYear, nearestMonth] = [yearOf(monthStart), monthOf(monthStart)];
  return within(toDay(nearestYear, nearestMonth, Math.min(day, daysIn(nearestYear, nearestMonth))), range);
}

const upTo = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, index) => first + index);

/** What the three lists offer beside the chosen day. */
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

/** 29 February becomes 1 March in a year without it. */
export function yearsLater(day: string, years: number): string {
  const date = new Date(Date.UTC(yearOf(day) + years, monthOf(day) - 1, dayOf(day)));
  return toDay(date.getUTCFullYear(), date.getUTCMonth() + 1, date.getUTCDate());
}
