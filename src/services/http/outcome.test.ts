import { type Outcome, outcomeOf } from './outcome';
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
  expect(outcomeOf({ error: true, success: false, data: null, ...result })).toBe(outcome);
});
