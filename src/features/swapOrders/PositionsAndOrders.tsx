import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TabSelector } from '@/components/TabSelector';
import { IN_PROGRESS_STATUSES } from '@/config/orderTypes';
import type { OrderSide } from '@/services/http/api/orders';
import { useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { useGlobalStore } from '@/stores/global';
import type { Instrument } from '@/utils/instrument';
import { PositionList } from './PositionList';
import { WorkingOrders } from './WorkingOrders';

interface PositionsAndOrdersProps {
  /** Called for "buy" and "sell" of a position instead of opening the order screen; for use on that screen itself. */
  onTrade?: (instrument: Instrument, side: OrderSide) => void;
  /** False while another page of the same screen is visible. */
  isShown?: boolean;
}

/**
 * Positions and today's orders of the selected trade account, for a page that scrolls as a whole (`PageScrollView`).
 * Keeps them up to date itself.
 */
export function PositionsAndOrders({ onTrade, isShown = true }: PositionsAndOrdersProps) {
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  const [tab, setTab] = useState<'positions' | 'orders'>('positions');
  const orders = useAccountStore((state) => state.entrustedList);
  const positionsLoad = useUpToDate('positions', { isShown: isShown && tab === 'positions' });
  const ordersLoad = useUpToDate('orders', { isShown }); // also for their number on the other tab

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
        <PositionList load={positionsLoad} onTrade={onTrade} />
      </View>
      {tab === 'orders' && <WorkingOrders load={ordersLoad} />}
    </View>
  );
}

const styles = StyleSheet.create({
  // leaves room for the profits on a narrow phone
  panel: { paddingHorizontal: 10, paddingVertical: 12, gap: 10, borderRadius: 6 },
  hidden: { display: 'none' },
});
