import type { ResultRecord } from './api/records';

export type Verdict = 'done' | 'refused';

type Answer = Pick<ResultRecord, 'errorCode' | 'msg'> | null | undefined;

/** What the `errorCode` of an answer with a 2xx status says. Undefined without one: the call decides what that means. */
export function verdictOf(answer: Answer): Verdict | undefined {
  const errorCode = answer?.errorCode ?? '';
  if (errorCode === '') return undefined;
  return Number(errorCode) === 0 ? 'done' : 'refused';
}

/** For logins and registrations, where without an `errorCode` a `msg` is a refusal. */
export const isTurnedAway = (answer: Answer): boolean =>
  (verdictOf(answer) ?? (answer?.msg ? 'refused' : 'done')) === 'refused';
