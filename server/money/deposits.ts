/*
 * Takes requests to move money between a bank card and a capital account, and lists them with
 * their state. `request` checks account, card and amount, builds a row and leaves the money to
 * `requestMovement`, which calls back once the back office decides. The list holds the same row
 * object, so the callback's change of `checked` shows there. The constructor adds past rows for
 * party `P1`, which leave the purses' balances alone.
 */
import { BigNumber } from 'bignumber.js';
import type { Currency } from '@/config/currencies';
import type { DepositRow, OutCapitalBody } from '@/services/http/api/capital';
import { areaState, type Context } from '../context';
import type { Party } from '../directory';
import { refuse } from '../refusal';
import { DAY } from '../simulation/days';
import { bankCardsOf } from './bankCards';
import { capitalFundsOf } from './capitalFunds';
import { positive } from './decimal';
import { noteFlows, refusalReasons, requestMovement } from './movement';

type Status = DepositRow['checked'];

/** Customers' deposits from their bank, and withdrawals to it. */
class Deposits {
  private readonly rows: { partyId: string; row: DepositRow }[] = [];

  constructor(private readonly context: Context) {
    const owner = context.directory.parties.find(({ partyId }) => partyId === 'P1');
    if (owner) this.seed(owner);
  }

  /** Newest first. */
  of = ({ partyId }: Party) => this.rows.filter((one) => one.partyId === partyId).map(({ row }) => row);

  request(party: Party, body: OutCapitalBody) {
    const purse = capitalFundsOf(this.context)
      .of(party)
      .find(({ accountId }) => accountId === body.capitalAccountId);
    if (!purse) refuse(400, '资金账户不存在');
    const card = bankCardsOf(this.context)
      .of(party)
      .find(({ bankAccountId }) => bankAccountId === body.bankAccountId);
    if (!card?.enabled || !card.availableCurrency?.includes(purse.currency)) refuse(400, '该银行卡不可用');

    const amount = positive(body.paymentAmount);
    const paidIn = body.paymentDirection === 'IN';
    const row = this.numbered({
      paymentDirection: paidIn ? 'IN' : 'OUT',
      capitalAccountCurrency: purse.currency,
      paymentAmount: amount.toNumber(),
      bankName: card.bankName,
      paymentTime: (body.paymentDirection === 'IN' && body.paymentTime) || this.context.clock.dateTime(),
      checked: '待复核 - 复核资金流水',
    });
    // A withdrawal holds the amount at once, while a deposit changes no balance until it is
    // approved. This must run before the row is added: when the balance is too low it refuses the
    // request, and no row may remain.
    requestMovement(this.context, {
      kind: paidIn ? 'deposit' : 'withdrawal',
      id: row.businessId,
      from: paidIn ? undefined : purse,
      to: paidIn ? purse : undefined,
      sent: amount,
      received: amount,
      flow: paidIn ? 'CAPITAL_DEPOSIT' : 'CAPITAL_WITHDRAWAL',
      remark: card.bankName,
      decided: (decision) => {
        row.checked = decision === 'approved' ? '审核通过' : '废弃';
      },
    });
    this.rows.unshift({ partyId: party.partyId, row });
  }

  private numbered(row: Omit<DepositRow, 'id' | 'businessId'>): DepositRow & { businessId: string } {
    // Counts the rows of all parties. After the six seeded ones the next is `DR000007` with
    // `DEP000007`. A row must be added before another is numbered, or both get the same ids.
    const number = String(this.rows.length + 1).padStart(6, '0');
    return { ...row, id: `DR${number}`, businessId: `DEP${number}` };
  }

  private seed(party: Party) {
    const { clock } = this.context;
    // Oldest first, because each row is put at the front: the last one here ends up newest and
    // gets the highest number.
    const past: [daysAgo: number, amount: number, currency: Currency, direction: 'IN' | 'OUT', checked: Status][] = [
      [40, 800_000, 'CNY', 'IN', '审核通过'],
      [31, 60_000, 'USD', 'IN', '审核通过'],
      [22, 250_000, 'HKD', 'IN', '审核通过'],
      [15, 10_000, 'USD', 'OUT', '审核通过'],
      [9, 30_000, 'CNY', 'IN', '废弃'],
      [3, 50_000, 'CNY', 'OUT', '无需审批'],
    ];
    for (const [daysAgo, paymentAmount, capitalAccountCurrency, paymentDirection, checked] of past) {
      const at = clock.now() - daysAgo * DAY;
      const row = this.numbered({
        paymentDirection,
        capitalAccountCurrency,
        paymentAmount,
        bankName: '江澜银行',
        paymentTime: clock.dateTime(at),
        checked,
      });
      this.rows.unshift({ partyId: party.partyId, row });
      // A rejected request moved no money, so it gets no entry in the flow log, but a reason under
      // its `businessId`, the key that `requestMovement` uses too.
      if (checked === '废弃') {
        refusalReasons(this.context).set(row.businessId, '汇款凭证不清晰，请重新提交');
        continue;
      }
      const amount = new BigNumber(paymentAmount);
      const end = { party, currency: capitalAccountCurrency };
      const flow = paymentDirection === 'IN' ? 'CAPITAL_DEPOSIT' : 'CAPITAL_WITHDRAWAL';
      // Only one side is a purse, so each row makes one entry: 10,000 USD paid out is logged as
      // -10,000.
      const ends = paymentDirection === 'IN' ? { to: end } : { from: end };
      noteFlows(this.context, { ...ends, sent: amount, received: amount, flow, remark: row.bankName, at });
    }
  }
}

export const depositsOf = areaState((context) => new Deposits(context));
