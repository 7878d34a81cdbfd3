/*
 * Shows a party's bank deposits and withdrawals as cards, with a filter bar and, for deposits, the
 * totals credited. The query names only the party; date, type, currency and review state are
 * applied to the loaded rows, so another filter doesn't change the query. The bar writes the
 * filter state, and the rows that pass it feed both the cards and the totals, which therefore
 * agree.
 */
import { useState } from 'react';
import { EMPTY_RANGE } from '@/components/AnimatedCalendar/range';
import { FieldsCard } from '@/components/FieldsCard';
import { TimeAndStatusModalSearchContent } from '@/components/ListFilterBar/TimeAndStatusModalSearchContent';
import type { SearchFilterItem } from '@/components/ListFilterBar/TimeAndStatusSearchContent';
import { readPage } from '@/components/PagedList/readers';
import { useRecords } from '@/components/PagedList/useRecords';
import { CurrencyFilterEnum, CurrencyText } from '@/config/currencies';
import { useRoute } from '@/navigation/useRoute';
import { type DepositRow, getOutCapitalLogListApi } from '@/services/http/api/capital';
import { recordTime } from '@/utils/chinaTime';
import { formatMoney } from '@/utils/number';
import { RecordCard } from '../../components/RecordCard';
import { RecordLog } from '../../components/records/RecordLog';
import { ReviewMark } from '../../components/records/ReviewMark';
import { CurrencyList } from '../CurrencyList';
import { type BankTransferFilter, creditedTotals, passes, reviewOf, reviewStates } from './bankTransfers';

/** The customer's deposits from a bank and withdrawals to one. */
export function BankTransferLog() {
  const { partyId, paymentDirection } = useRoute<'DrawOrSaveCapitalLogScreen'>().params;
  // Starts with the direction from the route. filterItems gets the same value, so the bar and the
  // list agree before the customer has chosen anything.
  const [filter, setFilter] = useState<BankTransferFilter>({
    dateRange: EMPTY_RANGE,
    left: paymentDirection,
    center: 'all',
    right: 'all',
  });
  const list = useRecords({
    call: getOutCapitalLogListApi,
    read: readPage<DepositRow>,
    query: { partyId },
    pageSize: 100_000, // all of them, for the totals
    idOf: ({ id }) => id,
    topics: ['FUND_UPDATE'],
  });
  const rows = list.rows.filter((row) => passes(row, filter));
  // Prevents an empty total from showing before the first answer. Rows already present keep the
  // totals visible whatever the state; without rows they wait until the list is idle.
  const isLoaded = list.rows.length > 0 || list.state === 'idle';
  // The filtered rows replace those of the list, while its other properties pass through
  // unchanged. The filter is an object, so it is turned into a string that changes only with its
  // content.
  return (
    <RecordLog
      title="资金记录"
      filterBar={<TimeAndStatusModalSearchContent items={filterItems(paymentDirection)} handleOrderList={setFilter} />}
      summary={filter.left === 'IN' && isLoaded ? <CreditedTotals rows={rows} /> : null}
      list={{ ...list, rows }}
      filterKey={JSON.stringify(filter)}
      emptyText={emptyTexts[filter.left] ?? '暂无资金记录~'}
      renderRecord={(row) => <BankTransferCard row={row} />}
    />
  );
}

/**
 * Gets the rows after filtering, so choosing one currency or a shorter period narrows the totals
 * too.
 */
function CreditedTotals({ rows }: { rows: readonly DepositRow[] }) {
  const list = creditedTotals(rows).map(({ currency, total }) => ({
    currency,
    label: CurrencyText[currency],
    content: formatMoney(total, currency),
  }));
  return <FieldsCard title="到账总额" list={[{ type: 'custom', content: <CurrencyList list={list} /> }]} />;
}

/**
 * A direction other than "IN" is presented as a withdrawal. The business id is handed to the
 * review mark only for the status "ABANDON".
 */
function BankTransferCard({ row }: { row: DepositRow }) {
  const { paymentDirection, paymentAmount, capitalAccountCurrency, bankName, paymentTime, businessId } = row;
  const isDeposit = paymentDirection === 'IN';
  const { text, status } = reviewOf(row);
  return (
    <RecordCard
      title={isDeposit ? '存入资金' : '提取资金'}
      right={<ReviewMark text={text} status={status} refusedId={status === 'ABANDON' ? businessId : undefined} />}
      fields={[
        { label: isDeposit ? '存入金额' : '提取金额', value: formatMoney(paymentAmount, capitalAccountCurrency) },
        { label: '银行名称', value: bankName || '--' },
        { label: '申请时间', value: recordTime(paymentTime) },
      ]}
    />
  );
}

const DIRECTIONS = { all: '全部记录', IN: '存入资金', OUT: '提取资金' };
/**
 * "all" has no entry, so the general text is used for it.
 */
const emptyTexts: Record<string, string | undefined> = { IN: '暂无存入记录~', OUT: '暂无提取记录~' };

/**
 * The names must equal the keys of the filter state, because the bar's result is passed straight
 * to setFilter. The initial values repeat those of that state and have to change together with
 * them.
 */
const filterItems = (direction: string) =>
  [
    { type: 'date-range', name: 'dateRange', label: '选择日期范围', initialValue: EMPTY_RANGE },
    { type: 'status-filter', name: 'left', label: '记录类型', initialValue: direction, options: DIRECTIONS },
    { type: 'status-filter', name: 'center', label: '币种', initialValue: 'all', options: CurrencyFilterEnum },
    { type: 'status-filter', name: 'right', label: '审核状态', initialValue: 'all', options: reviewStates },
  ] as const satisfies SearchFilterItem[];
