/*
 * Exchanges money between a party's currencies and transfers it between capital and trade
 * accounts. Both public operations find the paying and the receiving purse, build a log row and
 * pass them to requestMovement, whose decision later updates that same row. The rows are the
 * shared state: they are kept newest first, searched by find(), and their count gives the next id,
 * so a row has to be stored before the next one is built. On construction the log is filled with
 * past records, which note flows but go through no purse.
 */
import { BigNumber } from 'bignumber.js';
import type { AccountBusinessType } from '@/config/accountTypes';
import type { Currency } from '@/config/currencies';
import type {
  CapitalTransferBody,
  CurrencyExchangeBody,
  TransferLogQuery,
  TransferRow,
} from '@/services/http/api/capital';
import type { Id } from '@/utils/id';
import { areaState, type Context } from '../context';
import type { Party, User } from '../directory';
import { createRandom } from '../random';
import { refuse } from '../refusal';
import { DAY, MINUTE, startOfDay } from '../simulation/days';
import { tradeAccountsOf } from '../trading/tradeAccounts';
import { capitalFundsOf } from './capitalFunds';
import { positive } from './decimal';
import type { FlowType } from './flows';
import { noteFlows, refusalReasons, requestMovement } from './movement';
import type { Purse } from './purse';
import { CURRENCIES, ratesOf } from './rates';

/**
 * A tag marks one end of a row. An exchange has the same tag at both ends; a transfer has the
 * capital tag at one end and, at the other, a trade tag chosen by business and direction.
 */
const EXCHANGE_TAG = '03';
const CAPITAL_TAG = '04';
const TRADE_TAGS = { SWAP: { into: '05', outOf: '06' }, OPTION: { into: '09', outOf: '10' } };

/** The records' own ids are texts. */
type Row = TransferRow & { id: string; partyId: string };

/**
 * Both pairs put the outgoing side first. Amounts may be plain numbers because the seeded records
 * have them; row() turns either form into a number.
 */
interface Ends {
  from: Party;
  to: Party;
  sent: BigNumber | number;
  received: BigNumber | number;
  currencies: [out: Currency, into: Currency];
  tags: [out: string, into: string];
}

/**
 * Parties are compared by identity, so both ends must come from the same directory. P1 to T1 gives
 * CAPITAL_TRANSFER, and T1 to P1 gives TRS_WITHDRAWAL.
 */
const flowTypeOf = ({ from, to }: { from: Party; to: Party }): FlowType => {
  if (from === to) return 'CAPITAL_EXCHANGE';
  return from.kind === 'trade' ? 'TRS_WITHDRAWAL' : 'CAPITAL_TRANSFER';
};

/** Exchanges between a party's currencies, and transfers between a customer's capital and trade accounts. */
class Transfers {
  /**
   * Newest first. Rows are changed in place when a decision arrives, and none are removed, since
   * ids are derived from the length.
   */
  private readonly rows: Row[] = [];

  constructor(private readonly context: Context) {
    this.seed();
  }

  /**
   * Uses the published rate and ignores the fxRate of the request. Every check comes before the
   * row is built, so a refused exchange leaves nothing behind.
   */
  exchange(party: Party, body: CurrencyExchangeBody) {
    const from = this.purseById(party, body.transferOutCapitalAccountId);
    const to = this.purseById(party, body.transferInCapitalAccountId);
    if (from.currency === to.currency) refuse(400, '兑出与兑入币种不能相同');
    // Rates are published per direction: HKD to CNY can be missing while CNY to HKD is available.
    const rate = ratesOf(this.context).published(from.currency, to.currency);
    if (!rate) refuse(400, '参考汇率暂未公布');
    const sent = positive(body.transferOutAmount);
    // Rounded to cents after the rate itself was rounded to six decimals. For example, 100.1 HKD
    // at 0.91 are 91.091, so 91.09 CNY are received.
    const received = sent.times(rate).dp(2);
    const row = this.row({
      from: party,
      to: party,
      sent,
      received,
      currencies: [from.currency, to.currency],
      tags: [EXCHANGE_TAG, EXCHANGE_TAG],
    });
    row.fxRate = rate.toNumber();
    // A comment in the request wins over the rate, so this text can differ from fxRate.
    row.comment = String(body.comment ?? rate);
    this.request('exchange', row, { from, to, sent, received });
  }

