/*
 * Answers the stock order requests: positions, order lists, fee and amount calculation, placing
 * and cancelling. A capital login may act for several trade accounts, so the routes take party
 * codes from the body and resolve them through `ownParty` before they touch an account or the
 * order desk. The app's route and the `/__dev` route for placing orders meet in `placeOrder`, so
 * both obey the same checks. Prices are announced by a clock job that `start` sets up.
 */
import { BigNumber } from 'bignumber.js';
import type {
  OmsPositionGroup,
  OrderCalcBody,
  OrderLogQuery,
  PlaceOrderBody,
  PositionUnit,
} from '@/services/http/api/orders';
import { type Id, isSameId } from '@/utils/id';
import { readDecimal } from '@/utils/number';
import type { Context } from '../context';
import type { Party } from '../directory';
import { positive, sum, ZERO } from '../money/decimal';
import { page } from '../page';
import { MANAGER_V1, OMS_GATEWAY } from '../paths';
import { demandWord, refuse } from '../refusal';
import { type Area, type Call, post } from '../route';
import { listingOf } from '../simulation/instruments';
import { ORDER_STATUSES, type OrderStatus } from '../trading/order';
import { orderDeskOf } from '../trading/orderDesk';
import { tradeAccountsOf } from '../trading/tradeAccounts';

const PRICES_MS = 1000;
/**
 * Fixes the order of the groups in the position answer. A holding whose unit isn't listed here
 * would appear in no group.
 */
const UNITS: PositionUnit[] = ['SH', 'HK', 'US'];

/**
 * Every code is resolved separately, in the order given. Without codes the result is empty, so the
 * lists built on it are empty too and don't fall back to all accounts of the user.
 */
const ownParties = ({ context, user }: Pick<Call, 'context' | 'user'>, codes: Id[] = []) =>
  codes.map((code) => context.directory.ownParty(user, code));

export const orders: Area = {
  routes: [
    post<{ partyCodes: string[] }>('capital', `${OMS_GATEWAY}/position/listMultiMarket`, (call) => {
      const accounts = ownParties(call, call.body.partyCodes).map((party) => tradeAccountsOf(call.context).of(party));
      // Groups without positions are left out: accounts that hold only HK listings get one group,
      // not three with two of them empty.
      return UNITS.map((unit) => positionGroup(unit, accounts)).filter(
        ({ multiMarketOmsPosition }) => multiMarketOmsPosition?.length,
      );
    }),
    post<{ partyCodes: string[] }>('capital', `${OMS_GATEWAY}/order/list`, (call) =>
      ownParties(call, call.body.partyCodes)
        .flatMap((party) => orderDeskOf(call.context).records(party))
        .filter(({ tradeDate }) => tradeDate === call.context.clock.day()),
    ),
    post<OrderLogQuery>('capital', `${OMS_GATEWAY}/order/listPaged`, (call) => {
      // The dates are compared as text, and the defaults leave both ends open. A record without a
      // date counts as '' and is dropped once `orderDateStart` is set. An empty status list means
      // every status.
      const { orderDateStart = '', orderDateEnd = '9999', orderStatus: wanted = [] } = call.body;
      const found = ownParties(call, call.body.partyCodes)
        .flatMap((party) => orderDeskOf(call.context).records(party))
        .filter(({ tradeDate = '' }) => tradeDate >= orderDateStart && tradeDate <= orderDateEnd)
        .filter(({ orderStatus }) => wanted.length === 0 || wanted.includes(orderStatus));
      return page(found, call.body);
    }),
    post<OrderCalcBody>('capital', `${OMS_GATEWAY}/order/calc`, ({ context, user, body }) =>
      orderDeskOf(context).calculate({
        party: context.directory.ownParty(user, body.partyCode),
        listing: listingOf(body.instrumentId),
        price: readDecimal(body.price) ?? ZERO,
        quantity: readDecimal(body.quantity) ?? ZERO,
      }),
    ),
    post<PlaceOrderBody>(
      'capital',
      `${OMS_GATEWAY}/order/placeOrder`,
      ({ context, user, body }) => {
        // The order returned by `placeOrder` isn't passed on, so this route answers without a body
        // of its own. The second factor is tied to the account named in the body, because the
        // login here is the capital account and not the one that trades.
        placeOrder(context, context.directory.ownParty(user, body.partyCode), body);
      },
      { secondFactor: ({ context, user, body }) => context.directory.ownParty(user, body.partyCode) },
    ),
    post<{ partyCode: string; orderId?: string; clOrderId?: string }>(
      'capital',
      `${OMS_GATEWAY}/order/cancelOrder`,
      ({ context, user, body }) =>
        orderDeskOf(context).cancel(
          context.directory.ownParty(user, body.partyCode),
          ({ orderId, clOrderId }) => isSameId(orderId, body.orderId) || isSameId(clOrderId, body.clOrderId),
        ),
    ),
    post('capital', `${MANAGER_V1}/globalConfig/get/hideCumFees`, ({ context }) => ({
      configValue: String(context.settings.hideCumFees),
    })),

    post<PlaceOrderBody>('public', '/__dev/placements', ({ context, body }) => {
      // Searches all parties of the directory, since a public route has no user whose accounts
      // could be asked. The check of `kind` also covers an unknown code, where `party` is
      // undefined.
      const party = context.directory.parties.find(({ partyCode }) => partyCode === body.partyCode);
      if (party?.kind !== 'trade') refuse(404, `No trade account "${body.partyCode}".`);
      // The id returned here is the one `/__dev/orders` takes to move the order to another status.
      return { orderId: placeOrder(context, party, body).id };
    }),
    post<{ orderId: string; status: OrderStatus }>('public', '/__dev/orders', ({ context, body }) => {
      // The word is checked against the known statuses first, so `lead` gets none that the order
      // model lacks.
      demandWord('status', body.status, ORDER_STATUSES);
      orderDeskOf(context).lead(body.orderId, body.status);
    }),
  ],

  start(context) {
    context.clock.every(PRICES_MS, () => tradeAccountsOf(context).announcePrices());
  },
};

