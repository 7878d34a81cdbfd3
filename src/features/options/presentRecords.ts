import { useAnswer } from '@/components/hooks/useAnswer';
import {
  type BrokerOrder,
  findTradePagedApi,
  getOptionPlaceOrderListApi,
  type OptionTrade,
} from '@/services/http/api/options';
import type { CallOptions } from '@/services/http/types';
import type { ReloadOptions } from '@/stores/realtime/reloads';
import { listIn } from '@/utils/number';

// The latest records for the pages of one position or order. The server only sends them in lists.

/** How the server tells of changes. The values of positions change with the market, without a push. */
export const POSITION_UPDATES: ReloadOptions = { topics: ['OPTION_ORDER_REFRESH'], pollMs: 10_000 };

const askPosition = ({ account, tradeId }: { account: string; tradeId: string }, options?: CallOptions) =>
  findTradePagedApi({ page: 0, pageSize: 20, tradeIds: [tradeId] }, { ...options, account });

/** Undefined until it has been loaded. */
export function usePosition(account: string, tradeId: string | undefined): OptionTrade | undefined {
  const { data } = useAnswer(askPosition, tradeId ? { account, tradeId } : undefined, POSITION_UPDATES);
  return listIn(data?.data?.page)?.find((position) => position.tradeId === tradeId);
}

const askOrders = ({ account, instrumentId }: { account: string; instrumentId: string }, options?: CallOptions) =>
  getOptionPlaceOrderListApi(
    { today: false, pageSize: 100_000, page: 1, datetimeSort: 'desc', instrumentCode: [instrumentId] },
    { ...options, account },
  );

/** `listed` is its record in the list from which the page was opened. */
export function useOrder(account: string, listed: BrokerOrder): BrokerOrder {
  const question = { account, instrumentId: listed.instrumentCode };
  const { data } = useAnswer(askOrders, question, { topics: ['OPTION_ORDER_REFRESH'] });
  return listIn(data?.payLoad?.list)?.find(({ id }) => id === listed.id) ?? listed;
}
