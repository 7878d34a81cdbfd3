import type { OmsOrder } from '@/services/http/api/orders';
import { formatOrderPrice } from '@/utils/instrumentPrice';

/** The price that the customer has set; a market order has none. */
export const orderedPrice = ({ orderType, price, instrumentId, instrumentType }: OmsOrder): string =>
  orderType === 'Market' ? '市价' : formatOrderPrice(price, instrumentId, instrumentType);
