/*
 * Lists option positions in a table that can be filtered by state and instrument. The chosen state
 * is looked up in `QUERIES` and joined with the instrument into one query, which both the table
 * and the pull-to-refresh use, so a pull reloads exactly the list on display. A different query
 * mounts a new table.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import {
  type SearchFilterItem,
  TimeAndStatusSearchContent,
} from '@/components/ListFilterBar/TimeAndStatusSearchContent';
import { PullToRefresh } from '@/components/PullToRefresh';
import { CONTRACT_STATES } from '@/config/options';
import { table } from '@/config/table';
import { PositionTable } from '@/features/options/positions/PositionTable';
import type { OptionQuery } from '@/stores/account';
import { reloadOptionList } from '@/stores/account/hooks';
import { useGlobalStore } from '@/stores/global';

/**
 * The names are the keys of `Filter`, and the initial values repeat the initial state of the
 * screen; change them together. The two expiry choices come after the spread, so their labels win
 * over equal keys in `CONTRACT_STATES`.
 */
const FILTERS = [
  {
    type: 'status-filter',
    name: 'state',
    label: '持仓状态',
    initialValue: 'all',
    options: { all: '所有状态', ...CONTRACT_STATES, EXPIRED: '已到期', NEARLY_EXPIRED: '近期到期' },
    width: '28%',
  },
  { type: 'instrument-filter', name: 'instrumentId', label: '股票代码', initialValue: null, width: '30%' },
] as const satisfies SearchFilterItem[];

/**
 * Both expiry choices are live contracts narrowed by `due`, not contract statuses of their own.
 * "all" has no row here, so it adds no condition. A new choice in the filter needs a row too, or
 * it has no condition of its own.
 */
const QUERIES = table<string, OptionQuery<'positions'>>({
  LIVE: { contractStatus: 'LIVE' },
  CLOSE: { contractStatus: 'CLOSE' },
  EXPIRED: { contractStatus: 'LIVE', due: 'past' },
  NEARLY_EXPIRED: { contractStatus: 'LIVE', due: 'soon' },
});

interface Filter {
  state: string;
  instrumentId: string | null;
}

/** All option positions of the selected trade account, open and closed. */
export function PositionListScreen() {
  const navigation = useNavigation();
  const colors = useGlobalStore((store) => store.colors);
  const [{ state, instrumentId }, setFilter] = useState<Filter>({ state: 'all', instrumentId: null });
  // "NEARLY_EXPIRED" with instrument X gives `{ contractStatus: 'LIVE', due: 'soon',
  // instrumentIds: [X] }`. The object is new at each render, but the table's key is its JSON text,
  // which changes only with the content; so the table keeps its state until a filter really
  // changes.
  const query = { ...QUERIES[state], instrumentIds: instrumentId ? [instrumentId] : undefined };
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader
        isBack
        leftComponent="持仓列表"
        bottomComponent={
          <TimeAndStatusSearchContent items={FILTERS} handleOrderList={setFilter} navigation={navigation} />
        }
      />
      <PullToRefresh onRefresh={() => reloadOptionList('positions', query)}>
        <View style={[styles.sheet, { backgroundColor: colors.background }]}>
          <PositionTable
            key={JSON.stringify(query)}
            query={query}
            emptyText="暂无持仓数据~"
            detailTitle="持仓详情"
            pageSize={100}
          />
        </View>
      </PullToRefresh>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  sheet: { flexGrow: 1, padding: 12 },
});
