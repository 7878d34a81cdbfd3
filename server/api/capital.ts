/*
 * Moves money between a customer's parties and reports on it: flow logs, deposit records, currency
 * exchange, transfers and financing figures. Party ids from the body go through `ownParty` before
 * a store is used. A transfer checks the signed-in party and the second factor, then compares the
 * financing with the limit, and is booked last. The figures shown by the calculation route and
 * those used for the limit come from the same function, so they agree.
 */
import { BigNumber } from 'bignumber.js';
import type { Currency } from '@/config/currencies';
import type {
  CapitalFlowQuery,
  CapitalTransferBody,
  CurrencyExchangeBody,
  OutCapitalBody,
  TransferLogQuery,
} from '@/services/http/api/capital';
import { readDecimal } from '@/utils/number';
import type { Context } from '../context';
import type { Party } from '../directory';
import { ZERO } from '../money/decimal';
import { depositsOf } from '../money/deposits';
import { flowsOf } from '../money/flows';
import { refusalReasons } from '../money/movement';
import { ratesOf } from '../money/rates';
import { transfersOf } from '../money/transfers';
import { page } from '../page';
import { BACK_OFFICE, MANAGER } from '../paths';
import { refuse } from '../refusal';
import { type Area, type Call, post } from '../route';
import { tradeAccountsOf } from '../trading/tradeAccounts';

const CAPITAL_SERVICE = `${BACK_OFFICE}/capital-service`;
const TRANSFER = `${MANAGER}/internal-capital-transfer`;

const flowLog = (path: string) =>
  post<CapitalFlowQuery>('capital', `${CAPITAL_SERVICE}/${path}/list-paged`, ({ context, user, body }) => {
    const { partyId } = context.directory.ownParty(user, body.partyId);
    // `partyId` is spread after the body, so the id that `ownParty` has resolved is the one
    // searched for. The body is still passed to `page` for the paging fields.
    return page(flowsOf(context).find({ ...body, partyId }), body);
  });

/** The maximum that the broker lends to one account, in the account's currency. */
const LARGEST_FINANCING = 3_000_000;

/**
 * A transfer out of a trade account needs that account's login and trade password; a transfer into one needs the trade
 * password of either side. `financingQuotaError`: the money is transferred, but the financing quota stays the same.
 */
function transfer({ context, user, party, tfaToken, body }: Call<CapitalTransferBody>) {
  const from = context.directory.ownParty(user, body.transferOutPartyId);
  const to = context.directory.ownParty(user, body.transferInPartyId);
  // Parties are compared as objects, not by id, so the directory and the session must hand out the
  // same instance. Money can leave only the party that is signed in.
  if (from !== party) refuse(403, from.kind === 'trade' ? '请先登录交易账户' : '请使用资金账户登录');
  // Without a matching second factor `proved` is undefined, which equals neither side, so the
  // transfer is refused below.
  const proved = context.sessions.secondFactor(tfaToken)?.party;
  if (proved !== from && (from.kind === 'trade' || proved !== to)) refuse(403, '交易密码校验已失效，请重新验证');

  // The order of the conditions matters: trade account data is looked up only for a trade party,
  // and only if the quota is to follow the transfer.
  const isTooMuch = to.kind === 'trade' && body.syncFinancingQuota && exceedsFinancing(context, to, body);
  // Too much financing does not stop the transfer. It is booked with a copy of the body in which
  // the quota adjustment is switched off, and the answer carries the message.
  transfersOf(context).transfer({ from, to, body: isTooMuch ? { ...body, syncFinancingQuota: false } : body });
  return isTooMuch ? { financingQuotaError: '划转申请已提交，但融资额度超过上限，未能同步调整，请联系客户经理' } : {};
}

