/*
 * Lists the applications of one trade account, page by page. The route's `type` selects an entry
 * of `recordKinds`, which supplies the title, the request, the operation types to ask for and the
 * fields of a card. `usePagedList` loads the records with these, and each becomes a `RecordCard`
 * with its approval status and time of application.
 */
import { StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { PagedList } from '@/components/PagedList';
import { readContent } from '@/components/PagedList/readers';
import { usePagedList } from '@/components/PagedList/usePagedList';
import { StateMark } from '@/components/StateMark';
import { table } from '@/config/table';
import { useRoute } from '@/navigation/useRoute';
import type { OperationRecord } from '@/services/http/api/operations';
import { useGlobalStore } from '@/stores/global';
import { RecordCard } from '../../../components/RecordCard';
import { recordKinds } from './recordKinds';

/** What the account has applied for, one kind of application at a time. */
export function ApplicationRecords() {
  const { accountDetail, type } = useRoute<'ApplicationRecords'>().params;
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  const { title, call, operationTypes, toFields } = recordKinds[type];
  // Asks for 10 records at a time, limited to this account and to the operation types of the
  // chosen kind.
  const list = usePagedList({
    call,
    read: readContent<OperationRecord>,
    query: { partyIds: [accountDetail.partyId ?? ''], triggerByUser: true as const, operationTypes },
    pageSize: 10,
    // Falls back to `recordId` only if `id` is null or undefined.
    idOf: ({ id, recordId }) => id ?? recordId,
  });
  // REVIEWED shows as "已通过" in blue; a status that isn't in `statuses` shows as its own text
  // without a colour, and a missing one as "--".
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <CustomHeader isBack leftComponent="申请记录" />
      <PagedList
        list={list}
        emptyText="暂无数据"
        endText="已加载全部数据"
        contentContainerStyle={styles.records}
        renderItem={({ item }) => (
          <RecordCard
            title={title}
            right={<StateMark {...(statuses[item.approvalStatus] ?? { text: item.approvalStatus ?? '--' })} />}
            fields={[...toFields(item), { label: '申请时间', value: item.applyDateTime ?? '--' }]}
          />
        )}
      />
    </View>
  );
}

/** Any other status shows as the server calls it. */
const statuses = table({
  NO_TO_REVIEWED: { text: '无需审批', color: 'rgb(99, 111, 132)' },
  ROLLBACK: { text: '已拒绝', color: 'rgb(234, 83, 80)' },
  REVIEWED: { text: '已通过', color: 'rgb(16, 142, 233)' },
  TO_BE_REVIEWED: { text: '审批中', color: 'rgb(233, 157, 66)' },
});

const styles = StyleSheet.create({
  page: { flex: 1 },
  records: { gap: 12, padding: 12 },
});
