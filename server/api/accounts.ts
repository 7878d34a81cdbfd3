/*
 * Answers the app's requests about the money in capital accounts and about trade accounts, and
 * lets a test change both through two /__dev routes. The handlers keep no state themselves: they
 * resolve the party through the directory and then ask the stores that belong to the context,
 * capitalFundsOf and tradeAccountsOf. When the area starts, it subscribes to the events that
 * announce an opened account and creates the purses or the trade account for it. From then on a
 * timer on the context's clock compares risk states and announces changes.
 */
import { BigNumber } from 'bignumber.js';
import type { Currency } from '@/config/currencies';
import type { RiskControlLine } from '@/services/http/api/accounts';
import { readDecimal } from '@/utils/number';
import { capitalAccountStatus, pendingTradeAccounts } from '../applicationStatus';
import type { Context } from '../context';
import { capitalFundsOf } from '../money/capitalFunds';
import { ratesOf } from '../money/rates';
import { MANAGER, OMS_GATEWAY } from '../paths';
import { demandWord, refuse } from '../refusal';
import { type Area, type Call, post } from '../route';
import type { Varieties } from '../trading/seedAccounts';
import { RISK_LINES } from '../trading/swapAccount';
import { accountDetail, accountRecord, tradeAccountsOf } from '../trading/tradeAccounts';

const FUND = `${OMS_GATEWAY}/fund`;
const ORDER_ACCOUNT = `${MANAGER}/app/order-account`;
const ACCOUNT_STATUSES = ['NORMAL', 'SETTLING', 'SETTLED'] as const;

/** Changes of a trade account, requested by a test. */
interface AccountChange {
  /**
   * Required, as it selects the account; a status or varieties left out keep their present value.
   */
  partyCode: string;
  status?: (typeof ACCOUNT_STATUSES)[number];
  varieties?: Varieties;
  /** In the account's currency. */
  margin?: number;
  settled?: number;
}

/**
 * Time between two risk checks, measured by the context's clock.
 */
const RISK_CHECK_MS = 3000;

/**
 * The key comes from the request, so it is resolved together with the user by ownParty first; the
 * account is then looked up by the resulting party, not by the raw key.
 */
const accountOf = ({ context, user }: Pick<Call, 'context' | 'user'>, key: string | undefined) =>
  tradeAccountsOf(context).of(context.directory.ownParty(user, key));