function exceedsFinancing(context: Context, party: Party, body: CapitalTransferBody) {
  const { swap, terms } = tradeAccountsOf(context).of(party);
  const { referenceFinancingAmount } = financingQuota(context, { ...body, party });
  // A currency without a financing amount counts as nothing lent so far.
  const lent = new BigNumber(swap.funds().financingAmount?.[terms.currency] ?? 0);
  // With 2,500,000 lent and 600,000 to be added, the sum of 3,100,000 is above the limit. A sum of
  // exactly 3,000,000 is still accepted.
  return lent.plus(referenceFinancingAmount).gt(LARGEST_FINANCING);
}

/**
 * Converts the amount into the account's currency and derives the loan that goes with it. For an
 * amount of 10,000, a rate of 0.9 and a leverage of 5, the margin is 9,000 and the financing is
 * 9,000 × 4 = 36,000.
 */
function financingQuota(
  context: Context,
  { party, currency, amount }: { party: Party; currency: Currency; amount: unknown },
) {
  const { terms } = tradeAccountsOf(context).of(party);
  const fxRate = ratesOf(context).published(currency, terms.currency);
  // An unreadable amount or an unpublished rate gives a margin of zero instead of an error; in the
  // second case `fxRate` is undefined in the answer.
  const margin = (readDecimal(amount) ?? ZERO).times(fxRate ?? 0);
  // One is taken off the leverage because the margin itself is the customer's own part of the
  // position.
  return {
    leverageRatio: terms.leverage,
    fxRate: fxRate?.toNumber(),
    referenceFinancingAmount: margin
      .times(terms.leverage - 1)
      .dp(2)
      .toNumber(),
  };
}

export const capital: Area = {
  routes: [
    flowLog('capital-items'),
    flowLog('capital-flows'),

    post<OutCapitalBody>(
      'capital',
      `${MANAGER}/deposit-record/add`,
      ({ context, user, body }) => depositsOf(context).request(context.directory.ownParty(user, body.partyId), body),
      { secondFactor: 'party' },
    ),
    post<{ page: number; pageSize: number; partyId: string }>(
      'capital',
      `${CAPITAL_SERVICE}/deposit-records/list`,
      ({ context, user, body }) => page(depositsOf(context).of(context.directory.ownParty(user, body.partyId)), body),
    ),
    post<string[]>(
      'capital',
      `${BACK_OFFICE}/workflow-service/processInstance/list-runtime-instance`,
      ({ context, body }) =>
        (Array.isArray(body) ? body : []).flatMap((businessId) => {
          // Ids without a recorded reason are dropped, so the answer can be shorter than the
          // request. Clients have to match entries by `businessId`, not by position.
          const comment = refusalReasons(context).get(businessId);
          return comment === undefined ? [] : { processInstance: { businessId }, process: { comment } };
        }),
    ),

    post<{ baseCurrency: Currency; quoteCurrency: Currency }>(
      'capital',
      `${MANAGER}/market-data/fx-rate/system-config`,
      ({ context, body }) => ratesOf(context).published(body.baseCurrency, body.quoteCurrency)?.toNumber() ?? null,
    ),
    post<CurrencyExchangeBody>('capital', `${TRANSFER}/add`, ({ context, user, body }) =>
      transfersOf(context).exchange(context.directory.ownParty(user, body.partyId), body),
    ),
    post<{ partyId: string; currency: Currency; amount: number | null }>(
      'capital',
      `${TRANSFER}/calc`,
      ({ context, user, body }) =>
        financingQuota(context, { ...body, party: context.directory.ownParty(user, body.partyId) }),
    ),
    post<CapitalTransferBody>('either', `${TRANSFER}/request`, transfer),
    post<TransferLogQuery>('capital', `${CAPITAL_SERVICE}/internal-capital-transfer/list`, ({ context, user, body }) =>
      page(transfersOf(context).find(user, body), body),
    ),

    post<{ from: Currency; to: Currency; published: boolean }>('public', '/__dev/rates', ({ context, body }) =>
      ratesOf(context).publish(body.from, body.to, body.published),
    ),
  ],

  start(context) {
    // Created at the start, since their past records are part of the flow logs.
    depositsOf(context);
    transfersOf(context);
  },
};
