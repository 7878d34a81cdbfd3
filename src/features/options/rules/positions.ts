import { BigNumber } from 'bignumber.js';
import { HKCanClosePosition } from '@/config/orderTypes';
import type { OptionTrade } from '@/services/http/api/options';
import { splitInstrumentId } from '@/utils/instrument';
import { readDecimal } from '@/utils/number';
import { type SortChoice, sortRows } from '@/utils/rowSorting';

/** The underlying of a position, as far as the server has sent it. */
export const underlyingOf = ({ products }: OptionTrade) => ({
  ...products?.[0],
  instrumentId: products?.[0]?.instrumentId ?? '',
});

/** The profit of a position, realized and estimated, in yuan; null when both are unknown. */
export function netProfitOf({ estimatedNetProfit, settledNetProfit }: OptionTrade): BigNumber | null {
  const [estimated, settled] = [readDecimal(estimatedNetProfit), readDecimal(settledNetProfit)];
  return estimated && settled ? estimated.plus(settled) : (estimated ?? settled);
}

/** Converts yuan to 万, in which customers read and type sizes. */
export const inWan = (yuan: unknown): BigNumber | null => readDecimal(yuan)?.div(10_000) ?? null;

/** The closable size with all its decimals, which the customer needs to type it exactly. */
export function closableText(yuan: number): string {
  const size = new BigNumber(yuan).div(10_000);
  return `${size.toFormat(Math.max(2, size.dp() ?? 0))}万元`;
}

function isOnHongKong(position: OptionTrade): boolean {
  const { instrumentId, securityExchange, exchange } = underlyingOf(position);
  return securityExchange === 'HK' || exchange === 'HKEX' || splitInstrumentId(instrumentId).market === 'HK';
}

/** The reason why a position can't be closed; undefined when it can. */
export function closeRefusal(position: OptionTrade): string | undefined {
  if (position.contractStatus === 'CLOSE') return '该合约已了结';
  return isOnHongKong(position) && !HKCanClosePosition ? '港股标的暂不支持平仓' : undefined;
}

/** Columns that show another value than the field in their sort key; they are sorted by the shown value. */
const SHOWN: Partial<Record<string, (position: OptionTrade) => unknown>> = {
  estimatedNetProfit: netProfitOf,
  dueDate: (position) => underlyingOf(position).dueDate,
};

export function sortPositions(positions: readonly OptionTrade[], choice: SortChoice | null): readonly OptionTrade[] {
  const shownOf = SHOWN[choice?.key ?? ''];
  if (!choice || !shownOf) return sortRows(positions, choice);
  const rows = positions.map((position) => ({ position, shown: shownOf(position) }));
  return sortRows(rows, { ...choice, key: 'shown' }).map(({ position }) => position);
}
