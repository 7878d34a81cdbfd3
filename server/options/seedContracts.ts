import { BigNumber } from 'bignumber.js';
import type { Context } from '../context';
import { addDays, addMonths } from '../simulation/days';
import { listingOf } from '../simulation/instruments';
import type { Contract } from './contract';
import { BROKER, expiryOf } from './strategies';

/** Two live positions, one of them in Hong Kong; one that ends today; and one closed in two steps. */
export function seedContracts({ clock }: Context): Contract[] {
  const today = clock.day();
  const contract = (
    number: number,
    instrumentId: string,
    terms: Pick<Contract, 'strategyName' | 'term' | 'initialDate'> & {
      size: number;
      percent: number;
      pricePart: number;
    },
  ): Contract => {
    const listing = listingOf(instrumentId);
    const { size, percent, pricePart, ...rest } = terms;
    return {
      ...rest,
      id: `TD90000${number}`,
      orderId: `90000${number}`,
      counterpartyId: BROKER.id,
      listing,
      productType: 'VANILLA',
      initialSize: new BigNumber(size),
      size: new BigNumber(size),
      premiumRate: new BigNumber(percent).div(100),
      initialPrice: Number((listing.price * pricePart).toFixed(2)),
      dueDate: expiryOf(terms.term, terms.initialDate),
      unwinds: [],
    };
  };

  const live = contract(1, '609001.SH', {
    strategyName: '100C',
    term: '3M',
    initialDate: addDays(today, -20),
    size: 1_000_000,
    percent: 4.2,
    pricePart: 0.95,
  });
  const inHongKong = contract(2, '39001.HK', {
    strategyName: '105C',
    term: '2M',
    initialDate: addDays(today, -9),
    size: 1_234_567,
    percent: 2.8,
    pricePart: 1.02,
  });
  const endsToday = contract(3, '008003.SZ', {
    strategyName: '103C',
    term: '1M',
    initialDate: addMonths(today, -1),
    size: 800_000,
    percent: 3.1,
    pricePart: 0.93,
  });
  endsToday.dueDate = today;
  const closed = contract(4, '609005.SH', {
    strategyName: '95C',
    term: '1M',
    initialDate: addDays(today, -50),
    size: 600_000,
    percent: 6.4,
    pricePart: 0.9,
  });
  closed.size = new BigNumber(0);
  closed.unwinds = [
    {
      unwindDate: addDays(today, -35),
      underlyingAssetPrice: 39.2,
      unwindNotional: 200_000,
      unwindSettlementAmount: 21_400,
    },
    {
      unwindDate: addDays(today, -28),
      underlyingAssetPrice: 40.1,
      unwindNotional: 400_000,
      unwindSettlementAmount: 52_300,
    },
  ];
  return [live, inHongKong, endsToday, closed];
}
