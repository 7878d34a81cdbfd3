import type { FundTopic } from '@/config/fundTopics';
import type { CapitalAccount, FundSummary, SwapFundDetail, TradeAccountRecord } from '@/services/http/api/accounts';
import type { OmsOrder, OmsPosition } from '@/services/http/api/orders';
import type { Id } from '@/utils/id';
import { type QuoteUpdate, readQuoteUpdates } from '@/utils/instrument';

type RiskFields = Partial<Pick<SwapFundDetail, 'riskStatus' | 'riskStatusColorCode' | 'tradeStatus'>>;

/**
 * A change of a trade account's status or risk. What hasn't changed is missing or empty; the risk is at the top or inside.
 */
export interface AccountStatusUpdate extends Partial<Pick<TradeAccountRecord, 'accountStatus'>>, RiskFields {
  accountName?: string;
  partyCode?: Id;
  swapFundDetail?: RiskFields;
}

/** The records that come with a topic; the other topics only say that something is to be loaded again. */
interface FundRecords {
  FUND_UPDATE: CapitalAccount;
  FUND_SUMMARY_UPDATE: FundSummary;
  ORDER_UPDATE: OmsOrder;
  POSITION_UPDATE: OmsPosition;
  ACCOUNT_STATUS_UPDATE: AccountStatusUpdate;
}

export type FundEvent = {
  [Topic in FundTopic]: { topic: Topic; data: (Topic extends keyof FundRecords ? FundRecords[Topic] : never)[] };
}[FundTopic];

/** The parsed frames. All subscribers of a channel get the same object, so never mutate it. */
export interface ChannelFrames {
  quotes: readonly QuoteUpdate[];
  fund: Readonly<FundEvent>;
  /** Says only that there is news. */
  notification: string;
}

/** Parse the frames. Invalid records are dropped; undefined when nothing usable is left. */
export const readFrame: { [Channel in keyof ChannelFrames]: (text: string) => ChannelFrames[Channel] | undefined } = {
  quotes: (text) => readQuoteUpdates(parse(text)),
  fund: (text) => {
    const event = parse(text);
    if (!isRecord(event) || typeof event.topic !== 'string') return undefined;
    return { topic: event.topic, data: Array.isArray(event.data) ? event.data.filter(isRecord) : [] } as FundEvent;
  },
  notification: (text) => text,
};

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    console.warn('[WebSocket] A frame holds no JSON'); // the parser's own message quotes the text
    return undefined;
  }
}

const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null;
