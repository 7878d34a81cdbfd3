import { createRandom } from '../random';
import { addDays, addMonths, weekdayFrom } from '../simulation/days';

/** Calls with their strike in percent of the initial price. */
export const STRATEGIES = ['100C', '103C', '105C', '110C', '120C', '80C', '90C', '95C'].map((strategyName) => ({
  id: `STR-${strategyName}`,
  strategyName,
}));

export const SMALLEST_SIZE = 50;
export const BROKER = { id: 'BRK', name: '沐川证券', deskId: 'BRK-DESK-1' };

const WEEKS: Record<string, number> = { '2W': 2 };
const MONTHS: Record<string, number> = { '1M': 1, '2M': 2, '3M': 3, '6M': 6, '1Y': 12 };
export const isTerm = (term: string) => term in WEEKS || term in MONTHS;

export const expiryOf = (term: string, today: string) =>
  weekdayFrom(WEEKS[term] ? addDays(today, WEEKS[term] * 7) : addMonths(today, MONTHS[term] ?? 1));

/** The premium in percent: the intrinsic value, plus more for a longer term and a more volatile share. */
export function premiumPercent({
  strategyName,
  term,
  instrumentId,
}: {
  strategyName: string;
  term: string;
  instrumentId: string;
}) {
  const months = MONTHS[term] ?? 0.5;
  const moneyness = 100 - Number.parseFloat(strategyName);
  const liveliness = 0.8 + createRandom(1, `premium ${instrumentId}`).next() * 0.6;
  const hope = 2.6 * Math.sqrt(months) * liveliness * Math.exp(-Math.abs(moneyness) / 12);
  return Number((Math.max(0, moneyness) + hope).toFixed(2));
}
