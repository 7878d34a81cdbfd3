import type { DateRange } from '@/components/AnimatedCalendar';
import type { Currency } from '@/config/currencies';
import type { DepositRow } from '@/services/http/api/capital';
import { preciseAdditionWithBigNumber, readDecimal } from '@/utils/number';
import { isWithin } from '../../components/records/isWithin';

/** The values of the filter bar: direction, currency and review status. Each is "all" or a key of its options. */
export interface BankTransferFilter {
  dateRange: DateRange;
  left: string;
  center: string;
  right: string;
}

export const passes = (row: DepositRow, { dateRange, left, center, right }: BankTransferFilter): boolean =>
  isWithin(dateRange, row.paymentTime) &&
  (left === 'all' || row.paymentDirection === left) &&
  (center === 'all' || row.capitalAccountCurrency === center) &&
  (right === 'all' || reviewOf(row).status === right);

/** The options of the filter for the review status. */
export const reviewStates = {
  all: '所有状态',
  REVIEWED: '审核通过',
  NO_TO_REVIEWED: '无需审批',
  TO_BE_REVIEWED: '待复核',
  ABANDON: '审核不通过',
};

/** The review status with the key of its colour; unknown ones are shown as the server sends them. */
export function reviewOf({ checked }: DepositRow): { text: string; status?: string } {
  if (checked === '审核通过') return { text: checked, status: 'REVIEWED' };
  if (checked === '无需审批') return { text: checked, status: 'NO_TO_REVIEWED' };
  if (checked === '废弃') return { text: '审批不通过', status: 'ABANDON' };
  const text: string = checked ?? '--';
  return text.startsWith('待复核') ? { text: '待复核', status: 'TO_BE_REVIEWED' } : { text };
}

const CURRENCIES: readonly Currency[] = ['HKD', 'USD', 'CNY'];

/** The totals of credited transfers; undefined if one of their amounts is unknown. */
export function creditedTotals(rows: readonly DepositRow[]) {
  const credited = rows.filter(({ checked }) => checked === '审核通过' || checked === '无需审批');
  return CURRENCIES.map((currency) => {
    const amounts = credited
      .filter((row) => row.capitalAccountCurrency === currency)
      .map(({ paymentAmount }) => paymentAmount);
    return { currency, total: amounts.every(readDecimal) ? preciseAdditionWithBigNumber(...amounts) : undefined };
  });
}
