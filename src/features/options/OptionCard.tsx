/*
 * Shows one of four tabs about options: live positions, today's enquiries, today's orders, or
 * positions due today. The selected tab is the card's only state; it decides which content is
 * mounted, which full list `onShowAll` opens and which list a refresh reloads. The surrounding
 * page uses the ref to switch tabs, read the current one and pull fresh data.
 */
import { useNavigation } from '@react-navigation/native';
import { type Ref, useImperativeHandle, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TabCard } from '@/components/TabCard';
import {
  goToOptionEnquiryListScreen,
  goToOptionOutstandingListScreen,
  goToOptionPlaceOrderListScreen,
} from '@/navigation/goTo';
import type { OptionQuery } from '@/stores/account';
import { reloadOptionList } from '@/stores/account/hooks';
import { TodayEnquiries } from './enquiries/TodayEnquiries';
import { TodayOrders } from './orders/TodayOrders';
import { PositionTable } from './positions/PositionTable';

const TABS = [
  { key: 'positions', title: '存续持仓' },
  { key: 'enquiries', title: '当日询价' },
  { key: 'orders', title: '当日下单' },
  { key: 'dueToday', title: '当日到期' },
] as const;
type Tab = (typeof TABS)[number]['key'];

/**
 * This object and `DUE_TODAY` serve both the tables and `refresh`, so a refresh asks for the same
 * list that is on screen.
 */
const LIVE: OptionQuery<'positions'> = { contractStatus: 'LIVE' };
const DUE_TODAY: OptionQuery<'positions'> = { contractStatus: 'LIVE', due: 'today' };
const DETAIL = '存续持仓详情';

export interface OptionCardHandle {
  show: (tab: Tab) => void;
  getCurrentTab: () => Tab;
  /** Reloads the list of the selected tab. */
  refresh: () => Promise<boolean>;
}

interface OptionCardProps {
  ref?: Ref<OptionCardHandle>;
  /** Shows only the enquiries about this underlying. */
  instrumentId?: string;
  /** False while the card's part of the screen is hidden. */
  isShown?: boolean;
}

/** Positions, enquiries and orders of the selected trade account's options, for a page that scrolls as a whole. */
export function OptionCard({ ref, instrumentId, isShown }: OptionCardProps) {
  const navigation = useNavigation();
  const [tab, setTab] = useState<Tab>('positions');
  // The handle is rebuilt when the tab or underlying changes; otherwise `getCurrentTab` and
  // `refresh` would keep the values of the first render. Right after `show`, `getCurrentTab` still
  // gives the old tab until the card has rendered again.
  useImperativeHandle(
    ref,
    () => ({ show: setTab, getCurrentTab: () => tab, refresh: () => refresh(tab, instrumentId) }),
    [tab, instrumentId],
  );
  // Both position tabs lead to the same screen, which gets only the navigation object.
  const showAll = {
    positions: goToOptionOutstandingListScreen,
    dueToday: goToOptionOutstandingListScreen,
    enquiries: goToOptionEnquiryListScreen,
    orders: goToOptionPlaceOrderListScreen,
  };
  return (
    <TabCard tabs={TABS} activeKey={tab} onChange={setTab} onShowAll={() => showAll[tab](navigation)}>
      <View style={styles.content}>
        {tab === 'positions' && (
          <PositionTable key={tab} query={LIVE} emptyText="暂无存续持仓~" detailTitle={DETAIL} isShown={isShown} />
        )}
        {tab === 'enquiries' && <TodayEnquiries instrumentId={instrumentId} isShown={isShown} />}
        {tab === 'orders' && <TodayOrders isShown={isShown} />}
        {tab === 'dueToday' && (
          <PositionTable key={tab} query={DUE_TODAY} emptyText="暂无持仓数据~" detailTitle={DETAIL} isShown={isShown} />
        )}
      </View>
    </TabCard>
  );
}

/**
 * The queries have to match those with which the tabs load their rows, `{ instrumentId }` in
 * `TodayEnquiries` and `{ today: true }` in `TodayOrders`, or another list would be reloaded than
 * the one shown.
 */
function refresh(tab: Tab, instrumentId?: string): Promise<boolean> {
  if (tab === 'enquiries') return reloadOptionList('enquiries', { instrumentId });
  if (tab === 'orders') return reloadOptionList('orders', { today: true });
  return reloadOptionList('positions', tab === 'dueToday' ? DUE_TODAY : LIVE);
}

const styles = StyleSheet.create({ content: { paddingHorizontal: 12, paddingBottom: 12 } });
