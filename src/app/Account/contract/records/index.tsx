/*
 * Lists the applications of one account, of the kind that the route names. `recordKinds` supplies
 * the request, the filter and the specific fields for that kind; `useRecords` loads the pages, and
 * `RecordLog` draws each record as a card. Status and application time are added here, since they
 * are the same for every kind.
 */
import { readContent } from '@/components/PagedList/readers';
import { useRecords } from '@/components/PagedList/useRecords';
import { StateMark } from '@/components/StateMark';
import { table } from '@/config/table';
import { useRoute } from '@/navigation/useRoute';
import type { OperationRecord } from '@/services/http/api/operations';
import { recordTime } from '@/utils/chinaTime';
import { givenId } from '@/utils/id';
import { RecordCard } from '../../components/RecordCard';
import { RecordLog } from '../../components/records/RecordLog';
import { recordKinds } from './recordKinds';

/** The account's applications of one kind. */
export function ApplicationRecords() {
  const { accountDetail, type } = useRoute<'ApplicationRecords'>().params;
  // Kinds that don't share their request leave `operationTypes` undefined, which puts no filter in
  // the query.
  const { title, call, operationTypes, toFields } = recordKinds[type];
  const list = useRecords({
    call,
    read: readContent<OperationRecord>,
    query: { partyIds: [accountDetail.partyId ?? ''], triggerByUser: true as const, operationTypes },
    pageSize: 10,
    // Records are told apart by `id`, or by `recordId` where `givenId` finds no usable `id`.
    idOf: ({ id, recordId }) => givenId(id) ?? givenId(recordId),
  });
  // A status without an entry in `statuses` appears as its raw text, and a missing one as '--'. An
  // empty or missing application time likewise reaches `recordTime` with '--' as its second
  // argument.
  return (
    <RecordLog
      title="申请记录"
      list={list}
      emptyText="暂无数据"
      endText="已加载全部数据"
      renderRecord={(item) => (
        <RecordCard
          title={title}
          right={<StateMark {...(statuses[item.approvalStatus] ?? { text: item.approvalStatus ?? '--' })} />}
          fields={[
            ...toFields(item),
            { label: '申请时间', value: recordTime(item.applyDateTime, String(item.applyDateTime || '--')) },
          ]}
        />
      )}
    />
  );
}

/** Other statuses are shown as the server sends them. */
const statuses = table({
  NO_TO_REVIEWED: { text: '无需审批', color: 'rgb(99, 111, 132)' },
  ROLLBACK: { text: '已拒绝', color: 'rgb(234, 83, 80)' },
  REVIEWED: { text: '已通过', color: 'rgb(16, 142, 233)' },
  TO_BE_REVIEWED: { text: '审批中', color: 'rgb(233, 157, 66)' },
});
