import type { OmsPosition } from '@/services/http/api/orders';
import type { News } from '@/stores/realtime/news';

/** Order statuses that freeze or release funds. Fills are left out, since they come with a position update. */
const CHANGES_FUNDS = ['New', 'PartiallyCanceled', 'Canceled', 'Rejected'];

/**
 * Tells which pushes may change what the account can buy or sell. Most position updates only have
 * new prices.
 */
export function createFundNews() {
  const known = new Map<string, Pick<OmsPosition, 'quantity' | 'availableQuantity'>>();
  /** An update may lack quantities: those are as before. */
  const hasNewQuantity = ({ partyCode, instrumentId, quantity, availableQuantity }: OmsPosition): boolean => {
    const key = `${partyCode} ${instrumentId}`;
    const before = known.get(key) ?? {};
    const after = {
      quantity: quantity ?? before.quantity,
      availableQuantity: availableQuantity ?? before.availableQuantity,
    };
    known.set(key, after);
    return after.quantity !== before.quantity || after.availableQuantity !== before.availableQuantity;
  };
  return (one: News): boolean => {
    if (one.topic === 'POSITION_UPDATE') return one.data.filter(hasNewQuantity).length > 0; // `some` would skip the rest
    return one.topic === 'ORDER_UPDATE' && one.data.some(({ orderStatus }) => CHANGES_FUNDS.includes(orderStatus));
  };
}
