import { ENTRY_WAYS, OPTION_ORDER_STATES, OPTION_ORDER_TYPES } from '@/config/options';
import type { BrokerOrder, BrokerOrderEvent } from '@/services/http/api/options';
import { givenId, type Id } from '@/utils/id';

/** Which actions an order allows is decided by the server, not by the order's status. */
export const allows = ({ nextOperations }: BrokerOrder, ...events: BrokerOrderEvent[]): boolean =>
  nextOperations?.some(({ eventType }) => events.includes(eventType)) ?? false;

/** How the customer answers the broker: "modification" is a change of the order, "confirmation" its cancellation. */
export function auditOf(order: BrokerOrder): 'modification' | 'confirmation' | undefined {
  if (allows(order, 'MODIFICATION_AUDIT')) return 'modification';
  return allows(order, 'AUDIT_PASS', 'AUDIT_REJECT') ? 'confirmation' : undefined;
}
export const auditLabel = (order: BrokerOrder) => (auditOf(order) === 'confirmation' ? '确认' : '审核');

/** Distinguishes records in a list: several events of one order share its number. */
export const keyOf = (order: Pick<BrokerOrder, 'id' | 'orderId'>): Id => givenId(order.id) ?? order.orderId;

/** Names all that a customer may send about an order, a change as well as a decision: one at a time (`sendTracked`). */
export const subjectOf = ({ id }: BrokerOrder): string => `option order ${id}`;

export const isClosing = ({ brokerOrderType }: BrokerOrder) => brokerOrderType === 'UNWIND';

/** "EXITED" means executed: an opening order has entered the market, any other has left it. */
export function orderState({ currentState, brokerOrderType }: BrokerOrder): { text: string; color?: string } {
  const state = OPTION_ORDER_STATES[currentState] ?? { text: '--' };
  return currentState === 'EXITED' && brokerOrderType === 'OPEN' ? { ...state, text: '已进场' } : state;
}

/** All states with the same label as this one: some differ only for the server. */
export const statesReadAs = (state: string): string[] =>
  Object.keys(OPTION_ORDER_STATES).filter((one) => OPTION_ORDER_STATES[one]?.text === OPTION_ORDER_STATES[state]?.text);

export const orderType = ({ brokerOrderType }: BrokerOrder): { text: string; color?: string } =>
  OPTION_ORDER_TYPES[brokerOrderType] ?? { text: '--' };

export const entryWayText = (way: string | undefined): string => ENTRY_WAYS[way ?? ''] ?? (way || '--');

/** The price at which the customer has traded. */
export const dealtPrice = ({ brokerOrderType, clientInitialSpot, clientExecutePrice }: BrokerOrder) =>
  brokerOrderType === 'OPEN' ? clientInitialSpot : clientExecutePrice;
