/*
 * Handles customers' applications to change the contract of a trade account: longer term,
 * termination, credit limits and the limit for one instrument. An application is checked, stored
 * as a record and submitted for approval; the account changes only when the approval callback
 * runs. The stored record and the callbacks share one object, so a decision shows in the history
 * at once. Some past applications are seeded first, and the numbering continues from them.
 */
import { BigNumber } from 'bignumber.js';
import type { Currency } from '@/config/currencies';
import type { OperationRecord, PreCheckAnswer } from '@/services/http/api/operations';
import { areaState, type Context } from '../context';
import { ratesOf } from '../money/rates';
import { refuse } from '../refusal';
import { DAY } from '../simulation/days';
import { listingOf } from '../simulation/instruments';
import { type TradeAccount, tradeAccountsOf } from './tradeAccounts';

/** What a customer can ask for about the contract of a trade account. */
export type Operation =
  | { operationType: 'RENEW'; renewPeriod: string }
  | { operationType: 'TERMINATE' }
  | { operationType: 'CREDIT_LIMIT_ADJUST'; currency: Currency; applyAmount: BigNumber }
  | { operationType: 'OPTION_CREDIT_LIMIT_ADJUST'; applyAmount: BigNumber }
  | { operationType: 'SINGLE_INSTRUMENT_LIMIT'; limit: BigNumber; instrumentId: string; currency?: Currency };
export type OperationType = Operation['operationType'];

/**
 * Months by period name. The table also decides which periods are valid: a name that is missing
 * here is refused before an application is stored.
 */
const PERIODS: Record<string, number> = {
  ONE_MONTH: 1,
  THREE_MONTHS: 3,
  SIX_MONTHS: 6,
  TWELVE_MONTHS: 12,
  TWO_YEARS: 24,
};
/**
 * Compared as a bare number in whatever currency the application uses. Exactly 5,000,000 gives no
 * warning, and neither does a reduction, whose amount is negative.
 */
const LARGE_AMOUNT = 5_000_000;

interface Entry {
  partyId: string;
  type: OperationType;
  record: OperationRecord;
}

class ContractOperations {
  private readonly entries: Entry[] = [];

  /**
   * Field initialisers run before this body, so the list and the numbering that seeding needs
   * already exist.
   */
  constructor(private readonly context: Context) {
    this.seed();
  }

  /** Newest first. */
  find = (partyIds: string[], types: OperationType[]) =>
    this.entries
      .filter(({ partyId, type }) => partyIds.includes(partyId) && types.includes(type))
      .map(({ record }) => record);

  /**
   * Changes nothing, so it can serve as a preview; `request` runs it again, as the account may
   * have changed since. Errors hide warnings.
   */
  check(account: TradeAccount, operation: Operation): PreCheckAnswer {
    const errors = this.errorIn(account, operation);
    if (errors) return { preCheckStatus: 'FAILURE', errors };
    const warnings = warningFor(account, operation);
    return warnings ? { preCheckStatus: 'DOUBLE_CONFIRM', warnings } : { preCheckStatus: 'SUCCESS' };
  }

  request(account: TradeAccount, operation: Operation, { ignoreWarning }: { ignoreWarning: boolean }) {
    const { errors, warnings } = this.check(account, operation);
    // Confirming a warning lets the application through, but an error refuses it regardless of
    // `ignoreWarning`.
    if (errors || (warnings && !ignoreWarning)) refuse(400, errors ?? warnings ?? '');
    const id = this.nextId();
    const record: OperationRecord = {
      id,
      approvalStatus: 'TO_BE_REVIEWED',
      applyDateTime: this.context.clock.dateTime(),
      ...this.details(account, operation),
    };
    // The number was taken before this insertion, because it is derived from the length of the
    // list.
    this.entries.unshift({ partyId: account.party.partyId, type: operation.operationType, record });
    this.context.approvals.submit({
      kind: operation.operationType,
      id,
      // Runs later, on approval. It keeps the account and operation of the application and updates
      // the record that is already in the list.
      approve: () => {
        record.approvalStatus = 'REVIEWED';
        this.carryOut(account, operation);
      },
      reject: (reason) => {
        record.approvalStatus = 'ROLLBACK';
        record.rejectReason = reason;
      },
    });
  }

  private errorIn(account: TradeAccount, operation: Operation) {
    if (account.status !== 'NORMAL') return '合约已结束或正在结算，无法申请';
    if (operation.operationType === 'RENEW' && !PERIODS[operation.renewPeriod]) return '请选择续约期限';
    if (operation.operationType !== 'CREDIT_LIMIT_ADJUST') return undefined;
    // A reduction has a negative amount. With financing of 100, applying for -100 leaves 0 and
    // passes, while -150 leaves -50 and is refused.
    return this.financing(account, operation).after.lt(0) ? '减少金额不能超过当前融资金额' : undefined;
  }

  /**
   * Gives the financing before and after the change, in the currency of the contract. The applied
   * amount is a signed difference in its own currency and is converted first; missing financing
   * counts as 0.
   */
  private financing(
    { swap, terms }: TradeAccount,
    { applyAmount, currency }: Extract<Operation, { operationType: 'CREDIT_LIMIT_ADJUST' }>,
  ) {
    const before = new BigNumber(swap.funds().financingAmount?.[terms.currency] ?? 0);
    return { before, after: before.plus(ratesOf(this.context).convert(applyAmount, currency, terms.currency)) };
  }

