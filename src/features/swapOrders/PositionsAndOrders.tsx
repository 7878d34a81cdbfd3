import { useIsFocused } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { TabSelector } from '@/components/TabSelector';
import { IN_PROGRESS_STATUSES } from '@/config/orderTypes';
import type { OrderSide } from '@/services/http/api/orders';
import type { LoadRequest } from '@/services/http/types';
import { selectedPartyCode, useAccountStore } from '@/stores/account';
import { useFundChannel } from '@/stores/account/hooks';
import { useGlobalStore } from '@/stores/global';
import type { Instrument } from '@/utils/instrument';
import { PositionList } from './PositionList';
import { useReloadsAfterCancel } from './useReloadsAfterCancel';
import { WorkingOrders } from './WorkingOrders';

interface PositionsAndOrdersProps {
  /** Called for "buy" and "sell" of a position instead of opening the order screen; for use on that screen itself. */
  onTrade?: (instrument: Instrument, side: OrderSide) => void;
  /** False while another page of the same screen is visible. */
  isShown?: boolean;
}

/**
 * Positions and today's orders of the selected trade account, for a page that scrolls as a whole (`PageScrollView`).
 * Loads and updates them itself. After placing an order, call the store's load functions.
 */
export function PositionsAndOrders({ onTrade, isShown = true }: PositionsAndOrdersProps) {
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  const [tab, setTab] = useState<'positions' | 'orders'>('positions');
  const orders = useAccountStore((state) => state.entrustedList);
  const followCancel = useLoadedLists(tab, isShown);

  const inProgress = orders.filter(({ orderStatus }) => IN_PROGRESS_STATUSES.includes(orderStatus));
  const count = orders.length > 0 ? `(${inProgress.length}/${orders.length})` : undefined;
  return (
    <View style={[styles.panel, { backgroundColor }]}>
      <TabSelector
        tabs={[
          { key: 'positions', label: '当前持仓' },
          { key: 'orders', label: '当前委托', labelSuffix: count },
        ]}
        activeTab={tab}
        onTabChange={setTab}
        tabGap={24}
      />
      {/* keeps its open groups and its scroll position */}
      <View style={tab !== 'positions' && styles.hidden}>
        <PositionList onTrade={onTrade} />
      </View>
      {tab === 'orders' && <WorkingOrders onCancelled={followCancel} />}
    </View>
  );
}

/**
 * Reloads when the page gets the focus, when another tab or account is selected, and when the channel may have missed
 * events. Call the returned function after a cancellation.
 */
function useLoadedLists(tab: 'positions' | 'orders', isShown: boolean): () => void {
  const account = useAccountStore(selectedPartyCode);
  const loadPositions = useAccountStore((state) => state.syncHoldingListHandle);
  const loadOrders = useAccountStore((state) => state.syncEntrustedListHandle);
  const isInSight = useIsFocused() && isShown;
  const load = (request: LoadRequest) =>
    // also for the number of orders on the other tab
    Promise.all([tab === 'positions' && loadPositions(request), loadOrders(request)]);
  useOnFocus(() => {
    if (isShown) void load({});
  }, `${account} ${tab} ${isShown}`);
  useFundChannel({
    onGap: () => isInSight && load({ isQuiet: true }),
    onPoll: () => isInSight && load({ isPoll: true }),
  });
  return useReloadsAfterCancel(() => loadOrders({ isQuiet: true }));
}

const styles = StyleSheet.create({
  // leaves room for the profits on a narrow phone
  panel: { paddingHorizontal: 10, paddingVertical: 12, gap: 10, borderRadius: 6 },
  hidden: { display: 'none' },
});
