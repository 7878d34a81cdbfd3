/*
 * Requests the capital flows and the transfers of the customer's capital party. Both calls go
 * through `ofCapitalParty`, which first waits for a capital account and then hands its party id to
 * the actual request. Callers therefore never pass that id themselves, and get an ordinary result
 * even when no request could be sent.
 */
import {
  type CapitalFlowRecord,
  getCapitalLogListApi,
  getCapitalTransferLogListApi,
  type TransferLogQuery,
  type TransferRow,
} from '@/services/http/api/capital';
import { type BackOfficePage, EMPTY_PAGE } from '@/services/http/api/records';
import type { ApiResult, CallOptions } from '@/services/http/types';
import { firstCapitalAccount } from '@/stores/account';
import type { Id } from '@/utils/id';

/** Sends a request that needs the id of the capital party, which comes with the capital accounts. */
async function ofCapitalParty<Row>(
  ask: (partyId: Id) => Promise<ApiResult<BackOfficePage<Row>>>,
): Promise<ApiResult<BackOfficePage<Row>>> {
  const account = await firstCapitalAccount();
  if (account) return ask(account.partyId);
  // `null` means that the customer has no capital account, which is a success with an empty page.
  // `undefined` becomes an error with null data, so a failed load isn't shown as an empty log.
  const hasNone = account === null;
  return { error: !hasNone, success: hasNone, data: hasNone ? EMPTY_PAGE : null };
}

type FlowQuery = Omit<Parameters<typeof getCapitalLogListApi>[0], 'partyId'>;

export const getCapitalFlowLogApi = (query: FlowQuery, options?: CallOptions) =>
  ofCapitalParty<CapitalFlowRecord>((partyId) => getCapitalLogListApi({ ...query, partyId }, options));

interface AccountTransferQuery
  extends Pick<TransferLogQuery, 'page' | 'pageSize' | 'capitalTagsIn' | 'capitalTagsOut'> {
  direction: 'intoTradeAccount' | 'outOfTradeAccount';
  /** All of the customer's trade accounts by default. */
  tradeParty?: Id;
}

/** Transfers between the capital accounts and trade accounts. */
export const getAccountTransfersApi = (
  { direction, tradeParty, ...query }: AccountTransferQuery,
  options?: CallOptions,
) =>
  ofCapitalParty<TransferRow>((partyId) => {
    const [capitalSide, tradeSide] = [[partyId], tradeParty ? [tradeParty] : undefined];
    // `partyIds1` is the side that pays and `partyIds2` the one that receives. With capital party
    // 7 and trade party 9, `intoTradeAccount` gives [7] and [9], the other direction [9] and [7].
    // Without a trade party, that side stays undefined.
    const [partyIds1, partyIds2] =
      direction === 'intoTradeAccount' ? [capitalSide, tradeSide] : [tradeSide, capitalSide];
    return getCapitalTransferLogListApi({ ...query, partyIds1, partyIds2, transferType: 'ORG_TRANSFER' }, options);
  });
