/*
 * Lists the cash flows of one trade account, limited to the business given by the route. The
 * filter state starts from a fixed initial filter that also fills the bar, and `useRecords` gets
 * it together with the account and the business. The business decides as well which flow types can
 * be chosen.
 */
import { useState } from 'react';
import { chinaToday, type DateRange, rollingRange } from '@/components/AnimatedCalendar/range';
import {
  type SearchFilterItem,
  TimeAndStatusSearchContent,
} from '@/components/ListFilterBar/TimeAndStatusSearchContent';
import { readPage } from '@/components/PagedList/readers';
import { useRecords } from '@/components/PagedList/useRecords';
import type { AccountBusinessType } from '@/config/accountTypes';
import { CapitalFlowTypesEnum } from '@/config/capitalFlows';
import { useRoute } from '@/navigation/useRoute';
import { type CapitalFlowRecord, getCapitalFlowsApi } from '@/services/http/api/capital';
import { RecordLog } from '../../components/records/RecordLog';
import { usePageAccount } from '../../components/usePageAccount';
import { FlowCard } from './FlowCard';
import { flowDates } from './flowDates';

/**
 * What the bar hands back: the fields are named like its items, and the flow type is "all" or a
 * key of `CapitalFlowTypesEnum`.
 */
interface FlowFilter {
  dateRange: DateRange;
  capitalFlowTypes: string;
}

/** The cash flows of a trade account for one business. */
export function TradeFlowLog() {
  const { moduleType = 'SWAP' } = useRoute<'TrsFlowLog'>().params;
  const { partyId = '' } = usePageAccount();
  // Kept apart from the current filter, because the bar goes on getting the initial values after
  // the customer has chosen others.
  const [initialFilter] = useState<FlowFilter>(() => ({
    dateRange: rollingRange('week', chinaToday()),
    capitalFlowTypes: 'all',
  }));
  const [{ dateRange, capitalFlowTypes: flowType }, setFilter] = useState(initialFilter);
  // "all" becomes undefined instead of being sent as a type, while the business always restricts
  // the query. The range is turned into dates at each call, so it moves on with the day.
  const list = useRecords({
    call: ({ dateRange, ...query }, options) => getCapitalFlowsApi({ ...query, ...flowDates(dateRange) }, options),
    read: readPage<CapitalFlowRecord>,
    query: {
      partyId,
      dateRange,
      capitalFlowTypes: flowType === 'all' ? undefined : [flowType],
      businessTypes: [moduleType],
    },
    pageSize: 10,
    idOf: ({ id }) => id,
    topics: ['ORDER_FUND_UPDATE'],
  });
  // Parts in round brackets are cut from the name, so "分红(ABC)" shows as "分红". This is done on a
  // copy, which leaves the record in the list as it came. No remark is passed, so the card shows
  // the comment uncut.
  return (
    <RecordLog
      title="资金流水"
      filterBar={
        <TimeAndStatusSearchContent items={filterItems(initialFilter, moduleType)} handleOrderList={setFilter} />
      }
      list={list}
      emptyText="暂无资金流水"
      renderRecord={(flow) => (
        <FlowCard flow={{ ...flow, displayName: String(flow.displayName ?? '').replace(/\([^)]*\)/g, '') }} />
      )}
    />
  );
}

/**
 * "all" must be among them, since the filter starts with it.
 */
const COMMON = ['all', 'CAPITAL_TRANSFER', 'TRS_WITHDRAWAL'];
/**
 * The `Record` type demands a list for each business, so a new one can't be forgotten here.
 */
const FLOW_TYPES: Record<AccountBusinessType, readonly string[]> = {
  SWAP: [
    ...COMMON,
    'INTEREST_DEDUCTION',
    'DIVIDEND',
    'CAPITAL_ADJUST',
    'BUY_FEE',
    'SELL_FEE',
    'BUY_AMOUNT',
    'SELL_AMOUNT',
  ],
  OPTION: [...COMMON, 'PREMIUM', 'PAYMENT_OPTION', 'EXTENSION_FEE'],
};

/**
 * The lists in `FLOW_TYPES` only say which types are allowed. The order and the values come from
 * the enum, so rearranging a list changes nothing on the screen, and a name that the enum lacks
 * yields no option.
 */
const filterItems = ({ dateRange, capitalFlowTypes }: FlowFilter, business: AccountBusinessType) =>
  [
    {
      type: 'date-range',
      name: 'dateRange',
      label: '选择日期范围',
      initialValue: dateRange,
      isClearShow: false,
      width: '75%',
    },
    {
      type: 'status-filter',
      name: 'capitalFlowTypes',
      label: '订单状态',
      initialValue: capitalFlowTypes,
      // in the same order as in the other logs
      options: Object.fromEntries(
        Object.entries(CapitalFlowTypesEnum).filter(([flowType]) => FLOW_TYPES[business].includes(flowType)),
      ),
      width: '25%',
    },
  ] as const satisfies SearchFilterItem[];
