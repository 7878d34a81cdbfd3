/*
 * Shows the option trading cards and details from made-up records. When the module loads, it
 * builds positions, enquiries and orders and puts them into the account store under the keys of
 * their lists. `Section` then renders the account card, which gets no props, and passes one
 * position and one order straight to their detail views.
 */
import { useState } from 'react';
import { PageScroll, PageScrollView } from '@/components/PageScroll';
import { StateMark } from '@/components/StateMark';
import { ENTRY_WAYS, OPTION_ORDER_STATES, OPTION_ORDER_TYPES } from '@/config/options';
import { OptionCard } from '@/features/options/OptionCard';
import { OptionHeaderTitle } from '@/features/options/OptionHeaderTitle';
import { OptionOrderDetail } from '@/features/options/orders/OptionOrderDetail';
import { PositionDetail } from '@/features/options/positions/PositionDetail';
import type { BrokerOrder, BrokerOrderEvent, EnquiryStatus, OptionTrade } from '@/services/http/api/options';
import { type EnquirySubOrder, type OptionQuery, useAccountStore } from '@/stores/account';
import { type OptionListKind, optionListKey } from '@/stores/account/optionLists';
import { useGlobalStore } from '@/stores/global';
import { Example } from '../Example';

const LONG_NAME = '深港创新科技（集团）股份有限公司-W';

/**
 * Each record is laid down in layers, and later ones win: common ids first, then the contract
 * terms for the first three, then the fields above. So the third ends up as `CLOSE` although
 * `LIVE` was set before, and the fourth has little more than its ids. The premium agrees with its
 * rate: 2,000,000,000 × 0.0512 = 102,400,000.
 */
const positions: OptionTrade[] = [
  { notional: 1_234_567_890, estimatedNetProfit: -1_234_567_890.12, positionValuation: 12_345_678_901.2 },
  { notional: 1_234_567, estimatedNetProfit: 0.004, settledNetProfit: -0.004, positionValuation: 0 },
  { notional: 500_000, estimatedNetProfit: 99, contractStatus: 'CLOSE' as const },
  {},
].map((fields, index) => ({
  id: String(index),
  tradeId: String(index),
  tradeConfirmationId: `OPT-2026040100${index}`,
  contractStatus: 'LIVE',
  ...(index < 3 && {
    strategyName: index ? '100C' : '买入9090折价看涨期权',
    instrumentId: '88905.HK',
    initialNotional: 2_000_000_000,
    initialPremium: 102_400_000,
    initialPremiumRate: 0.0512,
    currentPrice: 12_345.678,
    exercisePrice: 12_000.5,
    exercisePriceDelta: 2.8,
    initialDate: '2026-03-01',
    products: [{ instrumentId: '88905.HK', instrumentName: LONG_NAME, dueDate: '2026-06-01' }],
  }),
  ...fields,
}));

const types = Object.keys(OPTION_ORDER_TYPES);
const ways = Object.keys(ENTRY_WAYS) as BrokerOrder['orderStrategy'][];
const events: BrokerOrderEvent[] = ['VIEW', 'CANCEL', 'INFO_MODIFICATION', 'MODIFICATION_AUDIT'];
/**
 * Makes one order for each known state and one for a state outside the table. The remainders vary
 * the other fields independently. For index 2, the order shown in detail below, they give the Hong
 * Kong instrument, a notional in string form, trading status 1 and the operations `VIEW` and
 * `CANCEL`.
 */
const orders = [...Object.keys(OPTION_ORDER_STATES), 'SOMETHING_NEW'].map(
  (currentState, index): BrokerOrder => ({
    id: String(index),
    orderId: `2026040100${index + 10}`,
    brokerOrderType: types[index % types.length] ?? '',
    currentState,
    instrumentCode: index % 2 ? '609001.SH' : '88905.HK',
    instrumentName: index % 2 ? '砚池文创' : LONG_NAME,
    strategyName: '100C',
    termWithUnit: '3M',
    orderNotional: index % 2 ? 50 : '123456.7891',
    orderStrategy: ways[index % ways.length],
    premium: 5.12,
    quote: { tradingStatus: index % 3 ? 1 : 3 },
    nextOperations: events.slice(0, index % 5).map((eventType) => ({ eventType })),
  }),
);

const states: EnquiryStatus[] = ['CREATED', 'REPLIED', 'REPLIED', 'ORDERED'];
/**
 * The first two lines have no quote yet, and the first has `'--'` for its notional. The second is
 * therefore `REPLIED` without a price, while the third has the same status and a price.
 */
const lines = states.map((enquiryOrderStatus, index) => ({
  subOrderId: String(index),
  orderId: 'EQ1',
  enquiryOrderStatus,
  instrumentCode: '88905.HK',
  instrumentName: LONG_NAME,
  termWithType: '1Y',
  strategyName: '买入9090折价看涨期权',
  enquiryNotional: index ? 123_456.78 : '--',
  quotedPrice: index > 1 ? 112.3456 : null,
  quotedNotional: index > 1 ? 123_456.78 : null,
  orderDTOS: [{ orderNotional: '100' }, { orderNotional: 50.5 }],
})) as EnquirySubOrder[];

/**
 * `Kind` ties the query to the list it belongs to. Rows are filed under a key made from both, so a
 * reader has to ask with the same query to find them.
 */
const listed = <Kind extends OptionListKind>(kind: Kind, query: OptionQuery<Kind>, rows: object[]) => ({
  [optionListKey(kind, '', query)]: rows,
});
// Replaces `optionRows` as a whole; any lists held there before are dropped.
useAccountStore.setState({
  optionRows: {
    ...listed('positions', { contractStatus: 'LIVE' }, positions),
    ...listed('enquiries', {}, lines),
    ...listed('orders', { today: true }, orders),
  },
});

export function Section() {
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  // The initialiser function runs on the first render only, so the same `PageScroll` lasts as long
  // as the page.
  const [page] = useState(() => new PageScroll());
  return (
    <PageScrollView page={page} style={{ flex: 1, backgroundColor }}>
      <Example name="The card of an account">
        <OptionCard />
      </Example>
      <Example name="StateMark">
        <StateMark text="已报价" color="#E9A70D" />
        <StateMark text="已报价" showPoint={false} />
      </Example>
      <Example name="OptionHeaderTitle">
        <OptionHeaderTitle headerTitle="订单详情" bottomTitle="ID:20260401" />
        <OptionHeaderTitle headerTitle="订单详情" bottomTitle="20260401" align="left" showDivider />
      </Example>
      <Example name="A position">{positions[0] && <PositionDetail listed={positions[0]} />}</Example>
      <Example name="An order">{orders[2] && <OptionOrderDetail listed={orders[2]} />}</Example>
    </PageScrollView>
  );
}
