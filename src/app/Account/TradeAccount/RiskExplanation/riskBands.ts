import type { RiskControlLine } from '@/services/http/api/accounts';
import { readDecimal } from '@/utils/number';

/** One state of an account's risk, with the range of the risk indicator in which it applies. */
export interface RiskBand {
  name: string;
  color?: string;
  range?: string;
}

interface RiskRules {
  lines: RiskControlLine[];
  /** Danger lies below the lines instead of above them. */
  isMarginMode: boolean;
  /** Names what is measured. */
  indicator: string;
}

/** The states from the safe one to the most dangerous. */
export function riskBands({ lines, isMarginMode, indicator }: RiskRules): RiskBand[] {
  const value = ({ rejectThreshold }: RiskControlLine) => readDecimal(rejectThreshold)?.toNumber() ?? 0;
  const ordered = [...lines].sort((one, other) => (value(one) - value(other)) * (isMarginMode ? -1 : 1));
  const limits = ordered.map(({ rejectThreshold }) => percentOf(rejectThreshold));
  const [safeLimit] = limits;
  return [
    { name: '安全', color: '#52c41a', range: safeLimit && `${indicator} ${isMarginMode ? '≥' : '≤'} ${safeLimit}` },
    ...ordered.map(({ ruleName, riskControlColorCode }, index) => ({
      name: ruleName,
      color: riskControlColorCode,
      range: rangeBetween({ limit: limits[index], next: limits[index + 1], isLast: index === limits.length - 1 }),
    })),
  ];

  function rangeBetween({ limit, next, isLast }: { limit?: string; next?: string; isLast: boolean }) {
    if (!limit) return undefined;
    if (isLast) return `${indicator} ${isMarginMode ? '<' : '>'} ${limit}`;
    if (!next) return undefined;
    return isMarginMode ? `${next} ≤ ${indicator} < ${limit}` : `${limit} < ${indicator} ≤ ${next}`;
  }
}

const percentOf = (threshold: unknown) => {
  const fraction = readDecimal(threshold);
  return fraction ? `${fraction.times(100).toFixed(2)}%` : undefined;
};