  /**
   * Builds the part of the record that depends on the kind. Amounts are stored without their sign,
   * so the direction of a financing change shows only in the amounts before and after.
   */
  private details(account: TradeAccount, operation: Operation): Partial<OperationRecord> {
    switch (operation.operationType) {
      case 'CREDIT_LIMIT_ADJUST': {
        const { before, after } = this.financing(account, operation);
        return {
          businessType: 'SWAP',
          currency: operation.currency,
          amountBeforeAdjustment: before.toNumber(),
          amountAfterAdjustment: after.toNumber(),
          applyAmount: operation.applyAmount.abs().toNumber(),
        };
      }
      // Unlike the financing case, the amount here is the new limit itself and not a difference,
      // so it is also the amount after adjustment.
      case 'OPTION_CREDIT_LIMIT_ADJUST':
        return {
          businessType: 'OPTION',
          currency: 'CNY',
          amountBeforeAdjustment: account.options.credit.toNumber(),
          amountAfterAdjustment: operation.applyAmount.toNumber(),
          applyAmount: operation.applyAmount.abs().toNumber(),
        };
      case 'SINGLE_INSTRUMENT_LIMIT': {
        const { instrumentId, instrumentName, currency } = listingOf(operation.instrumentId).record;
        return {
          instrumentId,
          instrumentName,
          limit: operation.limit.toNumber(),
          currency: operation.currency ?? currency,
        };
      }
      default:
        return {};
    }
  }

  /**
   * Financing is worked out again here from the funds and rate at approval, so the result can
   * differ from the amounts in the record. Termination sets a status that blocks further
   * applications and new orders. A limit for one instrument changes nothing in the account, but
   * the customer is still notified.
   */
  private carryOut(account: TradeAccount, operation: Operation) {
    if (operation.operationType === 'RENEW') account.months += PERIODS[operation.renewPeriod] ?? 0;
    if (operation.operationType === 'TERMINATE') account.status = 'SETTLING';
    if (operation.operationType === 'CREDIT_LIMIT_ADJUST') {
      account.swap.setFinancing(this.financing(account, operation).after);
    }
    if (operation.operationType === 'OPTION_CREDIT_LIMIT_ADJUST') account.options.credit = operation.applyAmount;
    tradeAccountsOf(this.context).announceStatus(account);
    this.context.channels.sendToParty(account.party, 'ORDER_FUND_UPDATE');
  }

  /**
   * Entries are never removed, so the length gives unique numbers: after four seeded entries the
   * next is OP000005.
   */
  private nextId = () => `OP${String(this.entries.length + 1).padStart(6, '0')}`;

  private seed() {
    const { clock } = this.context;
    const past: [daysAgo: number, type: OperationType, record: Omit<OperationRecord, 'id' | 'applyDateTime'>][] = [
      [60, 'RENEW', { approvalStatus: 'REVIEWED' }],
      [
        45,
        'CREDIT_LIMIT_ADJUST',
        {
          approvalStatus: 'REVIEWED',
          businessType: 'SWAP',
          currency: 'CNY',
          amountBeforeAdjustment: 1_500_000,
          amountAfterAdjustment: 1_800_000,
          applyAmount: 300_000,
        },
      ],
      [
        30,
        'OPTION_CREDIT_LIMIT_ADJUST',
        {
          approvalStatus: 'REVIEWED',
          businessType: 'OPTION',
          currency: 'CNY',
          amountBeforeAdjustment: 0,
          amountAfterAdjustment: 1_000_000,
          applyAmount: 1_000_000,
        },
      ],
      [
        12,
        'SINGLE_INSTRUMENT_LIMIT',
        {
          approvalStatus: 'ROLLBACK',
          instrumentId: '609008.SH',
          instrumentName: '玄砾矿业',
          limit: 900_000,
          currency: 'CNY',
          rejectReason: '该证券波动较大，暂不提高额度',
        },
      ],
    ];
    // The list above runs from oldest to newest and each entry goes to the front, so the newest
    // ends up first, as `find` promises.
    for (const [daysAgo, type, record] of past) {
      const applyDateTime = clock.dateTime(clock.now() - daysAgo * DAY);
      this.entries.unshift({ partyId: 'T1', type, record: { id: this.nextId(), applyDateTime, ...record } });
    }
  }
}

function warningFor({ swap }: TradeAccount, operation: Operation) {
  if (operation.operationType === 'TERMINATE' && swap.heldListings().length > 0)
    return '账户仍有持仓，终止后将按市价平仓，是否继续？';
  return amountOf(operation)?.gt(LARGE_AMOUNT) ? '申请金额较大，审批时间可能延长，是否继续？' : undefined;
}

/**
 * Kinds without an amount, such as RENEW, give undefined, which skips the comparison with the
 * large amount.
 */
function amountOf(operation: Operation) {
  if ('applyAmount' in operation) return operation.applyAmount;
  return 'limit' in operation ? operation.limit : undefined;
}

export const contractOperationsOf = areaState((context) => new ContractOperations(context));
