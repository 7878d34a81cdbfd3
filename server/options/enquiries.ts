/*
 * Takes customers' enquiries, answers them with quotes after a delay, and looks the quotes up
 * again when an order is placed. An enquiry becomes one order per listing, with a line for each
 * pair of strategy and term. Lines start without a price; `reply` later fills in the same objects,
 * so whoever holds a line sees its present state. Parties are compared by identity, so callers
 * must pass the directory's own object. Line numbers run on across all parties and decide which
 * lines the broker passes on.
 */
import { BigNumber } from 'bignumber.js';
import type { BrokerQuote, EnquiryLine, EnquiryOrder, EnquiryOrderBody } from '@/services/http/api/options';
import type { Id } from '@/utils/id';
import { readDecimal } from '@/utils/number';
import { areaState, type Context } from '../context';
import type { Party } from '../directory';
import { findListing, type Listing, listingOf } from '../simulation/instruments';
import { marketOf } from '../simulation/state';
import { optionError } from './optionError';
import { BROKER, expiryOf, isTerm, premiumPercent, SMALLEST_SIZE, STRATEGIES } from './strategies';

/**
 * The time between an enquiry and its reply; tests advance their timers by the same amount.
 */
const REPLY_MS = 3000;

export interface Line {
  party: Party;
  listing: Listing;
  strategy: (typeof STRATEGIES)[number];
  /**
   * In 万, like the sizes in the enquiry form, whereas contracts count in yuan.
   */
  askedSize: number;
  askedAt: number;
  /** Incremented when the broker changes the quote; an order must have the present version. */
  version: number;
  /** Airbag products are quoted by another figure than the premium. */
  airbag?: Pick<BrokerQuote, 'riseBeforeKnockingIn' | 'capPrice'>;
  record: EnquiryLine & { subOrderId: string; quoteId: string; termWithType: string; productType: string };
}

/** Customers' enquiries and the broker's quotes. The broker passes on every fifth line. */
class Enquiries {
  private readonly orders: { party: Party; listing: Listing; lines: Line[] }[] = [];
  /**
   * Shared by all parties and never reset, so sub-order and quote ids stay unique within this
   * object.
   */
  private lineCount = 0;

  /**
   * The fields above are initialised before this body runs, so `seed` can already add its order
   * and number its lines.
   */
  constructor(private readonly context: Context) {
    this.seed();
  }

  create(party: Party, body: EnquiryOrderBody) {
    const size = readDecimal(body.enquiryNotional);
    if (!size || size.lt(SMALLEST_SIZE)) optionError(`询价规模不能小于${SMALLEST_SIZE}万`);
    // The app sends name and code in one text, so the last word is the code: "砚池文创 609001.SH"
    // gives "609001.SH".
    const listings = body.instrumentList.map((text) => findListing(text.split(' ').at(-1) ?? ''));
    // An unknown strategy leaves undefined in the list, which is refused when the lines are built.
    const strategies = body.strategyList.map(({ id }) => STRATEGIES.find((one) => one.id === id));
    if (!listings.length || !strategies.length || !body.termWithTypeList.length) optionError('请选择标的、结构和期限');
    if (!body.termWithTypeList.every(isTerm)) optionError('不支持的期限');

    const asked: Line[] = [];
    for (const listing of listings) {
      if (!listing?.record.enableOption) optionError('该标的暂不支持期权询价');
      // The number comes from the orders of all parties so far. With the seeded order present, the
      // first new one on 18 March 2026 is EQ202603180002.
      const id = `EQ${this.context.clock.day().replaceAll('-', '')}${String(this.orders.length + 1).padStart(4, '0')}`;
      // Two strategies and three terms give six lines, grouped by strategy.
      const lines = strategies.flatMap((strategy) => {
        if (!strategy) return optionError('期权结构不存在');
        return body.termWithTypeList.map((term) => this.line(id, { party, listing, strategy, term, size }));
      });
      this.orders.unshift({ party, listing, lines });
      asked.push(...lines);
    }
    // One reply covers the lines of all listings, so the customer gets a single message for the
    // whole enquiry.
    this.context.clock.after(REPLY_MS, () => this.reply(party, asked));
  }

  /** Newest first. */
  find(party: Party, { today, instrumentId }: { today: boolean; instrumentId?: string }): EnquiryOrder[] {
    // Each record is copied before the market quote is added, so the stored line keeps no outdated
    // quote. The lines of an order are created together, so the first one's time stands for the
    // whole order.
    const { clock } = this.context;
    return this.orders
      .filter((order) => order.party === party)
      .filter(({ listing }) => !instrumentId || listing.record.instrumentId === instrumentId)
      .filter(({ lines }) => !today || clock.day(lines[0]?.askedAt) === clock.day())
      .map(({ listing, lines }) => ({
        instrumentCode: listing.record.instrumentId,
        instrumentName: listing.record.instrumentName,
        subOrderList: lines.map(({ record }) => ({ ...record, quote: marketOf(this.context).quote(listing) })),
      }));
  }

  /** The quoted line with this id, if the account itself has asked for it. */
  quoted(party: Party, quoteId: Id | undefined): Line {
    const line = this.orders
      .filter((order) => order.party === party)
      .flatMap(({ lines }) => lines)
      .find(({ record }) => record.quoteId === quoteId);
    // The price is null before the reply and stays null on a pass. Both cases are refused in the
    // same way as an unknown id or another party's quote.
    return typeof line?.record.quotedPrice === 'number' ? line : optionError('报价已失效，请重新询价');
  }

