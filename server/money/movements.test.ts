/** @jest-environment node */
import { type Context, createContext } from '../context';
import { messageFeeds } from '../messages';
import { tradeAccountsOf } from '../trading/tradeAccounts';
import { capitalFundsOf } from './capitalFunds';
import { depositsOf } from './deposits';
import { flowsOf } from './flows';
import { refusalReasons } from './movement';
import { ratesOf } from './rates';
import { transfersOf } from './transfers';

let context: Context;
beforeEach(() => {
  // The fake time is installed before the context is created, so nothing made with the context can
  // pick up the real date or timers.
  jest.useFakeTimers({ now: Date.parse('2026-03-18T10:00:00+08:00') });
  // Manual approval leaves a request waiting until decide() settles it, which lets a test look at
  // the balances in between.
  context = createContext(1, { approval: 'manual' });
});
afterEach(() => {
  // Stopped while the fake timers are still installed, since a timer made under them can't be
  // cleared through the real functions.
  context.clock.stop();
  jest.useRealTimers();
});

const party = (id: string) => context.directory.parties.find(({ partyId }) => partyId === id) ?? fail(id);
const owner = () => context.directory.userOf(party('P1'));
/**
 * The pair is what is left to spend and what is held. A held amount has already left the first
 * number, so the two add up to the whole balance.
 */
const funds = (currency: 'CNY' | 'HKD' | 'USD') => {
  const { balance, frozenFund } = capitalFundsOf(context).purse(party('P1'), currency).record();
  return [balance, frozenFund];
};
/**
 * Settles the first waiting request, so a test keeps one request open at a time. The reason is
 * passed with approvals too, but shows up only after a refusal.
 */
const decide = (decision: 'approve' | 'reject') => {
  const [waiting] = context.approvals.list();
  expect(context.approvals.decide(waiting?.id ?? '', decision, '资料不全')).toBe(true);
  return waiting?.id ?? '';
};

const newestMessage = () => messageFeeds(context).of(owner(), 'APP_SYSTEM')[0]?.message;

/**
 * The amount is a text, so that decimals such as 0.129 reach the service unrounded.
 */
const withdrawal = (paymentAmount: string) =>
  depositsOf(context).request(party('P1'), {
    paymentDirection: 'OUT',
    paymentAmount,
    bankAccountId: 'BA2',
    capitalAccountId: 'CAP1-HKD',
    partyId: 'P1',
  } as never);

it('freezes the amount of a withdrawal, and then pays or releases it exactly', () => {
  // The account starts with 200,000.129 HKD. Holding just the fraction leaves a round 200,000, and
  // the refusal has to bring back all three decimals.
  withdrawal('0.129');
  expect(funds('HKD')).toEqual([200_000, 0.129]);
  const id = decide('reject');
  expect(funds('HKD')).toEqual([200_000.129, 0]);
  expect(depositsOf(context).of(party('P1'))[0]).toMatchObject({ businessId: id, checked: '废弃' });
  expect(refusalReasons(context).get(id)).toBe('资料不全');
  expect(newestMessage()).toBe('您的出金申请未通过审核：资料不全');

  withdrawal('100.1');
  decide('approve');
  // 200,000.129 less 100.1 is 199,900.029. Binary floating point could leave a tail here, which
  // toEqual would notice.
  expect(funds('HKD')).toEqual([199_900.029, 0]);
  expect(newestMessage()).toBe('您的出金申请已处理完成，预计 1 至 3 个工作日到账。');
  expect(flowsOf(context).find({ partyId: 'P1' })[0]).toMatchObject({ displayName: '资金提取', amount: -100.1 });
  // One thousandth more than the balance of 199,900.029 is already refused, at the request and not
  // at the decision.
  expect(() => withdrawal('199900.03')).toThrow('余额不足');
  // The refused request has left no record, so the newest one is still the withdrawal of 100.1.
  expect(depositsOf(context).of(party('P1'))[0]?.paymentAmount).toBe(100.1);
});

it('exchanges at its own rate, whatever rate the request has', () => {
  const exchange = () =>
    transfersOf(context).exchange(party('P1'), {
      fxRate: 99,
      comment: 99,
      transferOutAmount: 1000,
      transferOutCapitalAccountId: 'CAP1-HKD',
      transferInCapitalAccountId: 'CAP1-CNY',
    } as never);
  exchange();
  decide('approve');
  // 1000 HKD at 0.91 give 910 CNY. At the requested rate of 99 it would be 99,000.
  expect([funds('HKD'), funds('CNY')]).toEqual([
    [199_000.129, 0],
    [1_000_910, 0],
  ]);
  // Withdraws only the direction from HKD to CNY; the summary then leaves CNY out of its map as
  // well.
  ratesOf(context).publish('HKD', 'CNY', false);
  expect(exchange).toThrow('参考汇率暂未公布');
  expect(capitalFundsOf(context).summary(party('P1')).balanceExchangeMap).not.toHaveProperty('CNY');
});

it('transfers money to the margin and back, and never more than is available', () => {
  const swapFunds = () => tradeAccountsOf(context).of(party('T1')).swap.funds();
  const margin = () => Number(swapFunds().marginAmount?.CNY);
  const financing = () => Number(swapFunds().financingAmount?.CNY);
  const transfer = (from: string, to: string, amount: number, syncFinancingQuota = false) =>
    transfersOf(context).transfer({
      from: party(from),
      to: party(to),
      body: {
        amount,
        currency: 'CNY',
        businessType: 'SWAP',
        transferOutPartyId: from,
        transferInPartyId: to,
        transferInCapitalNature: 'MARGIN_ACCOUNT',
        transferOutCapitalNature: 'MARGIN_ACCOUNT',
        syncFinancingQuota,
      },
    });

  // The trade account has seeded amounts, so the checks below compare with these starting values.
  const before = margin();
  const lent = financing();
  transfer('P1', 'T1', 5000.5);
  // The capital account is charged at the request, while the margin grows only with the approval.
  expect([funds('CNY'), margin()]).toEqual([[994_999.5, 5000.5], before]);
  decide('approve');
  expect([funds('CNY'), margin(), financing()]).toEqual([[994_999.5, 0], before + 5000.5, lent]);

  transfer('T1', 'P1', 1000);
  // In this direction the margin is the paying side: 5000.5 less the held 1000 leaves 4000.5 above
  // the start, until the refusal returns it.
  expect(margin()).toBe(before + 4000.5);
  decide('reject');
  expect(margin()).toBe(before + 5000.5);
  expect(() => transfer('T1', 'P1', Number(swapFunds().marginWithdraw?.CNY) + 0.01)).toThrow('余额不足');

  transfer('P1', 'T1', 1000, true);
  decide('approve');
  expect([margin(), financing()]).toEqual([before + 6000.5, lent + 3000]); // the contract's leverage is 4

  // Newest first, the financed 1000 is row 0 and the 5000.5 is row 1. The refused withdrawal from
  // T1 is filtered out, because it has another incoming tag and another sender.
  const rows = transfersOf(context).find(owner(), { page: 0, pageSize: 10, capitalTagsIn: ['05'], partyIds1: ['P1'] });
  expect(rows[1]).toMatchObject({ approvalStatus: 'REVIEWED', transferOutAmount: 5000.5, partyId2: 'T1' });
  const stranger = context.directory.userOf(party('P2'));
  expect(transfersOf(context).find(stranger, { page: 0, pageSize: 10 })).toEqual([]);
});
