import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import {
  type SearchFilterItem,
  TimeAndStatusSearchContent,
} from '@/components/ListFilterBar/TimeAndStatusSearchContent';
import { NothingListed } from '@/components/NothingListed';
import { PullToRefresh } from '@/components/PullToRefresh';
import { CONTRACT_STATES } from '@/config/options';
import { PositionTable } from '@/features/options/positions/PositionTable';
import { dayAfterTradingDays, loadCalendar } from '@/features/options/rules/tradingDays';
import { createTurns } from '@/services/http/turns';
import { type OptionQuery, selectedPartyCode, useAccountStore } from '@/stores/account';
import { reloadOptionList } from '@/stores/account/hooks';
import { useGlobalStore } from '@/stores/global';
import { chinaNow } from '@/utils/chinaTime';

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

/** All option positions of the selected trade account, open and closed. */
export function PositionListScreen() {
  const navigation = useNavigation();
  const colors = useGlobalStore((store) => store.colors);
  const { query, choose } = useChosenQuery();
  const refresh = () => query && reloadOptionList('positions', query);
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader
        isBack
        leftComponent="持仓列表"
        bottomComponent={
          <TimeAndStatusSearchContent items={FILTERS} handleOrderList={choose} navigation={navigation} />
        }
      />
      <PullToRefresh onRefresh={refresh}>
        <View style={[styles.sheet, { backgroundColor: colors.background }]}>
          {query ? (
            <PositionTable
              key={JSON.stringify(query)}
              query={query}
              emptyText="暂无持仓数据~"
              detailTitle="持仓详情"
              pageSize={100}
            />
          ) : (
            <NothingListed isLoading isReady={false} text="" onRetry={refresh} />
          )}
        </View>
      </PullToRefresh>
    </View>
  );
}

interface Filter {
  state: string;
  instrumentId: string | null;
}

/** The query for the chosen filter. Undefined while the filter waits for the trading calendar. */
function useChosenQuery() {
  const [query, setQuery] = useState<OptionQuery<'positions'> | undefined>({});
  const [takeTurn] = useState(createTurns);
  const choose = async (filter: Filter) => {
    const { isCurrent } = takeTurn();
    if (filter.state === 'NEARLY_EXPIRED') setQuery(undefined);
    const chosen = await toQuery(filter);
    if (isCurrent()) setQuery(chosen);
  };
  return { query, choose };
}

/** "Nearly expired" means within this number of trading days. */
const SOON = 3;

async function toQuery({ state, instrumentId }: Filter): Promise<OptionQuery<'positions'>> {
  const instruments = instrumentId ? { instrumentIds: [instrumentId] } : {};
  if (state === 'LIVE' || state === 'CLOSE') return { contractStatus: state, ...instruments };
  if (state === 'all') return instruments;
  const today = chinaNow().date;
  const dueDateTo =
    state === 'EXPIRED'
      ? today
      : dayAfterTradingDays(SOON, today, await loadCalendar(selectedPartyCode(useAccountStore.getState())));
  return { dueDateFrom: '1949-01-01', dueDateTo, contractStatus: 'LIVE', ...instruments };
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  sheet: { flexGrow: 1, padding: 12 },
});
