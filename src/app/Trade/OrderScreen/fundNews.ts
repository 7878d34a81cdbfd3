import type { OmsPosition } from '@/services/http/api/orders';
import type { FundEvent } from '@/services/realtime/frames';

/** Order statuses that freeze or release funds. Fills are left out, since they come with a position update. */
const CHANGES_FUNDS = ['New', 'PartiallyCanceled', 'Canceled', 'Rejected'];

/**
 * Tells which events of the fund channel may change what the account can buy or sell. Most position updates only have
 * new prices.
 */
export function createFundNews() {
  const quantities = new Map<string, unknown>();
  const isNew = (key: string, quantity: unknown) => {
    if (quantity == null || quantities.get(key) === quantity) return false;
    quantities.set(key, quantity);
    return true;
  };
  const newQuantities = ({ partyCode, instrumentId, quantity, availableQuantity }: OmsPosition) =>
    Object.entries({ quantity, availableQuantity }).filter(([name, value]) =>
      isNew([partyCode, instrumentId, name].join(), value),
    );
  return ({ topic, data }: Readonly<FundEvent>): boolean => {
    if (topic === 'POSITION_UPDATE') return data.flatMap(newQuantities).length > 0;
    return topic === 'ORDER_UPDATE' && data.some(({ orderStatus }) => CHANGES_FUNDS.includes(orderStatus));
  };
}
