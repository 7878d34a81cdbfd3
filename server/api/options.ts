/*
 * Answers the option requests: strategy settings, enquiries and quotes, purchase power, broker
 * orders and contracts. The routes keep no state of their own. They check the request, pass the
 * party and the body to the objects got from `enquiriesOf`, `brokerOrdersOf` and `tradeAccountsOf`
 * for the current context, and wrap the result as its service does, in `payLoad`, in `data` or
 * bare. Routes that change a broker order call `checkOperator` first, and `decision` builds those
 * that need no more than an order id. The contract queries start from `contractsOf`, so they can
 * reach only contracts of the calling party.
 */
import type {
  CloseOptionBody,
  EnquiryOrderBody,
  ModifyOptionOrderBody,
  OpenOptionBody,
  OptionTradeQuery,
} from '@/services/http/api/options';
import type { Id } from '@/utils/id';
import { positive, sum } from '../money/decimal';
import { brokerOrdersOf } from '../options/brokerOrders';
import { tradingCalendar } from '../options/calendar';
import { contractRecord } from '../options/contract';
import { enquiriesOf } from '../options/enquiries';
import { optionError } from '../options/optionError';
import { SMALLEST_SIZE, STRATEGIES } from '../options/strategies';
import { page } from '../page';
import { BACK_OFFICE, COMMON_DATA, MANAGER, OPTION_CONFIG, ORDER_SERVICE, TRADING_SERVICE } from '../paths';
import { refuse } from '../refusal';
import { type Area, type Call, get, post, queryList } from '../route';
import { marketOf } from '../simulation/state';
import { tradeAccountsOf } from '../trading/tradeAccounts';

const ORDERS = `${ORDER_SERVICE}/v2/broker-orders`;
/**
 * A due settlement waits for the next tick of the clock, so it can come up to about 10 seconds
 * late.
 */
const SETTLE_CHECK_MS = 10_000;

type Operated = { operator?: Id };

/** The operator of an order must be the trade account whose token was sent. */
function checkOperator({ party, body }: Pick<Call<Operated>, 'party' | 'body'>) {
  // `operator` is optional in the type but not in effect: when it is missing, `undefined` differs
  // from the party's id and the order is turned down.
  if (body.operator !== party.partyId) optionError('操作人与当前交易账户不一致');
}

/** These services count pages from 1. */
const paged = (query: Call['query']) => ({
  page: Math.max(0, Number(query.page ?? 1) - 1),
  pageSize: Number(query.pageSize) || undefined,
});

/**
 * Builds a POST route under the broker orders whose last path part is `action`. The operator is
 * checked before `decide` runs, so the callbacks in the route list needn't do it themselves. A
 * pair such as `auditPass` and `auditReject` differs only in the boolean its callback passes on.
 */
const decision = (
  action: string,
  decide: (orders: ReturnType<typeof brokerOrdersOf>, party: Call['party'], id: string) => void,
) =>
  post<Operated & { id: string }>('trade', `${ORDERS}/${action}`, (call) => {
    checkOperator(call);
    decide(brokerOrdersOf(call.context), call.party, call.body.id);
  });

/**
 * A missing or empty `tradeIds` means no restriction, so `[]` yields all contracts of the party
 * and not none. Ids that aren't among the party's own contracts are skipped without an error.
 */
const contractsOf = ({ context, party }: Pick<Call, 'context' | 'party'>, tradeIds?: Id[]) =>
  tradeAccountsOf(context)
    .of(party)
    .options.contracts.filter(({ id }) => !tradeIds?.length || tradeIds.includes(id));

