import type { RiskControlLine } from '@/services/http/api/accounts';
import { readDecimal } from '@/utils/number';

/** A risk status, with the range of the risk indicator in which it applies. */
export interface RiskBand {
  name: string;
  color?: string;
  range?: string;
}

interface RiskRules {
  lines: RiskControlLine[];
  /** In this mode, values below the thresholds are dangerous instead of those above. */
  isMarginMode: boolean;
  /** The name of the risk indicator. */
  indicator: string;
}

/** All risk statuses, the safest first. */
export function riskBands({ lines, isMarginMode, indicator }: RiskRules): RiskBand[] {
  const value = ({ rejectThreshold }: RiskControlLine) => readDecimal(rejectThreshold)?.toNumber() ?? 0;
  const ordered = [...lines].sort((one, other) => (value(one) - value(other)) * (isMarginMode ? -1 : 1));
  const limits = ordered.map(({ rejectThreshold }) => percentOf(rejectThreshold));
  const [safeLimit] = limits;

  /** From the threshold of this status to that of the next; the last one is open-ended. */
  const rangeOf = (index: number) => {
    const [limit, next] = [limits[index], limits[index + 1]];
    if (!limit) return undefined;
    if (index === limits.length - 1) return `${indicator} ${isMarginMode ? '<' : '>'} ${limit}`;
    if (!next) return undefined;
    return isMarginMode ? `${next} ≤ ${indicator} < ${limit}` : `${limit} < ${indicator} ≤ ${next}`;
  };

  return [
    { name: '安全', color: '#52c41a', range: safeLimit && `${indicator} ${isMarginMode ? '≥' : '≤'} ${safeLimit}` },
    ...ordered.map(({ ruleName, riskControlColorCode }, index) => ({
      name: ruleName,
      color: riskControlColorCode,
      range: rangeOf(index),
    })),
  ];
}

const percentOf = (threshold: unknown) => {
  const fraction = readDecimal(threshold);
  return fraction ? `${fraction.times(100).toFixed(2)}%` : undefined;
};
