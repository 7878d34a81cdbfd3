/*
 * Loads a log of transfers through the `call` of its parent and filters it by date and review
 * status. The filter bar writes to the filter state, which decides both the page size of
 * `useRecords` and which of the loaded rows are passed on to `RecordLog`. `toCard` supplies the
 * title and fields of each card, and this component adds the review mark and the time of the
 * application. A rejected record passes its id to the mark, so that a press can show the reason.
 */
import { type ReactNode, useState } from 'react';
import { EMPTY_RANGE } from '@/components/AnimatedCalendar/range';
import {
  type SearchFilterItem,
  TimeAndStatusSearchContent,
} from '@/components/ListFilterBar/TimeAndStatusSearchContent';
import { readPage } from '@/components/PagedList/readers';
import { useRecords } from '@/components/PagedList/useRecords';
import { TransferStatus } from '@/config/capitalFlows';
import type { TransferLogQuery, TransferRow } from '@/services/http/api/capital';
import type { BackOfficePage } from '@/services/http/api/records';
import type { ApiCall } from '@/services/http/types';
import { recordTime } from '@/utils/chinaTime';
import { RecordCard } from '../RecordCard';
import { isWithin } from './isWithin';
import { RecordLog } from './RecordLog';
import { ReviewMark } from './ReviewMark';

const PAGE_SIZE = 20;
/** The server can't filter by date or review status, so all records are loaded and filtered here. */
const ALL = 10_000;
/**
 * Matches the initial values in `filterItems`, so the bar and the list start out in agreement.
 */
const NO_FILTER = { dateRange: EMPTY_RANGE, statusFilter: 'all' };

interface TransferRecordsProps<Query> {
  title: string;
  statusLabel: string;
  emptyText: string;
  above?: ReactNode;
  /**
   * The parent's query leaves out `page` and `pageSize`, which the list supplies.
   */
  call: ApiCall<Query & Pick<TransferLogQuery, 'page' | 'pageSize'>, BackOfficePage<TransferRow>>;
  query: Query;
  /** Removes records that the server returns although they don't match the query. */
  isWanted?: (row: TransferRow) => boolean;
  toCard: (row: TransferRow) => { title: ReactNode; fields: { label: string; value: string }[] };
}

/** Transfers between a customer's accounts, and currency exchanges, filtered by date and review status. */
export function TransferRecords<Query extends object>({
  title,
  statusLabel,
  emptyText,
  above,
  call,
  query,
  isWanted = () => true,
  toCard,
}: TransferRecordsProps<Query>) {
  const [{ dateRange, statusFilter }, setFilter] = useState(NO_FILTER);
  // A start date alone already switches to loading everything, although `isWithin` excludes
  // nothing until the end date is set, too.
  const isFiltered = statusFilter !== 'all' || dateRange.startDate !== null;
  const list = useRecords({
    call,
    read: readPage<TransferRow>,
    query,
    pageSize: isFiltered ? ALL : PAGE_SIZE,
    idOf: ({ id }) => id,
    topics: ['FUND_UPDATE', 'ORDER_FUND_UPDATE'],
    prepare: (rows) => rows.filter(isWanted),
  });
  // Both conditions must hold: with 2025-03-05 as the only day and the status ABANDON, a rejected
  // record of 2025-03-06 is left out. `isWanted` has no part here, as it is applied in `prepare`.
  const rows = list.rows.filter(
    ({ transferDate, approvalStatus }) =>
      isWithin(dateRange, transferDate) && (statusFilter === 'all' || approvalStatus === statusFilter),
  );
  // In `list`, `rows` must follow the spread, or the unfiltered rows would replace the filtered
  // ones. `filterKey` changes with the status and either date, for example to "ABANDON 2025-03-05
  // 2025-03-05".
  return (
    <RecordLog
      title={title}
      filterBar={<TimeAndStatusSearchContent items={filterItems(statusLabel)} handleOrderList={setFilter} />}
      above={above}
      list={{ ...list, rows }}
      filterKey={`${statusFilter} ${dateRange.startDate} ${dateRange.endDate}`}
      emptyText={emptyText}
      endText="没有更多数据了"
      renderRecord={(row) => {
        const { title: cardTitle, fields } = toCard(row);
        const { id, approvalStatus, createdAt } = row;
        // Only ABANDON passes an id, which is what makes the mark pressable. A status without a
        // text in `TransferStatus` is shown as "--".
        return (
          <RecordCard
            title={cardTitle}
            right={
              <ReviewMark
                text={TransferStatus[approvalStatus] ?? '--'}
                status={approvalStatus}
                refusedId={approvalStatus === 'ABANDON' ? id : undefined}
              />
            }
            fields={[...fields, { label: '申请时间', value: recordTime(createdAt) }]}
          />
        );
      }}
    />
  );
}

/**
 * The names must equal the keys of the filter state, because the bar gets `setFilter` itself as
 * its handler. `as const` keeps them as literal types, and `satisfies` still checks each item.
 */
const filterItems = (label: string) =>
  [
    { type: 'date-range', name: 'dateRange', label: '选择日期范围', initialValue: EMPTY_RANGE, width: '75%' },
    { type: 'status-filter', name: 'statusFilter', label, initialValue: 'all', options: TransferStatus, width: '25%' },
  ] as const satisfies SearchFilterItem[];