export const accounts: Area = {
  routes: [
    post('capital', `${MANAGER}/capital-account/status`, ({ context, user }) => capitalAccountStatus(context, user)),
    post('capital', `${FUND}/list`, ({ context, party }) =>
      capitalFundsOf(context)
        .of(party)
        .map((purse) => purse.record()),
    ),
    post('capital', `${FUND}/summary/:partyCode`, ({ context, user, params }) =>
      capitalFundsOf(context).summary(context.directory.ownParty(user, params.partyCode)),
    ),
    post<{ partyCodes: string[]; maxWithdrawCurrency: Currency }>(
      'capital',
      `${FUND}/calc/max-drawable-balance`,
      ({ context, user, body }) => {
        // The request carries a list, but only its first party code is used.
        const party = context.directory.ownParty(user, body.partyCodes[0]);
        const purse = capitalFundsOf(context).purse(party, body.maxWithdrawCurrency);
        // The estimate is cut to two decimals, not rounded, so that it can't exceed what is
        // available: 100.999 becomes 100.99. The rate counts as missing when none is published
        // between the wanted currency and CNY.
        return {
          maxWithdrawEstimate: purse.available().dp(2, BigNumber.ROUND_DOWN).toNumber(),
          missingFxRate: !ratesOf(context).published(body.maxWithdrawCurrency, 'CNY'),
        };
      },
    ),

    post<{ acceptExpired?: boolean }>('capital', `${ORDER_ACCOUNT}/list`, ({ context, user, body }) =>
      tradeAccountsOf(context)
        .ofUser(user)
        .filter(({ status }) => body.acceptExpired || status !== 'SETTLED')
        .map(accountRecord),
    ),
    post('capital', `${ORDER_ACCOUNT}/pending/list`, ({ context, user }) => pendingTradeAccounts(context, user)),
    post<{ orderAccountUsername: string }>('capital', `${ORDER_ACCOUNT}/detail`, (call) =>
      accountDetail(accountOf(call, call.body.orderAccountUsername)),
    ),
    post<{ orderAccountUsername: string }>('capital', `${ORDER_ACCOUNT}/option-capital`, (call) =>
      accountOf(call, call.body.orderAccountUsername).options.funds(),
    ),
    post('capital', `${OMS_GATEWAY}/fetchRiskControlLine/:partyCode`, (call): RiskControlLine[] =>
      RISK_LINES[accountOf(call, call.params.partyCode).terms.danger].slice(1).map((line, index) => ({
        id: String(index + 1),
        ruleName: line.ruleName,
        rejectThreshold: line.threshold,
        riskControlColorCode: line.color,
        riskStatus: line.riskStatus,
        reportMessage: true,
      })),
    ),

    post<AccountChange>('public', '/__dev/accounts', ({ context, body }) => {
      // The search covers the accounts of all customers, since this public route has no user to
      // start from. The lines below rely on refuse not returning, or account could be undefined.
      const account =
        tradeAccountsOf(context).all.find(({ party }) => party.partyCode === body.partyCode) ??
        refuse(404, `No trade account "${body.partyCode}".`);
      // The type of the body is not checked at run time, so the word is compared with the list
      // here, before the first change to the account.
      if (body.status) demandWord('status', body.status, ACCOUNT_STATUSES);
      account.status = body.status ?? account.status;
      account.varieties = body.varieties ?? account.varieties;
      account.swap.setCash({ margin: readDecimal(body.margin), settled: readDecimal(body.settled) });
      // Announced after status, varieties and cash have been set, so that the announcement is made
      // from the new state.
      tradeAccountsOf(context).announceStatus(account);
      context.channels.sendToParty(account.party, 'ORDER_FUND_UPDATE');
    }),
    post<{ partyCode: string; currency: Currency; balance: number }>(
      'public',
      '/__dev/balances',
      ({ context, body }) => {
        const party = context.directory.parties.find(({ partyCode }) => partyCode === body.partyCode);
        const balance = readDecimal(body.balance) ?? refuse(400, `"${body.balance}" is no amount.`);
        // The optional chaining lets one test cover two cases: an unknown party code and a party
        // that isn't a capital account both end in 404.
        if (party?.kind !== 'capital') refuse(404, `No capital account "${body.partyCode}".`);
        const purse = capitalFundsOf(context).purse(party, body.currency);
        // Books the difference instead of overwriting the balance: to get from 300 available to
        // 1000 the purse receives 700, and from 1500 it receives -500.
        purse.receive(balance.minus(purse.available()));
      },
    ),
  ],

  // Must run before the first account is opened, since the purses and trade accounts of new
  // customers are created by these listeners.
  start(context) {
    context.events.on('capitalAccountOpened', (user) =>
      capitalFundsOf(context).open(context.directory.capitalPartyOf(user)),
    );
    // The ratio comes from form values: "4" gives 4, while a missing or unreadable one gives NaN
    // and, like 0, falls back to 1.
    context.events.on('tradeAccountOpened', (party, data) =>
      tradeAccountsOf(context).open(party, Number(data.leverageRatio) || 1),
    );
    tradeAccountsOf(context); // created at the start, since its past orders are part of the flow logs
    watchRisk(context);
  },
};

/** Sends the account's status to the app when price changes move it across a risk line. */
function watchRisk(context: Context) {
  // The risk status seen at the last check, by party code. It lives as long as the timer and
  // belongs to this context alone.
  const known = new Map<string, string>();
  context.clock.every(RISK_CHECK_MS, () => {
    for (const account of tradeAccountsOf(context).all) {
      const { partyCode } = account.party;
      const { riskStatus } = account.swap.risk();
      const before = known.get(partyCode);
      // Stored on every check, changed or not, so that the next one compares with the latest
      // status.
      known.set(partyCode, riskStatus);
      // The first check of an account finds nothing in the map and only records. After that a
      // change is announced once: for the statuses A, A, B, B only the third check sends
      // something.
      if (before && before !== riskStatus) tradeAccountsOf(context).announceStatus(account);
    }
  });
}