  transfer({ from, to, body }: { from: Party; to: Party; body: CapitalTransferBody }) {
    const into = to.kind === 'trade';
    // Exactly one end must be a trade account. Two capital accounts compare false with false, two
    // trade accounts true with true, and both cases are refused.
    if (into === (from.kind === 'trade')) refuse(400, '仅支持资金账户与交易账户之间划转');
    const { currency, businessType: business, syncFinancingQuota: isFinanced } = body;
    // Only the nature of the trade side counts; the one given for the capital side is ignored.
    const nature = into ? body.transferInCapitalNature : body.transferOutCapitalNature;
    const accounts = tradeAccountsOf(this.context);
    const tradeParty = into ? to : from;
    // Applies in both directions, so an account with another status can neither receive money nor
    // give it back.
    if (accounts.of(tradeParty).status !== 'NORMAL') refuse(400, '账户状态异常，暂不可划转');
    const tradePurse = accounts.purse(tradeParty, { business, nature, currency, isFinanced });
    const capitalPurse = capitalFundsOf(this.context).purse(into ? from : to, currency);
    const sent = positive(body.amount);
    const row = this.row({
      from,
      to,
      sent,
      received: sent,
      currencies: [currency, currency],
      tags: into ? [CAPITAL_TAG, TRADE_TAGS[business].into] : [TRADE_TAGS[business].outOf, CAPITAL_TAG],
    });
    // The purses follow the direction of the money, because the amount is held on the `from` side.
    const purses = into ? { from: capitalPurse, to: tradePurse } : { from: tradePurse, to: capitalPurse };
    this.request('transfer', row, { ...purses, sent, received: sent });
  }

  /** Newest first; only rows that involve the customer. */
  find(user: User, query: TransferLogQuery) {
    const { partyId, partyIds1, partyIds2, transferType, capitalTagsOut, capitalTagsIn } = query;
    // Access is decided by the sending party, whatever filters the query has.
    const own = new Set(
      this.context.directory.parties.filter(({ userId }) => userId === user.id).map((one) => one.partyId),
    );
    // A missing or empty list lets everything pass. With a filled list, a row without a value is
    // compared as an empty text.
    const allows = (list: Id[] | undefined, value: Id = '') => !list?.length || list.includes(value);
    // `partyId` matches either end of a row, while `partyIds1` matches the sender and `partyIds2`
    // the receiver.
    return this.rows.filter(
      (row) =>
        own.has(row.partyId) &&
        (!partyId || row.partyId === partyId || row.partyId2 === partyId) &&
        (!transferType || row.transferType === transferType) &&
        allows(partyIds1, row.partyId) &&
        allows(partyIds2, row.partyId2) &&
        allows(capitalTagsOut, row.transferOutCapitalTagCode) &&
        allows(capitalTagsIn, row.transferInCapitalTagCode),
    );
  }

  private request(
    kind: 'exchange' | 'transfer',
    row: Row,
    move: { from: Purse; to: Purse; sent: BigNumber; received: BigNumber },
  ) {
    // Comes before the row is stored: if the request is refused with an error, no row appears in
    // the log and no id is used up.
    requestMovement(this.context, {
      ...move,
      kind,
      id: row.id,
      flow: flowTypeOf({ from: move.from.party, to: move.to.party }),
      remark:
        kind === 'exchange'
          ? `${row.transferOutCapitalAccountCurrency}兑${row.transferInCapitalAccountCurrency}`
          : row.partyName2,
      // Runs later and changes the stored row itself, so find() shows the new status without
      // another lookup.
      decided: (decision) => {
        row.approvalStatus = decision === 'approved' ? 'REVIEWED' : 'ABANDON';
      },
    });
    this.rows.unshift(row);
  }

  /**
   * Only builds the row; the caller stores it. With 45 seeded rows the next id is TR000046, and
   * building two rows before storing one would give both the same id.
   */
  private row({ from, to, sent, received, currencies, tags }: Ends, at = this.context.clock.now()): Row {
    const { clock } = this.context;
    return {
      id: `TR${String(this.rows.length + 1).padStart(6, '0')}`,
      transferType: from === to ? 'PARTY_TRANSFER' : 'ORG_TRANSFER',
      partyId: from.partyId,
      partyId2: to.partyId,
      partyName2: to.accountName,
      approvalStatus: 'TO_BE_REVIEWED',
      transferOutCapitalAccountCurrency: currencies[0],
      transferInCapitalAccountCurrency: currencies[1],
      transferOutAmount: Number(sent),
      transferInAmount: Number(received),
      transferOutCapitalTagCode: tags[0],
      transferInCapitalTagCode: tags[1],
      transferDate: clock.day(at),
      createdAt: clock.dateTime(at),
    };
  }

