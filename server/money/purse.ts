import type { BigNumber } from 'bignumber.js';
import type { AccountBusinessType } from '@/config/accountTypes';
import type { Currency } from '@/config/currencies';
import type { Party } from '../directory';

/**
 * A balance of one party in one currency: a capital account, or the margin, settled cash or option cash of a trade
 * account. An outgoing amount is held at the request, then paid or released when the back office decides.
 */
export interface Purse {
  party: Party;
  currency: Currency;
  /** Trade accounts only. */
  business?: AccountBusinessType;
  available(): BigNumber;
  hold(amount: BigNumber): void;
  release(amount: BigNumber): void;
  /** Pays out the held amount. */
  pay(amount: BigNumber): void;
  receive(amount: BigNumber): void;
}
