import type { CapitalFlowRecord } from '@/services/http/api/capital';
import { formatMoney } from '@/utils/number';
import { AmountText, RecordCard } from './RecordCard';
import { recordTime } from './records/recordTime';

/** One movement of money in the log of an account. */
export function FlowCard({ flow: { displayName, amount, currency, paymentTime, comment } }: FlowCardProps) {
  return (
    <RecordCard
      title={displayName || '--'}
      right={<AmountText text={formatMoney(amount, currency)} />}
      fields={[
        { label: '申请时间', value: recordTime(paymentTime) },
        { label: '备注', value: remarkIn(comment) },
      ]}
    />
  );
}

interface FlowCardProps {
  flow: CapitalFlowRecord;
}

/** The server may put the name of the flow before the remark. */
function remarkIn(comment: string | undefined): string {
  const [first, remark] = comment?.split('&') ?? [];
  return remark === undefined ? first || '--' : remark || '-';
}