  /** For tests: changes a quote. The app only notices at its next request. False when there is no such quote. */
  quoteAnew(quoteId: Id, premium: number) {
    const line = this.orders.flatMap(({ lines }) => lines).find(({ record }) => record.quoteId === quoteId);
    if (typeof line?.record.quotedPrice !== 'number') return false;
    line.record.quotedPrice = premium;
    // An order that still names the earlier version can now be recognised and refused.
    line.version += 1;
    return true;
  }

  quote(party: Party, quoteId: Id | undefined): BrokerQuote {
    // Goes through `quoted`, so a line without a price is refused before any field is read. The
    // expiry below counts from today, not from the day of the enquiry.
    const { listing, strategy, record, askedSize, version, airbag } = this.quoted(party, quoteId);
    const today = this.context.clock.day();
    return {
      quoteId: record.quoteId,
      version,
      subEnquiryId: record.subOrderId,
      quotePartyName: BROKER.name,
      quotedTradingDeskId: BROKER.deskId,
      instrumentName: listing.record.instrumentName,
      instrumentCode: listing.record.instrumentId,
      strategyName: strategy.strategyName,
      strategyId: strategy.id,
      termWithType: record.termWithType,
      strategyDTO: { builtIn: true },
      effectiveDate: today,
      expiryDate: expiryOf(record.termWithType, today),
      quotedPrice: record.quotedPrice ?? 0,
      quotedNotional: record.quotedNotional ?? 0,
      enquiryNotional: askedSize,
      totalNotional: record.quotedNotional ?? 0,
      ...airbag,
      productType: record.productType,
    };
  }

  /** Adds an order to the quoted line. The size is in 万. */
  noteOrder(line: Line, size: BigNumber) {
    line.record.enquiryOrderStatus = 'ORDERED';
    // Builds a new list instead of extending the present one, and keeps earlier orders, since one
    // quote can be ordered more than once.
    line.record.orderDTOS = [...(line.record.orderDTOS ?? []), { orderNotional: size.toNumber() }];
  }

  /** An enquiry of this morning with every kind of reply: plain calls, two airbag products, and a pass as the fifth. */
  private seed() {
    const party = this.context.directory.parties.find(({ partyId }) => partyId === 'T1');
    const [call, out] = STRATEGIES;
    if (!party || !call || !out) return;
    // This strategy is not in STRATEGIES, so `create` cannot produce such a line; only the seed
    // has it. Its name starts with 80, which puts 20 points of intrinsic value into the premium.
    const cushion = { id: 'STR-AIRBAG80', strategyName: '80安全气囊' };
    const common = { party, listing: listingOf('609002.SH'), term: '3M', size: new BigNumber(200) };
    const lines = [
      { ...common, strategy: call },
      { ...common, strategy: out },
      {
        ...common,
        strategy: cushion,
        productType: 'AIRBAG_PARTICIPATION_RATE_BEFORE_KNOCK',
        airbag: { riseBeforeKnockingIn: 82.5 },
      },
      { ...common, strategy: cushion, productType: 'AIRBAG_CAP_PRICE_INQUIRY', airbag: { capPrice: 112 } },
      { ...common, strategy: call, term: '6M' },
    ].map((terms) => this.line('EQ0001', terms));
    // The lines must be the first ones numbered here: only then does the last get number 5 and
    // become the pass.
    this.orders.push({ party, listing: common.listing, lines });
    // Answers at once instead of through the clock, so quotes exist from the beginning.
    this.reply(party, lines);
  }

  private line(
    orderId: string,
    {
      party,
      listing,
      strategy,
      term,
      size,
      productType = 'VANILLA',
      airbag,
    }: Pick<Line, 'party' | 'listing' | 'strategy' | 'airbag'> & {
      term: string;
      size: BigNumber;
      productType?: string;
    },
  ): Line {
    const { clock } = this.context;
    // Counts up before use, so the first line is 000001. The sub-order and the quote share the
    // number.
    const number = String(++this.lineCount).padStart(6, '0');
    const expectationType = '看涨';
    return {
      party,
      listing,
      strategy,
      askedSize: size.toNumber(),
      askedAt: clock.now(),
      version: 1,
      airbag,
      record: {
        subOrderId: `SE${number}`,
        orderId,
        quoteId: `QT${number}`,
        strategyName: strategy.strategyName,
        termWithType: term,
        productType,
        nodeTag: 'QUOTE',
        enquiryOrderStatus: 'CREATED',
        quotedPrice: null,
        quotedNotional: null,
        orderDTOS: [],
        createdAt: clock.dateTime(),
        orderCreatedAt: clock.dateTime(),
        instrumentTradingCurrency: listing.record.tradingCurrency,
        additionalInfo: {
          ENQUIRY_NOTIONAL: size.toNumber(),
          STRATEGY: { detail: { dataSource: [{ optionalData: { expectationType } }] } },
        },
      },
    };
  }

  private reply(party: Party, lines: Line[]) {
    for (const { record, listing, strategy, askedSize } of lines) {
      record.enquiryOrderStatus = 'REPLIED';
      // "SE000010" gives 10 and is passed on: the line counts as replied but keeps a null price
      // and size.
      if (Number(record.subOrderId.slice(2)) % 5 === 0) continue;
      const { instrumentId } = listing.record;
      record.quotedPrice = premiumPercent({
        strategyName: strategy.strategyName,
        term: record.termWithType,
        instrumentId,
      });
      record.quotedNotional = askedSize;
    }
    // Sent after the loop, when every line of the batch has its final state.
    this.context.channels.sendToParty(party, 'OPTION_ENQUIRY_REFRESH');
  }
}

export const enquiriesOf = areaState((context) => new Enquiries(context));
