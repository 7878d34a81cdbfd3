import { useAnswer } from '@/components/hooks/useAnswer';
import type { BrokerOrder, OptionTrade } from '@/services/http/api/options';
import type { CallOptions } from '@/services/http/types';
import { loadOptionRows, OPTION_UPDATES } from '@/stores/account/optionLists';
import { givenId, type Id, isSameId } from '@/utils/id';

// The latest records for the pages of one position or order. The server only sends them in lists.

const askPosition = ({ account, tradeId }: { account: Id; tradeId: Id }, options?: CallOptions) =>
  loadOptionRows.positions({ tradeIds: [tradeId] }, { ...options, account });

/** Undefined until it has been loaded: the page may show its record in a list meanwhile. */
export function usePosition(account: Id, tradeId: Id | undefined): OptionTrade | undefined {
  const question = tradeId ? { account, tradeId } : undefined;
  const { data } = useAnswer(askPosition, question, { ...OPTION_UPDATES.positions, hasRecord: () => true });
  return data?.find((position) => isSameId(position.tradeId, tradeId));
}

const askOrders = ({ account, instrumentId }: { account: Id; instrumentId?: string }, options?: CallOptions) =>
  loadOptionRows.orders({ today: false, instrumentId }, { ...options, account });

/** `listed` is its record in the list from which the page was opened. */
export function useOrder(account: Id, listed: BrokerOrder): BrokerOrder {
  const question = { account, instrumentId: listed.instrumentCode };
  const { data } = useAnswer(askOrders, question, { ...OPTION_UPDATES.orders, hasRecord: () => true });
  return data?.find((order) => isSameId(givenId(order.id), givenId(listed.id))) ?? listed;
}
