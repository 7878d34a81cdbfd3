/*
 * Checks the field values that each kind of application shows, including the texts for missing
 * amounts and for a rejection.
 */
import type { OperationRecord } from '@/services/http/api/operations';
import { recordKinds } from './recordKinds';

/**
 * The defaults stand before the spread, so a case can replace them, as the one with 'ROLLBACK'
 * does. Only values are compared, in display order.
 */
const values = (kind: keyof typeof recordKinds, record: Partial<OperationRecord>) =>
  recordKinds[kind].toFields({ approvalStatus: 'REVIEWED', applyDateTime: '', ...record }).map(({ value }) => value);

it('shows the details of an application', () => {
  const raised = { amountBeforeAdjustment: '900', amountAfterAdjustment: 1000.5, applyAmount: 100.5 };
  expect(values('creditLimit', raised)).toEqual(['增加金额', '100.50']);
  // The direction follows from 1000 falling to 900; without an `applyAmount` the amount is '-'.
  expect(values('creditLimit', { amountBeforeAdjustment: '1000', amountAfterAdjustment: '900' })).toEqual([
    '减少金额',
    '-',
  ]);
  expect(values('optionCreditLimit', { businessType: 'OPTION', applyAmount: '0' })).toEqual(['期权', '人民币', '0.00']);

  const limit = { instrumentName: '砚池文创', instrumentId: '609001.SH', limit: 900000, currency: 'CNY' as const };
  // The reason is left out although the record has one, because the default status is 'REVIEWED'.
  expect(values('limitAdjustment', { ...limit, rejectReason: '波动较大' })).toEqual([
    '砚池文创',
    '609001',
    '900000 CNY',
  ]);
  expect(values('limitAdjustment', { approvalStatus: 'ROLLBACK', rejectReason: '波动较大' })).toContain('波动较大');
});
