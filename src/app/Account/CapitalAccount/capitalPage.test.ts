import { capitalPageOf } from './capitalPage';

it.each([
  // status, request for the status, has a password, password was checked
  [undefined, 'pending', false, false, 'loading'],
  [undefined, 'given', false, true, 'opening'],
  [undefined, 'failed', false, true, 'failed'], // may have an account, so isn't told to open one
  ['NOT_OPENED', 'pending', false, false, 'opening'],
  ['REJECTED', 'pending', false, false, 'loading'],
  ['REJECTED', 'failed', false, false, 'opening'],
  ['CHECKING', 'given', false, true, 'opening'],
  ['PASSED', 'given', false, false, 'loading'], // may have a password, so isn't told to set one
  ['PASSED', 'pending', false, true, 'password'],
  ['PASSED', 'pending', true, false, 'home'],
] as const)('status %s (%s), password %p, checked %p: %s', (status, answer, hasPassword, isPasswordChecked, page) => {
  expect(capitalPageOf({ status, answer, hasPassword, isPasswordChecked })).toBe(page);
});