  /**
   * For a capital party the id is looked up among its accounts. For a trade party it is the
   * account id, a hyphen and the currency, and leads to the settled cash of the swap business. An
   * unknown or missing id is refused.
   */
  private purseById(party: Party, accountId?: Id): Purse {
    if (party.kind === 'capital') {
      const purse = capitalFundsOf(this.context)
        .of(party)
        .find((one) => one.accountId === accountId);
      return purse ?? refuse(400, '资金账户不存在');
    }
    const currency =
      CURRENCIES.find((one) => accountId === `${party.accountId}-${one}`) ?? refuse(400, '资金账户不存在');
    return tradeAccountsOf(this.context).purse(party, { business: 'SWAP', nature: 'SETTLEMENT_ACCOUNT', currency });
  }

  /** Past records of every kind; every tenth was refused. */
  private seed() {
    const { directory, clock, seed } = this.context;
    const [capital, trade] = ['P1', 'T1'].map((id) => directory.parties.find(({ partyId }) => partyId === id));
    // Without both parties the log starts empty.
    if (!capital || !trade) return;
    // The amounts depend on the context's seed, so equal seeds give equal histories.
    const random = createRandom(seed, 'transfers');
    /** Exchanges, transfers to the trade account and transfers from it, in turn. */
    const routeOf = (
      count: number,
      { into, outOf }: { into: string; outOf: string },
    ): Pick<Ends, 'from' | 'to' | 'tags'> => {
      if (count % 3 === 0) return { from: capital, to: capital, tags: [EXCHANGE_TAG, EXCHANGE_TAG] };
      if (count % 3 === 1) return { from: capital, to: trade, tags: [CAPITAL_TAG, into] };
      return { from: trade, to: capital, tags: [outOf, CAPITAL_TAG] };
    };
    // Counts down from the oldest record, so that putting each one in front leaves the newest
    // first.
    for (let count = 45; count > 0; count--) {
      // Records are 1.3 days apart, so no two share a day. Count 10 lies 13 days back, at ten
      // minutes past ten.
      const at = startOfDay(clock.day(clock.now() - count * DAY * 1.3)) + 10 * 3600_000 + count * MINUTE;
      const sent = random.integer(1, 50) * 1000;
      // Parity picks the business while the remainder by three picks the route, so both businesses
      // get all three routes.
      const business: AccountBusinessType = count % 2 ? 'SWAP' : 'OPTION';
      const { from, to, tags } = routeOf(count, TRADE_TAGS[business]);
      // Converts without asking for a published rate, so the history doesn't depend on what is
      // published.
      const rate = ratesOf(this.context).convert(positive(1), 'HKD', 'CNY');
      const exchanged = from === to;
      const row = this.row(
        {
          from,
          to,
          sent,
          received: exchanged ? rate.times(sent) : sent,
          currencies: exchanged ? ['HKD', 'CNY'] : ['CNY', 'CNY'],
          tags,
        },
        at,
      );
      if (exchanged) Object.assign(row, { fxRate: rate.toNumber(), comment: String(rate) });
      this.rows.unshift(row);
      // Counts 37, 27, 17 and 7 are refused. They stay in the log with a reason, but skip the
      // flows below because no money moved.
      row.approvalStatus = count % 10 === 7 ? 'ABANDON' : 'REVIEWED';
      if (row.approvalStatus === 'ABANDON') {
        refusalReasons(this.context).set(row.id, '资金用途说明不足');
        continue;
      }
      // Only the trade side carries a business; a capital account has none.
      const end = (party: Party, currency: Currency) => ({
        party,
        currency,
        business: party === trade ? business : undefined,
      });
      noteFlows(this.context, {
        from: end(from, row.transferOutCapitalAccountCurrency),
        to: end(to, row.transferInCapitalAccountCurrency),
        sent: new BigNumber(sent),
        received: new BigNumber(row.transferInAmount),
        flow: flowTypeOf({ from, to }),
        remark: row.partyName2,
        at,
      });
    }
  }
}

export const transfersOf = areaState((context) => new Transfers(context));
