/*
 * Logs movements of money and finds them by party, date, type, currency and business. `add` turns
 * a flow into the row for the app and keeps both, because the filters in `find` need the type and
 * business, which the row doesn't hold as such. Rows are stored in the order of the calls, and
 * `find` sorts them by time.
 */
import type { BigNumber } from 'bignumber.js';
import type { AccountBusinessType } from '@/config/accountTypes';
import { CapitalFlowTypesEnum } from '@/config/capitalFlows';
import type { Currency } from '@/config/currencies';
import type { CapitalFlowQuery, CapitalFlowRecord } from '@/services/http/api/capital';
import { areaState, type Context } from '../context';
import type { Party } from '../directory';

export type FlowType =
  | 'CAPITAL_EXCHANGE'
  | 'CAPITAL_DEPOSIT'
  | 'CAPITAL_TRANSFER'
  | 'CAPITAL_WITHDRAWAL'
  | 'INTEREST_DEDUCTION'
  | 'DIVIDEND'
  | 'CAPITAL_ADJUST'
  | 'BUY_FEE'
  | 'SELL_FEE'
  | 'BUY_AMOUNT'
  | 'SELL_AMOUNT'
  | 'TRS_WITHDRAWAL'
  | 'PREMIUM'
  | 'PAYMENT_OPTION'
  | 'EXTENSION_FEE';

interface Flow {
  type: FlowType;
  amount: BigNumber;
  currency: Currency;
  /** Trade accounts only. */
  business?: AccountBusinessType;
  remark?: string;
  /**
   * Time of a past movement; `add` takes the current time when it is absent.
   */
  at?: number;
}

type FlowFilter = Pick<CapitalFlowQuery, 'partyId'> &
  Partial<CapitalFlowQuery> & { currencies?: string[]; businessTypes?: string[] };

/** Every movement of money, by party. */
class Flows {
  private readonly rows: { partyId: string; flow: Flow; at: number; row: CapitalFlowRecord }[] = [];

  constructor(private readonly context: Context) {}

  add({ partyId }: Party, flow: Flow) {
    const { clock } = this.context;
    const at = flow.at ?? clock.now();
    const displayName = CapitalFlowTypesEnum[flow.type];
    const row = {
      id: `FL${String(this.rows.length + 1).padStart(8, '0')}`,
      displayName,
      amount: flow.amount.toNumber(),
      currency: flow.currency,
      paymentTime: clock.dateTime(at),
      createdAt: clock.dateTime(at),
      comment: flow.remark && !flow.business ? `${displayName}&${flow.remark}` : flow.remark,
    };
    this.rows.push({ partyId, flow, at, row });
  }

  /** Newest first. */
  find({ partyId, dateFrom, dateTo, capitalFlowTypes, currencies, businessTypes }: FlowFilter): CapitalFlowRecord[] {
    // An absent or empty list means no restriction.
    const allows = (list: string[] | undefined, value: string) => !list?.length || list.includes(value);
    // `businessTypes` restricts only flows that have a business; the others pass. The sort goes by
    // `at` rather than by position, since a past movement may be added late.
    return this.rows
      .filter(({ partyId: owner, flow, row }) => {
        // Days are compared as text, and both ends count: a flow on the day of `dateTo` is
        // included.
        const day = row.paymentTime.slice(0, 10);
        return (
          owner === partyId &&
          (!dateFrom || day >= dateFrom) &&
          (!dateTo || day <= dateTo) &&
          allows(capitalFlowTypes, flow.type) &&
          allows(currencies, flow.currency) &&
          (!flow.business || allows(businessTypes, flow.business))
        );
      })
      .toSorted((one, other) => other.at - one.at)
      .map(({ row }) => row);
  }
}

export const flowsOf = areaState((context) => new Flows(context));
