/*
 * Draws one cash flow as a card with its name, amount, time and remark; without a `remark` of its
 * own the flow's comment is used.
 */
import type { CapitalFlowRecord } from '@/services/http/api/capital';
import { recordTime } from '@/utils/chinaTime';
import { formatMoney } from '@/utils/number';
import { AmountText, RecordCard } from '../../components/RecordCard';

/** One cash flow in an account's log. */
export function FlowCard({ flow, remark = flow.comment }: FlowCardProps) {
  const { displayName, amount, currency, paymentTime } = flow;
  // `String` comes before `||`, so a remark of 0 shows as "0" while an empty one becomes "--".
  return (
    <RecordCard
      title={String(displayName || '--')}
      right={<AmountText text={formatMoney(amount, currency)} />}
      fields={[
        { label: '申请时间', value: recordTime(paymentTime) },
        { label: '备注', value: String(remark ?? '') || '--' },
      ]}
    />
  );
}

interface FlowCardProps {
  flow: CapitalFlowRecord;
  /** Replaces the flow's comment. */
  remark?: string | number;
}
