import type { ResultRecord } from './api/records';

export type Verdict = 'done' | 'refused';

type Answer = Pick<ResultRecord, 'errorCode' | 'msg'> | null | undefined;

/** Some services repeat the status of a success in `errorCode`. */
const SUCCESS_CODES = [0, 200];

/** What the `errorCode` of an answer with a 2xx status says. Undefined without one: the call decides what that means. */
export function verdictOf(answer: Answer): Verdict | undefined {
  const errorCode = answer?.errorCode ?? '';
  if (errorCode === '') return undefined;
  return SUCCESS_CODES.includes(Number(errorCode)) ? 'done' : 'refused';
}

/** For logins and registrations, where without an `errorCode` a `msg` is a refusal. */
export const isTurnedAway = (answer: Answer): boolean =>
  (verdictOf(answer) ?? (answer?.msg ? 'refused' : 'done')) === 'refused';
