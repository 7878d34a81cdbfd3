/*
 * Fills the account store with generated orders and positions while the module loads, then draws
 * the position list, one order and the order list. The two lists get no rows as props, just the
 * `load` state, so the store has to be filled before they render. Everything sits in one scrolling
 * page, whose `PageScroll` object is made by `Section`.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { PageScroll, PageScrollView } from '@/components/PageScroll';
import { OrderDetail } from '@/features/swapOrders/OrderDetail';
import { PositionList } from '@/features/swapOrders/PositionList';
import { WorkingOrders } from '@/features/swapOrders/WorkingOrders';
import type { OmsOrder, OmsPosition } from '@/services/http/api/orders';
import { useAccountStore } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { Example } from '../Example';

const instruments = [
  { instrumentId: '609001.SH', instrumentName: '砚池文创', securityExchange: 'SH' },
  { instrumentId: '88905.HK', instrumentName: '深港创新科技（集团）股份有限公司-W', securityExchange: 'HK' },
  { instrumentId: '123401.SH', instrumentName: '浦江转债', instrumentType: 'CONVERTIBLE_BOND', securityExchange: 'SH' },
];

/**
 * Pairs of status and traded quantity. Orders are for 1,234,500, so `Filled` has the full quantity
 * and the partial ones 600,000.
 */
const statuses = [
  ['New', 0],
  ['PartiallyFilled', 600_000],
  ['Filled', 1_234_500],
  ['PartiallyCanceled', 600_000],
  ['Rejected', 0],
  ['PendingNew', 0],
  ['Canceled', 0],
] as const;

/**
 * Instruments repeat every 3 orders, statuses every 7 and sides every 2, which mixes the
 * combinations. Order 1 is a partially filled sale of the second instrument in HKD, and the detail
 * example depends on that. Adding 10 to the index keeps the ids at equal length, from 10 to 49.
 */
const orders = Array.from({ length: 40 }, (_, index): OmsOrder => {
  // The remainder is always a valid index; the fallback is there for the type checker. Further
  // down, `cumQty && …` leaves an average price of 0 for orders without trades.
  const [orderStatus, cumQty] = statuses[index % statuses.length] ?? statuses[0];
  return {
    ...instruments[index % 3],
    orderId: `2026040100${index + 10}`,
    partyCode: 'P',
    partyName: 'trs800101',
    accountName: 'A',
    currency: index % 3 === 1 ? 'HKD' : 'CNY',
    side: index % 2 ? 'Sell' : 'Buy',
    orderType: index % 9 === 8 ? 'Market' : 'Limit',
    price: [1234.56, 0.001, 123.456][index % 3],
    quantity: 1_234_500,
    cumQty,
    avgPrice: cumQty && 1234.5599,
    cumFund: cumQty * 1234.5599,
    orderStatus,
    rejectReason: '超出单只证券持仓限额',
    createTime: '2026-04-01 09:31:02',
  };
});

/**
 * `gain` and `ratio` are short names, taken out here and put back under the names of
 * `OmsPosition`. Instrument and quote are matched by index: the second position has no quote, the
 * third has a trading status.
 */
const positions: OmsPosition[] = [
  { quantity: 1_234_537, availableQuantity: 1_234_500, dilutedCosts: 1301.20981, gain: -82_456_120.55, ratio: -0.0512 },
  { quantity: 100, availableQuantity: 0, dilutedCosts: -3.2, gain: 1234.5, ratio: 0.3 },
  { quantity: 5000, availableQuantity: 5000, dilutedCosts: 100, gain: 0, ratio: 0 },
].map(({ gain, ratio, ...position }, index) => ({
  ...position,
  ...instruments[index],
  partyCode: 'P',
  marketValue: position.quantity * 1234.56,
  unRealizedPL: gain,
  profitLossRatio: ratio,
  quote: [{ latestPrice: 1234.56 }, undefined, { latestPrice: 100, tradingStatus: 3 }][index],
}));

// The sums are literals, so a changed position doesn't change them. `slice(1, 2)` gives HKD the
// second position alone, worth 100 × 1234.56 = 123,456.
useAccountStore.setState({
  entrustedList: orders,
  entrustedApiReady: true,
  holdingApiReady: true,
  holdingInfo: {
    CNY: { multiMarketOmsPosition: [...positions], sumMarketValue: 1_524_111_022.1, sumUnRealizedPL: -82_456_120.55 },
    HKD: { multiMarketOmsPosition: positions.slice(1, 2), sumMarketValue: 123_456, sumUnRealizedPL: 1234.5 },
  },
});

/**
 * Tells both lists that their data has arrived; `reload` succeeds without fetching.
 */
const load = { state: 'loaded', freshness: 'loaded', isKnown: true, reload: async () => true } as const;

export function Section() {
  const colors = useGlobalStore((state) => state.colors);
  // The initializer runs once per mount, so the page keeps the same object across renders.
  const [page] = useState(() => new PageScroll());
  const card = { backgroundColor: colors.background, padding: 12 };
  return (
    <PageScrollView page={page} style={{ flex: 1, backgroundColor: colors.secondBackground }}>
      <Example name="Positions">
        <View style={card}>
          <PositionList load={load} onTrade={() => undefined} />
        </View>
      </Example>
      <Example name="Order, of which a part has traded">{orders[1] && <OrderDetail order={orders[1]} />}</Example>
      <Example name="40 orders">
        <View style={card}>
          <WorkingOrders load={load} />
        </View>
      </Example>
    </PageScrollView>
  );
}
