/*
 * Lists the cash flows of the capital accounts under a filter bar for dates, flow type and
 * currency. A change in the bar replaces the filter state, the state becomes the query for
 * `useRecords`, and the flows that come back are drawn as cards with the remark cut out of their
 * comment.
 */
import { useState } from 'react';
import { chinaToday, type DateRange, rollingRange } from '@/components/AnimatedCalendar/range';
import { TimeAndStatusModalSearchContent } from '@/components/ListFilterBar/TimeAndStatusModalSearchContent';
import type { SearchFilterItem } from '@/components/ListFilterBar/TimeAndStatusSearchContent';
import { readPage } from '@/components/PagedList/readers';
import { useRecords } from '@/components/PagedList/useRecords';
import { CapitalFlowTypesEnum } from '@/config/capitalFlows';
import { type Currency, CurrencyFilterEnum } from '@/config/currencies';
import type { CapitalFlowRecord } from '@/services/http/api/capital';
import { getCapitalFlowLogApi } from '../../components/records/capitalRecords';
import { RecordLog } from '../../components/records/RecordLog';
import { FlowCard } from './FlowCard';
import { flowDates } from './flowDates';

/** All cash flows of the capital accounts. */
export function CapitalFlowLog() {
  // Worked out once per mount, so the bar's initial value and the first query share one range.
  const [lastWeek] = useState(() => rollingRange('week', chinaToday()));
  // The keys have to equal the `name`s in `filterItems`, since the bar's values replace this whole
  // object.
  const [{ dateRange, capitalFlowTypes: flowType, currency }, setFilter] = useState({
    dateRange: lastWeek,
    capitalFlowTypes: 'all',
    currency: 'all',
  });
  const list = useRecords({
    // The dates are computed on sending, not on rendering: a page left open past midnight asks up
    // to the new day.
    call: ({ dateRange, ...query }, options) => getCapitalFlowLogApi({ ...query, ...flowDates(dateRange) }, options),
    read: readPage<CapitalFlowRecord>,
    query: {
      dateRange,
      capitalFlowTypes: flowType === 'all' ? undefined : [flowType],
      currencies: currency === 'all' ? undefined : [currency as Currency],
    },
    pageSize: 10,
    idOf: ({ id }) => id,
    topics: ['FUND_UPDATE'],
  });
  return (
    <RecordLog
      title="资金记录"
      filterBar={<TimeAndStatusModalSearchContent items={filterItems(lastWeek)} handleOrderList={setFilter} />}
      list={list}
      emptyText="暂无资金记录"
      endText="已加载全部数据"
      renderRecord={(flow) => <FlowCard flow={flow} remark={remarkIn(flow)} />}
    />
  );
}

/** The comment may start with the name of the flow, separated by "&". */
function remarkIn({ comment }: CapitalFlowRecord): string | undefined {
  // "分红&XYZ" gives "XYZ", "分红&" gives "-", and a text without "&" is returned whole. `String` is
  // needed because a comment can arrive as a number.
  const [first, remark] = String(comment ?? '').split('&');
  return remark === undefined ? first : remark || '-';
}

/** In the same order as in the other logs. */
const { all, CAPITAL_EXCHANGE, CAPITAL_DEPOSIT, CAPITAL_TRANSFER, CAPITAL_WITHDRAWAL, CAPITAL_ADJUST, TRS_WITHDRAWAL } =
  CapitalFlowTypesEnum;
const FLOW_TYPES = {
  all,
  CAPITAL_EXCHANGE,
  CAPITAL_DEPOSIT,
  CAPITAL_TRANSFER,
  CAPITAL_WITHDRAWAL,
  CAPITAL_ADJUST,
  TRS_WITHDRAWAL,
};

/**
 * The initial values must match the initial state above, or the bar would show another filter than
 * the list uses.
 */
const filterItems = (dateRange: DateRange) =>
  [
    { type: 'date-range', name: 'dateRange', label: '选择日期范围', initialValue: dateRange, isClearShow: false },
    { type: 'status-filter', name: 'capitalFlowTypes', label: '资金类别', initialValue: 'all', options: FLOW_TYPES },
    { type: 'status-filter', name: 'currency', label: '币种', initialValue: 'all', options: CurrencyFilterEnum },
  ] as const satisfies SearchFilterItem[];
