import type { BigNumber } from 'bignumber.js';
import type { Id } from '@/utils/id';
import { areaState, type Context } from '../context';
import { APPROVED, messageFeeds } from '../messages';
import { refuse } from '../refusal';
import { type FlowType, flowsOf } from './flows';
import type { Purse } from './purse';

const NAMES = { deposit: '入金', withdrawal: '出金', exchange: '换汇' };

interface Movement {
  kind: keyof typeof NAMES | 'transfer';
  id: string;
  /** Absent when the money comes from a bank. */
  from?: Purse;
  /** Absent when the money goes to a bank. */
  to?: Purse;
  sent: BigNumber;
  /** In the currency of the receiver. */
  received: BigNumber;
  flow: FlowType;
  remark?: string;
  decided(decision: 'approved' | 'rejected'): void;
}

/** Why the back office refused a record, by the record's id. */
export const refusalReasons = areaState(() => new Map<Id, string>());

/** Holds the amount, and then transfers or releases it when the back office decides. */
export function requestMovement(context: Context, movement: Movement) {
  const { kind, id, from, to, sent, received, flow, remark, decided } = movement;
  if (from && sent.gt(from.available())) refuse(400, '余额不足');
  from?.hold(sent);
  context.approvals.submit({
    kind,
    id,
    approve: () => {
      // Updates the record before the balances, because the app may load the record as soon as it hears of the new
      // balance.
      decided('approved');
      noteFlows(context, { from, to, sent, received, flow, remark });
      from?.pay(sent);
      to?.receive(received);
      tellCustomer(context, movement);
    },
    reject: (reason) => {
      refusalReasons(context).set(id, reason);
      decided('rejected');
      from?.release(sent);
      tellCustomer(context, movement, reason);
    },
  });
}

/** Sends no message about a transfer between the customer's own accounts. */
function tellCustomer(context: Context, { kind, from, to }: Movement, refusal?: string) {
  const party = (from ?? to)?.party;
  if (!party || kind === 'transfer') return;
  const text = refusal === undefined ? APPROVED[kind] : `您的${NAMES[kind]}申请未通过审核：${refusal}`;
  messageFeeds(context).add(context.directory.userOf(party), text);
}

interface Moved {
  from?: Pick<Purse, 'party' | 'currency' | 'business'>;
  to?: Pick<Purse, 'party' | 'currency' | 'business'>;
  sent: BigNumber;
  received: BigNumber;
  flow: FlowType;
  remark?: string;
  at?: number;
}

/** Adds the movement to the logs of both sides. */
export function noteFlows(context: Context, { from, to, sent, received, flow: type, remark, at }: Moved) {
  const log = flowsOf(context);
  const note = ({ party, currency, business }: NonNullable<Moved['from']>, amount: BigNumber) =>
    log.add(party, { type, amount, currency, business, remark, at });
  if (from) note(from, sent.negated());
  if (to) note(to, received);
}
