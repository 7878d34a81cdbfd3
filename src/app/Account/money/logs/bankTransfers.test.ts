/*
 * Checks the totals and the filter for bank transfers on plain rows, without rendering a page. The
 * rows start as an approved deposit in HKD, and a case names just what differs from that.
 */
import { readPage } from '@/components/PagedList/readers';
import type { DepositRow } from '@/services/http/api/capital';
import { type BankTransferFilter, creditedTotals, passes } from './bankTransfers';

/**
 * The changes are spread last so that they win. The cast is needed because the other fields of a
 * row are left out.
 */
const row = (changes: Partial<DepositRow>) =>
  ({ paymentDirection: 'IN', capitalAccountCurrency: 'HKD', checked: '审核通过', ...changes }) as DepositRow;

it('adds up the credited amounts without rounding errors, also those with separators', () => {
  // As plain numbers 0.1 + 0.2 would give 0.30000000000000004. The two rows of 500 are not
  // credited and must not count.
  const page = [
    row({ paymentAmount: 0.1 }),
    row({ paymentAmount: '0.2', checked: '无需审批' }),
    row({ paymentAmount: 500, checked: '待复核 - 复核资金流水' }),
    row({ paymentAmount: 500, checked: '废弃' }),
    row({ paymentAmount: '9,999,999,999.99', capitalAccountCurrency: 'CNY' }),
    row({ paymentAmount: 5, capitalAccountCurrency: 'USD' }),
    row({ paymentAmount: undefined, capitalAccountCurrency: 'USD' }),
  ];
  // One unknown amount makes the USD total undefined rather than 5. The order is that of the
  // currency list, not of the rows.
  expect(creditedTotals(readPage({ page }).rows ?? [])).toEqual([
    { currency: 'HKD', total: '0.3' },
    { currency: 'USD', total: undefined },
    { currency: 'CNY', total: '9999999999.99' },
  ]);
});

it.each<[Partial<BankTransferFilter>, boolean]>([
  [{}, true],
  [{ left: 'IN', center: 'HKD', right: 'REVIEWED' }, true],
  [{ left: 'OUT' }, false],
  [{ center: 'CNY' }, false],
  [{ right: 'ABANDON' }, false],
  [{ dateRange: { startDate: '2025-03-06', endDate: '2025-03-07' } }, false],
])('an approved deposit of 5 March in HKD matches %j: %s', (filter, isShown) => {
  // Lets every row pass, so a case fails through the one value it sets.
  const none = { dateRange: { startDate: null, endDate: null }, left: 'all', center: 'all', right: 'all' };
  expect(passes(row({ paymentTime: '2025-03-05 23:59:00' }), { ...none, ...filter })).toBe(isShown);
});

it('finds all deposits with the status "待复核", whatever text follows it', () => {
  const waiting = {
    dateRange: { startDate: null, endDate: null },
    left: 'all',
    center: 'all',
    right: 'TO_BE_REVIEWED',
  };
  const states = ['待复核 - 复核资金流水', '待复核 - 复核银行水单', '审核通过'] as const;
  // The first two differ after "待复核" and must both be found.
  expect(states.filter((checked) => passes(row({ checked }), waiting))).toEqual(states.slice(0, 2));
});
