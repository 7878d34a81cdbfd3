import type { DateRange } from '@/components/AnimatedCalendar';
import type { Currency } from '@/config/currencies';
import type { DepositRow } from '@/services/http/api/capital';
import { preciseAdditionWithBigNumber } from '@/utils/number';
import { isWithin } from '../../../components/records/recordTime';

/** As the filter bar reports it: direction, currency and state of the review, each "all" or one of the server's words. */
export interface DepositFilter {
  dateRange: DateRange;
  left: string;
  center: string;
  right: string;
}

export const passes = (row: DepositRow, { dateRange, left, center, right }: DepositFilter): boolean =>
  isWithin(dateRange, row.paymentTime) &&
  (left === 'all' || row.paymentDirection === left) &&
  (center === 'all' || row.capitalAccountCurrency === center) &&
  (right === 'all' || row.checked === right);

/** The server's words for a review, as options of their filter. */
export const reviewStates = {
  all: '所有状态',
  审核通过: '审核通过',
  无需审批: '无需审批',
  '待复核 - 复核资金流水': '待复核',
  废弃: '审核不通过',
};

/** With the key of its colour; another state shows as the server words it. */
export function reviewOf({ checked }: DepositRow): { text: string; status?: string } {
  if (checked === '审核通过') return { text: checked, status: 'REVIEWED' };
  if (checked === '无需审批') return { text: checked, status: 'NO_TO_REVIEWED' };
  if (checked === '废弃') return { text: '审批不通过', status: 'ABANDON' };
  const text: string = checked ?? '--';
  return text.startsWith('待复核') ? { text: '待复核', status: 'TO_BE_REVIEWED' } : { text };
}

const CURRENCIES: readonly Currency[] = ['HKD', 'USD', 'CNY'];

/** What has really arrived. */
export function creditedTotals(rows: readonly DepositRow[]) {
  const credited = rows.filter(({ checked }) => checked === '审核通过' || checked === '无需审批');
  return CURRENCIES.map((currency) => {
    const amounts = credited.filter((row) => row.capitalAccountCurrency === currency);
    return { currency, total: preciseAdditionWithBigNumber(...amounts.map(({ paymentAmount }) => paymentAmount)) };
  });
}
