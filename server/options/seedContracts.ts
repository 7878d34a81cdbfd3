/*
 * Builds the option contracts that accounts start with. Short lists of terms, written out or drawn
 * at random, pass through `contract`, which adds the listing, the defaults and the derived values.
 * Dates are relative to the clock's present day, so the positions keep their age whenever the
 * program starts. Accounts other than the two handled here get an empty list.
 */
import { BigNumber } from 'bignumber.js';
import type { Context } from '../context';
import type { Party } from '../directory';
import { createRandom } from '../random';
import { addDays, addMonths } from '../simulation/days';
import { LISTINGS, listingOf } from '../simulation/instruments';
import type { Contract } from './contract';
import { BROKER, expiryOf, STRATEGIES } from './strategies';

type Terms = Pick<Contract, 'strategyName' | 'term' | 'initialDate'> &
  Partial<Contract> & {
    /**
     * This and the next three fields are only input: `contract` turns them into the listing,
     * sizes, rate and initial price.
     */
    instrumentId: string;
    /** In yuan. */
    amount: number;
    /**
     * The premium in percent of the size: 4.2 becomes a rate of 0.042.
     */
    percent: number;
    /** The share's initial price, relative to its price at the start of the stand-in. */
    pricePart: number;
  };

/**
 * The remaining terms are spread last, so a given size, due date, product type or list of unwinds
 * replaces the default. Prices below 1 keep four decimals, because two could round them to 0.
 */
function contract(number: number, { instrumentId, amount, percent, pricePart, ...rest }: Terms): Contract {
  const listing = listingOf(instrumentId);
  return {
    id: `TD${number}`,
    orderId: String(number),
    counterpartyId: BROKER.id,
    listing,
    productType: 'VANILLA',
    initialSize: new BigNumber(amount),
    size: new BigNumber(amount),
    premiumRate: new BigNumber(percent).div(100),
    initialPrice: Number((listing.price * pricePart).toFixed(listing.price < 1 ? 4 : 2)), // never 0
    dueDate: expiryOf(rest.term, rest.initialDate),
    unwinds: [],
    ...rest,
  };
}

/** Positions for the first account (a few of every kind) and the fifth (very many). */
export function seedContracts(context: Context, { partyId }: Party): Contract[] {
  const today = context.clock.day();
  if (partyId === 'T1') return fewOfEveryKind(today);
  return partyId === 'T5' ? veryMany(context.seed, today) : [];
}

function fewOfEveryKind(today: string): Contract[] {
  // The two parts add up to 600,000, the full amount of the contract that uses them, which is why
  // its size is 0.
  const unwinds = [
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
  // The third contract sets its due date itself, so that it falls due today even on a weekend. The
  // fourth is closed.
  const terms: Terms[] = [
    {
      instrumentId: '609001.SH',
      amount: 1_000_000,
      percent: 4.2,
      pricePart: 0.95,
      strategyName: '100C',
      term: '3M',
      initialDate: addDays(today, -20),
    },
    {
      instrumentId: '39001.HK',
      amount: 1_234_567,
      percent: 2.8,
      pricePart: 1.02,
      strategyName: '105C',
      term: '2M',
      initialDate: addDays(today, -9),
    },
    {
      instrumentId: '008003.SZ',
      amount: 800_000,
      percent: 3.1,
      pricePart: 0.93,
      strategyName: '103C',
      term: '1M',
      initialDate: addMonths(today, -1),
      dueDate: today,
    },
    {
      instrumentId: '609005.SH',
      amount: 600_000,
      percent: 6.4,
      pricePart: 0.9,
      strategyName: '95C',
      term: '1M',
      initialDate: addDays(today, -50),
      size: new BigNumber(0),
      unwinds,
    },
    {
      instrumentId: '609007.SH',
      amount: 1_234_567,
      percent: 5.5,
      pricePart: 1.04,
      strategyName: '100C',
      term: '6M',
      initialDate: addDays(today, -30),
    },
  ];
  // Gives TD900001 to TD900005, well apart from the numbers that start at 910001.
  return terms.map((one, index) => contract(900_001 + index, one));
}

const MANY = 200;
const AIRBAG = 'AIRBAG_PARTICIPATION_RATE_BEFORE_KNOCK';

function veryMany(seed: number, today: string): Contract[] {
  // The same seed gives the same contracts. The draws below happen in the order of the fields, so
  // moving or adding one changes the values of all that follow.
  const random = createRandom(seed, 'contracts');
  const shares = LISTINGS.filter(({ record, trouble }) => record.instrumentType === 'STOCK' && !trouble);
  const terms = ['1M', '2M', '3M', '6M', '1Y'];
  // Strategies repeat after 8 contracts and terms after 5. Each tenth one is an airbag product,
  // and as 10 is a multiple of 5, these all have the term 1Y. Start dates lie at most 25 days
  // back, less than the shortest term, so none is due yet.
  return Array.from({ length: MANY }, (_, index) =>
    contract(910_001 + index, {
      instrumentId: shares[index % shares.length]?.record.instrumentId ?? '',
      strategyName: STRATEGIES[index % STRATEGIES.length]?.strategyName ?? '',
      productType: index % 10 === 9 ? AIRBAG : 'VANILLA',
      term: terms[index % terms.length] ?? '',
      amount: random.integer(50, 300) * 10_000,
      percent: random.integer(150, 900) / 100,
      pricePart: random.integer(80, 120) / 100,
      initialDate: addDays(today, -random.integer(1, 25)),
    }),
  );
}