/**
 * Turns the raw body into an order for the desk. The calculation route reads an unfilled price or
 * quantity as zero, since it may be asked while the form is incomplete; here both go through
 * `positive` instead. The refusals also narrow `side` and `orderType` to the values the desk
 * accepts.
 */
function placeOrder(context: Context, party: Party, body: PlaceOrderBody) {
  if (body.side !== 'Buy' && body.side !== 'Sell') refuse(400, '请选择买卖方向');
  if (body.orderType !== 'Limit' && body.orderType !== 'Market') refuse(400, '请选择委托类型');
  // A market order gets no price even if the body has one: type 'Market' with price 320 is placed
  // with `price` undefined.
  return orderDeskOf(context).place({
    party,
    listing: listingOf(body.instrumentId),
    side: body.side,
    type: body.orderType,
    price: body.orderType === 'Limit' ? positive(body.price, '委托价格') : undefined,
    quantity: positive(body.quantity, '委托数量'),
  });
}

function positionGroup(
  unit: PositionUnit,
  accounts: ReturnType<ReturnType<typeof tradeAccountsOf>['of']>[],
): OmsPositionGroup {
  // Two accounts that hold the same listing give two positions; they aren't merged.
  const positions = accounts.flatMap(({ swap }) =>
    swap
      .heldListings()
      .filter((listing) => listing.unit === unit)
      .map((listing) => swap.position(listing)),
  );
  // Adds one member over all positions, with a missing value counted as 0. BigNumber keeps the sum
  // exact: 0.1 and 0.2 give 0.3, where plain numbers would give 0.30000000000000004.
  const total = (member: 'marketValue' | 'unRealizedPL') =>
    sum(positions.map((position) => new BigNumber(position[member] ?? 0))).toNumber();
  return {
    businessUnit: unit,
    multiMarketOmsPosition: positions,
    sumMarketValue: total('marketValue'),
    sumUnRealizedPL: total('unRealizedPL'),
  };
}
