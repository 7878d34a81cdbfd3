import { useAnswer } from '@/components/hooks/useAnswer';
import type { FundTopic } from '@/config/fundTopics';
import { quotedFigure } from '@/features/options/rules/premium';
import type { TradeParty } from '@/services/http/api/accounts';
import {
  type BrokerQuote,
  getCapitalInfoApi,
  getOptionQuoteApi,
  unwindTradeNotionalApi,
} from '@/services/http/api/options';
import type { ApiCall, ApiResult, CallOptions } from '@/services/http/types';
import type { Id } from '@/utils/id';
import { readDecimal, withoutSeparators } from '@/utils/number';
import type { Loaded } from './figures';

/** The server may send an amount as a text, which can be empty. */
export const numberIn = (amount: unknown) => readDecimal(withoutSeparators(amount))?.toNumber();

type Asked<Question> = Question & { account: Id };

/** What the server has answered: the value, or the reason why there is none. */
type Told<Value> = { value: Value; refusal?: undefined } | { value?: undefined; refusal: string };

/** Statuses that say nothing about the question, unlike the other 4xx. */
const NO_ANSWER = [401, 408, 429];

/** These services also refuse with a 2xx status. Without a value or a reason, the response is a failure. */
async function valueIn<Answer, Value>(
  request: Promise<ApiResult<Answer & { error?: string }>>,
  read: (answer: Answer) => Value | undefined,
): Promise<ApiResult<Told<Value>>> {
  const result = await request;
  const { data, status = 0, message } = result;
  const isRefused = status >= 400 && status < 500 && !NO_ANSWER.includes(status);
  const refusal = data?.error || (isRefused && message);
  if (refusal) return { ...result, error: false, success: true, data: { refusal } };
  const value = data ? read(data) : undefined;
  return { ...result, data: value === undefined ? null : { value } };
}

function useLoaded<Question, Value>(
  name: string,
  call: ApiCall<Question, Told<Value>>,
  { question, topics }: { question: Question | undefined; topics: readonly FundTopic[] },
): Loaded<Value> {
  const { data, failure, freshness, reload } = useAnswer(call, question, { topics });
  return {
    name,
    value: data?.value,
    reason: failure ? failure.message : data?.refusal,
    freshness: data?.refusal && freshness === 'loaded' ? 'failed' : freshness, // so that a press asks again
    reload,
  };
}

const askQuote = ({ account, quoteId }: Asked<{ quoteId: Id }>, options?: CallOptions) =>
  valueIn(getOptionQuoteApi({ quoteId }, { ...options, account }), ({ payLoad }) => {
    const quote = withoutSeparators(payLoad?.currentQuote);
    return quote?.quoteId ? quote : undefined;
  });

/** What the customer reads of a quote and accepts with the order. */
export const termsOf = (quote: BrokerQuote): string =>
  [quotedFigure(quote), quote.termWithType, quote.effectiveDate, quote.expiryDate].join(' ');

/** The latest state of a broker's quote. */
export function useBrokerQuote({ partyCode }: TradeParty, quoteId: Id | undefined): Loaded<BrokerQuote> {
  const quote = useLoaded('报价', askQuote, {
    question: quoteId ? { account: partyCode, quoteId } : undefined,
    topics: ['OPTION_ENQUIRY_REFRESH', 'OPTION_ORDER_REFRESH'],
  });
  return { ...quote, accepted: quote.value && `${quote.value.version} ${termsOf(quote.value)}` };
}

const askBuyingPower = ({ account }: { account: Id }, options?: CallOptions) =>
  valueIn(getCapitalInfoApi({ ...options, account }), ({ availablePurchasePower }) => numberIn(availablePurchasePower));

/** The account's buying power for options, in yuan. */
export const useBuyingPower = ({ partyCode }: TradeParty): Loaded<number> =>
  useLoaded('可用购买力', askBuyingPower, {
    question: { account: partyCode },
    topics: ['ORDER_FUND_UPDATE', 'OPTION_ORDER_REFRESH'],
  });

type Position = Parameters<typeof unwindTradeNotionalApi>[0];
const askClosable = ({ account, ...position }: Asked<Position>, options?: CallOptions) =>
  valueIn(unwindTradeNotionalApi(position, { ...options, account }), ({ data }) => numberIn(data) ?? 0);

/** The size of a position that can still be closed, in yuan. Without a position nothing is loaded. */
export function useClosable({ partyCode }: TradeParty, position: Position | undefined): Loaded<number> {
  const closable = useLoaded('可平仓规模', askClosable, {
    question: position && { account: partyCode, ...position },
    topics: ['OPTION_ORDER_REFRESH'],
  });
  return { ...closable, accepted: closable.value };
}