export const options: Area = {
  routes: [
    get('capital', `${OPTION_CONFIG}/strategies/strategy-details`, () => ({ payLoad: STRATEGIES })),
    get('capital', `${ORDER_SERVICE}/protect/v2/scale-limit-config/list`, () => ({
      payLoad: [{ productType: 'VANILLA', minScale: SMALLEST_SIZE }],
    })),
    post('trade', `${BACK_OFFICE}/reference-data-service/calendar/list-all-calendars-details`, ({ context }) => [
      tradingCalendar(context),
    ]),

    post<EnquiryOrderBody>(
      'either',
      `${TRADING_SERVICE}/enquiry-order/createEnquiryOrder`,
      ({ context, user, body }) => {
        // The enquiring party comes from the body, not from the login, so `ownParty` looks it up
        // among those of the user before anything is created.
        enquiriesOf(context).create(context.directory.ownParty(user, body.enquiryParty.id), body);
        return { payLoad: {} };
      },
    ),
    get('trade', `${TRADING_SERVICE}/enquiry-order/queryEnquiryOrder`, ({ context, party, query }) => {
      // Just the first code of the list counts. It arrives as base64 of percent-encoded text,
      // hence the two decoding steps in this order. Without a code `instrumentId` stays empty and
      // isn't decoded.
      const code = queryList(query.instrumentCodeList)[0];
      const instrumentId = code && decodeURIComponent(Buffer.from(code, 'base64').toString());
      const found = enquiriesOf(context).find(party, { today: query.today === 'true', instrumentId });
      return { payLoad: { list: page(found, paged(query)).page } };
    }),
    get('trade', `${TRADING_SERVICE}/brokers/quotes/:quoteId`, ({ context, party, params }) => ({
      payLoad: { currentQuote: enquiriesOf(context).quote(party, params.quoteId) },
    })),

    post('trade', `${MANAGER}/option-capital/query`, ({ context, party }) => ({
      availablePurchasePower: tradeAccountsOf(context).of(party).options.purchasePower().toNumber(),
    })),
    post<OpenOptionBody | CloseOptionBody>(
      'trade',
      `${MANAGER}/option-order`,
      (call) => {
        const { context, party, body } = call;
        checkOperator(call);
        // The status is checked here for opening and closing alike, before either reaches the
        // broker orders.
        if (tradeAccountsOf(context).of(party).status !== 'NORMAL') optionError('账户状态异常，暂不可交易');
        // The two kinds of body share this path and are told apart by a field that only closing
        // orders carry. A new field of that name in an opening order would send it to `close`.
        if ('brokerOrderType' in body) brokerOrdersOf(context).close(party, body);
        else brokerOrdersOf(context).open(party, body);
      },
      { secondFactor: 'party' },
    ),
    get('trade', `${ORDERS}/list`, ({ context, party, query }) => {
      // Only the first status is used, while all instruments are passed on. `today` is true for
      // the exact text "true" and for nothing else.
      const found = brokerOrdersOf(context).find(party, {
        today: query.today === 'true',
        status: queryList(query.status)[0],
        instruments: queryList(query.instrumentCode),
      });
      // `total` counts all matches and not the rows of this page: with 45 matches and a page size
      // of 20, page 3 has 5 rows and `total` is still 45.
      return { payLoad: { list: page(found, paged(query)).page, total: found.length } };
    }),
    post<ModifyOptionOrderBody>('trade', `${ORDERS}/modifyInfo`, (call) => {
      checkOperator(call);
      brokerOrdersOf(call.context).modify(call.party, call.body);
    }),
    get('trade', `${ORDERS}/getModifyInfos/:id`, ({ context, party, params }) => ({
      payLoad: brokerOrdersOf(context).changesOf(party, params.id),
    })),
    decision('cancel', (orders, party, id) => orders.cancel(party, id)),
    decision('auditPassModifyInfo', (orders, party, id) => orders.auditChange(party, id, true)),
    decision('auditRejectModifyInfo', (orders, party, id) => orders.auditChange(party, id, false)),
    decision('auditPass', (orders, party, id) => orders.audit(party, id, true)),
    decision('auditReject', (orders, party, id) => orders.audit(party, id, false)),

    post<OptionTradeQuery>('trade', `${COMMON_DATA}/trade/findTradePaged`, (call) => {
      const { context, body } = call;
      // The due dates are compared as text, which works for dates written year first. The defaults
      // leave the range open, since every string is at least '' and a year such as 2031 sorts
      // before '9999'. A contract without a due date counts as '', so it drops out as soon as
      // `dueDateFrom` is given.
      const { contractStatus, dueDateFrom = '', dueDateTo = '9999', instrumentIds, tradeIds } = body;
      // The records are built before filtering because the filters test fields of the record,
      // which depends on the market and the present time.
      const found = contractsOf(call, tradeIds)
        .map((contract) => contractRecord(contract, marketOf(context), context.clock.now()))
        .filter((trade) => !contractStatus || trade.contractStatus === contractStatus)
        .filter(({ dueDate = '' }) => dueDate >= dueDateFrom && dueDate <= dueDateTo)
        .filter(({ instrumentId = '' }) => !instrumentIds?.length || instrumentIds.includes(instrumentId));
      // The body goes to `page` as it is, without the shift by one that `paged` makes for the
      // query strings above.
      return { data: page(found, body) };
    }),
    post<{ tradeIds: string[] }>('trade', `${COMMON_DATA}/trade/unwindTrade-event`, (call) => ({
      data: contractsOf(call, call.body.tradeIds).flatMap(({ unwinds }) => unwinds),
    })),
    post<{ tradeIds: string[]; orderIdList?: string[] }>(
      'trade',
      `${COMMON_DATA}/trade/unwindTrade-notional`,
      (call) => {
        const { context, party, body } = call;
        const closable = contractsOf(call, body.tradeIds).map((one) =>
          brokerOrdersOf(context).closable(party, one, body.orderIdList),
        );
        // The amounts are added as decimals and turned into a number only at the end, so no
        // rounding errors pile up.
        return { data: sum(closable).toNumber() };
      },
    ),

    post<{ quoteId: string; premium: number }>('public', '/__dev/quotes', ({ context, body }) => {
      // The premium goes through `positive` before `quoteAnew` is called, and a falsy result from
      // `quoteAnew` is answered with 404.
      if (!enquiriesOf(context).quoteAnew(body.quoteId, positive(body.premium, 'premium').toNumber()))
        refuse(404, `No quote "${body.quoteId}".`);
    }),

    // The app doesn't call these two; they respond like the real ones for an account without such records.
    post('capital', `${COMMON_DATA}/capital/status/external/list`, () => ({ data: [] })),
    post('trade', '/zun/trade-service/findTradesPaged', () => ({ page: [], totalCount: 0 })),
  ],

  start(context) {
    context.clock.every(SETTLE_CHECK_MS, () => brokerOrdersOf(context).settleDue());
    brokerOrdersOf(context); // created at the start, since its pending orders hold money
  },
};
