import type { LoadStatus } from '@/stores/realtime/reloads';
import { capitalPageOf } from './capitalPage';

it.each([
  // status, request for the status, has a password, request for that
  [undefined, 'loading', false, 'loading', 'loading'],
  [undefined, 'loaded', false, 'loaded', 'opening'],
  [undefined, 'failed', false, 'loaded', 'failed'], // may have an account, so isn't told to open one
  ['NOT_OPENED', 'loading', false, 'loading', 'opening'],
  ['REJECTED', 'loading', false, 'loading', 'loading'],
  ['REJECTED', 'failed', false, 'loading', 'opening'],
  ['CHECKING', 'loaded', false, 'loaded', 'opening'],
  ['PASSED', 'loaded', false, 'loading', 'loading'], // may have a password, so isn't told to set one
  ['PASSED', 'loaded', false, 'failed', 'failed'],
  ['PASSED', 'loading', false, 'loaded', 'password'],
  ['PASSED', 'loading', true, 'loading', 'home'],
] as const)('status %s (%s), password %p (%s): %s', (status, statusState, hasPassword, passwordState, page) => {
  const load = (state: LoadStatus['state']) => ({ state, isKnown: state === 'loaded', freshness: state });
  const loads = { statusLoad: load(statusState), passwordLoad: load(passwordState) };
  expect(capitalPageOf({ status, hasPassword, ...loads })).toBe(page);
});
