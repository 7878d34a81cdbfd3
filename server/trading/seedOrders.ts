/*
 * Gives a swap account a past by sending made-up orders through its own `fill`. They have to be
 * made oldest first, since whether one may sell, and how much, depends on the shares that the
 * earlier ones left. All draws come from one generator, so an added or removed draw shifts the
 * orders after it.
 */
import { BigNumber } from 'bignumber.js';
import type { Currency } from '@/config/currencies';
import type { Context } from '../context';
import { createRandom, type Random } from '../random';
import { previousWeekday, startOfDay } from '../simulation/days';
import { findListing, type Listing } from '../simulation/instruments';
import { marketOf } from '../simulation/state';
import { type Order, type OrderStatus, orderNumber } from './order';
import type { SwapAccount } from './swapAccount';

const ORDERS = 45;
const PER_DAY = 3;
const TRADED = ['609001.SH', '008003.SZ', '39002.HK', '123401.SH', '609005.SH', '39009.HK', '159901.SZ'];
const HOUR = 3600_000;

/** Shares received as a dividend. */
const GIVEN = { instrumentId: '609005.SH', quantity: 37 };

/**
 * Orders of the last weeks, booked like live ones, so that positions, gains, fees and flows agree with the order log.
 * Every ninth was cancelled after a partial fill, every eleventh rejected, and one of those has no instrument.
 */
export function seedOrders(context: Context, account: SwapAccount, currencies: Currency[]) {
  const random = createRandom(context.seed, `orders ${account.party.partyId}`);
  const traded = TRADED.flatMap((id) => findListing(id) ?? []).filter(({ record }) =>
    currencies.includes(record.currency),
  );
  const days = tradingDays(context.clock.day(), Math.ceil(ORDERS / PER_DAY));
  for (let count = 1; count <= ORDERS; count++) {
    // Orders 1 to 3 get index 0, 4 to 6 index 1, and so on up to 43 to 45 with index 14, which is
    // today.
    const day = days[Math.floor((count - 1) / PER_DAY)] ?? '';
    const listing = traded[random.integer(0, traded.length - 1)];
    if (!listing) continue;
    const order = pastOrder(context, account, listing, { day, count, random });
    account.orders.push(order);
    const filled = filledQuantity(order);
    if (filled > 0) account.fill(order, filled, order.price);
  }
  // Has to follow the orders: a sale takes at most what is held, so 37 extra shares could make an
  // earlier one sell a broken lot.
  for (const listing of account.heldListings()) {
    if (listing.record.instrumentId === GIVEN.instrumentId) account.receiveShares(listing, GIVEN.quantity);
  }
}

/** Cancelled orders lack their last lot. */
function filledQuantity({ status, quantity, listing }: Order) {
  if (status === 'Filled') return quantity;
  // A cancelled order of a single lot gives 0, and then nothing is booked.
  return status === 'Canceled' ? quantity - listing.record.lotSize : 0;
}

/** Oldest first, up to and including today. */
function tradingDays(today: string, count: number) {
  const days = [today];
  while (days.length < count) days.unshift(previousWeekday(days[0] ?? today));
  return days;
}

function pastOrder(
  context: Context,
  account: SwapAccount,
  listing: Listing,
  { day, count, random }: { day: string; count: number; random: Random },
): Order {
  const held = account.sellableQuantity(listing);
  const selling = held > 0 && random.next() < 0.45;
  const { lotSize } = listing.record;
  // About 30,000 in the instrument's currency, but at least one lot. At a price of 26 and lots of
  // 100 that is 11.54 lots, rounded to 12, so 1200 shares.
  const bought = Math.max(1, Math.round(30_000 / listing.price / lotSize)) * lotSize;
  const status: OrderStatus = count % 11 === 0 ? 'Rejected' : count % 9 === 0 ? 'Canceled' : 'Filled';
  // Between ten and eleven o'clock, but not after now, which matters for today's orders when the
  // server starts early.
  const at = Math.min(startOfDay(day) + 10 * HOUR + random.integer(0, HOUR), context.clock.now());
  return {
    id: orderNumber(day, count),
    listing,
    side: selling ? 'Sell' : 'Buy',
    type: count % 5 === 0 ? 'Market' : 'Limit',
    price: new BigNumber(closeOf(context, listing, day)),
    quantity: selling ? Math.min(held, bought) : bought,
    filled: 0,
    cumFund: new BigNumber(0),
    fees: new BigNumber(0),
    status,
    rejectReason: status === 'Rejected' ? '超出单只证券持仓限额' : undefined,
    nameless: count === 22,
    createdAt: at,
    updatedAt: at + 4000,
    endsAt: at,
  };
}

function closeOf(context: Context, listing: Listing, day: string) {
  const { invented } = marketOf(context).pastDays(listing);
  // Closes are in thousandths, so the current price, used when no close is old enough, is scaled
  // up before the common division.
  return (invented.findLast((past) => past.day <= day)?.close ?? listing.price * 1000) / 1000;
}
