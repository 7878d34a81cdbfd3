/*
 * Loads the transfer records of one party and shows them as a table of payee, currency, review
 * state, and amount with date. The party id from the route is used twice, in the query and as a
 * filter on the answer. useRecords supplies the rows, and the column definitions further down turn
 * their fields into cells.
 */
import { StyleSheet, Text, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { CustomTable } from '@/components/CustomTable';
import type { TableColumn } from '@/components/CustomTable/types';
import { readPage } from '@/components/PagedList/readers';
import { useRecords } from '@/components/PagedList/useRecords';
import { TwoNumbers } from '@/components/TwoNumbers';
import { table } from '@/config/table';
import { useRoute } from '@/navigation/useRoute';
import { getCapitalTransferLogListApi, type TransferRow } from '@/services/http/api/capital';
import { useGlobalStore } from '@/stores/global';
import { recordTime } from '@/utils/chinaTime';
import { isSameId } from '@/utils/id';
import { formatAmount } from '@/utils/number';

/** All transfers out of a trade account in one table. */
export function AllTransfersOutLog() {
  // The defaults only affect the line that names the paying account; partyId has none and must
  // come with the route.
  const { partyId, accountDisplayName = '--', currency = '' } = useRoute<'SaveCapitalLog'>().params;
  const colors = useGlobalStore((state) => state.colors);
  // One page holds up to 10,000 records.
  const list = useRecords({
    call: getCapitalTransferLogListApi,
    read: readPage<TransferRow>,
    query: { partyId },
    pageSize: 10_000,
    idOf: ({ id }) => id,
    topics: ['FUND_UPDATE', 'ORDER_FUND_UPDATE'],
    // Rows of another party are dropped even if the answer contains them.
    prepare: (rows) => rows.filter((row) => isSameId(row.partyId, partyId)),
  });
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader isBack leftComponent="划转记录" />
      <Text style={[styles.payer, { color: colors.text }]}>
        {`划出账户：交易账户(${accountDisplayName}) ${currency}`}
      </Text>
      <CustomTable list={list} columns={columns} noDataTitle="暂无划入记录~" headerRadius />
    </View>
  );
}

const reviewStates = table({
  NO_TO_REVIEWED: '无需审批',
  ROLLBACK: '待修改',
  REVIEWED: '审核通过',
  TO_BE_REVIEWED: '待复核',
  ABANDON: '废弃',
});

/**
 * The widths add up to the full table: 28 + 15 + 25 + 32 = 100%.
 */
const columns: TableColumn<TransferRow>[] = [
  { title: '划入账户', dataIndex: 'partyName2', width: '28%' },
  { title: '币种', dataIndex: 'transferInCapitalAccountCurrency', width: '15%' },
  {
    title: '审批状态',
    dataIndex: 'approvalStatus',
    width: '25%',
    position: 'center',
    // A status without an entry leaves the cell blank instead of showing its code.
    render: (status) => reviewStates[status] ?? '',
  },
  {
    title: ['金额', '划转日期'],
    dataIndex: 'transferInAmount',
    width: '32%',
    position: 'flex-end',
    // The second argument is the whole row, needed here for the date below the amount.
    render: (amount, { transferDate }) => <TwoNumbers top={formatAmount(amount)} bottom={recordTime(transferDate)} />,
  },
];

const styles = StyleSheet.create({ page: { flex: 1 }, payer: { padding: 12, fontSize: 14, lineHeight: 20 } });
