import { useAnswer } from '@/components/hooks/useAnswer';
import type { TradeParty } from '@/services/http/api/accounts';
import {
  type BrokerQuote,
  getCapitalInfoApi,
  getOptionQuoteApi,
  unwindTradeNotionalApi,
} from '@/services/http/api/options';
import type { CallOptions } from '@/services/http/types';
import { readDecimal, withoutSeparators } from '@/utils/number';
import type { Loaded } from './figures';

// The values that an order is sent or checked with. They are missing after a failure, also of a reload, and `isLoading`
// while a former value is shown that may be outdated.

/** The server may send an amount as a text, which can be empty. */
export const numberIn = (amount: unknown) => readDecimal(withoutSeparators(amount))?.toNumber();

type Asked<Question> = Question & { account: string };

const askQuote = ({ account, quoteId }: Asked<{ quoteId: string }>, options?: CallOptions) =>
  getOptionQuoteApi({ quoteId }, { ...options, account });

/** The latest state of a broker's quote. `shown` is the last one, which the page keeps when a reload fails. */
export function useBrokerQuote(
  { partyCode }: TradeParty,
  quoteId: string | undefined,
): Loaded<BrokerQuote> & { shown?: BrokerQuote } {
  const question = quoteId ? { account: partyCode, quoteId } : undefined;
  const { data, latest, freshness, reload } = useAnswer(askQuote, question, {
    topics: ['OPTION_ENQUIRY_REFRESH', 'OPTION_ORDER_REFRESH'],
  });
  const quote = withoutSeparators(data?.payLoad?.currentQuote);
  const shown = quote?.quoteId ? quote : undefined;
  return {
    value: latest ? shown : undefined,
    shown,
    reason: latest?.error,
    isLoading: quoteId !== undefined && freshness === 'loading',
    reload,
  };
}

const askBuyingPower = ({ account }: { account: string }, options?: CallOptions) =>
  getCapitalInfoApi({ ...options, account });

/** The account's buying power for options, in yuan. */
export function useBuyingPower({ partyCode }: TradeParty): Loaded<number> {
  const { latest, freshness, reload } = useAnswer(
    askBuyingPower,
    { account: partyCode },
    { topics: ['ORDER_FUND_UPDATE', 'OPTION_ORDER_REFRESH'] },
  );
  return { value: numberIn(latest?.availablePurchasePower), isLoading: freshness === 'loading', reload };
}

type Position = Parameters<typeof unwindTradeNotionalApi>[0];
const askClosable = ({ account, ...position }: Asked<Position>, options?: CallOptions) =>
  unwindTradeNotionalApi(position, { ...options, account });

/** The size of a position that can still be closed, in yuan. Without a position nothing is loaded. */
export function useClosable({ partyCode }: TradeParty, position: Position | undefined): Loaded<number> {
  const { latest, freshness, reload } = useAnswer(askClosable, position && { account: partyCode, ...position }, {
    topics: ['OPTION_ORDER_REFRESH'],
  });
  return {
    value: latest && !latest.error ? (numberIn(latest.data) ?? 0) : undefined,
    reason: latest?.error,
    isLoading: position !== undefined && freshness === 'loading',
    reload,
  };
}
