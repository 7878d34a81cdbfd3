/*
 * Checks how a result is judged as done, refused, unknown or not sent. The first table passes
 * results to `outcomeOf`; the second puts bodies into a successful result for `outcomeOfOrder`, so
 * there the body alone decides.
 */
import type { OrderAnswer } from './api/orders';
import { type Outcome, outcomeOf, outcomeOfOrder } from './outcome';
import type { ApiResult } from './types';

it.each<[Outcome, Partial<ApiResult>]>([
  ['done', { success: true, error: false }], // also when its body broke off
  ['refused', { status: 400, message: '余额不足' }],
  ['refused', { status: 500, message: '余额不足' }],
  ['refused', { status: 403, message: '' }],
  ['unknown', { status: 404, message: '' }],
  ['unknown', { status: 409, message: '' }],
  ['unknown', { status: 502, message: '' }],
  ['unknown', { status: 504, message: 'The upstream server is timing out' }],
  ['unknown', { mayBeDone: true }],
  ['notSent', { noToastShown: true }], // the login could not be renewed
  ['notSent', { status: 401, message: '', lostLogin: true }],
])('%s: %j', (outcome, result) => {
  // A row's fields override a plain failure that has no status. So `noToastShown` alone means
  // 'notSent', while `mayBeDone`, which is checked before the status, gives 'unknown'.
  expect(outcomeOf({ error: true, success: false, data: null, ...result })).toBe(outcome);
});

// An error text such as '资金不足' is a refusal; `error: true` carries no reason, so the order may
// have been placed.
it.each([
  [{ error: '资金不足', errorCode: 500 }, 'refused'],
  [{ errorCode: 500, msg: '系统异常' }, 'unknown'],
  [{ error: true }, 'unknown'],
  [{ error: false, errorCode: '0' }, 'done'],
  [{ errorCode: 200, msg: 'success' }, 'done'],
  [{ error: '', errorCode: null, orderId: 7 }, 'done'],
  [{ error: null }, 'done'],
  [null, 'done'],
  [true, 'done'],
  ['20261228001', 'done'],
])('an order answered with %j: %s', (data, outcome) => {
  expect(outcomeOfOrder({ error: false, success: true, data: data as OrderAnswer })).toBe(outcome);
});
