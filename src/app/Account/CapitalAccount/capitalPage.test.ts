import { capitalPageOf } from './capitalPage';

it.each([
  // status, answer, has a password, was asked for it
  [undefined, 'pending', false, false, 'loading'],
  [undefined, 'given', false, true, 'opening'],
  [undefined, 'failed', false, true, 'failed'], // nobody who may have an account is told to open one
  ['NOT_OPENED', 'pending', false, false, 'opening'],
  ['REJECTED', 'pending', false, false, 'loading'],
  ['REJECTED', 'failed', false, false, 'opening'],
  ['CHECKING', 'given', false, true, 'opening'],
  ['PASSED', 'given', false, false, 'loading'], // nor to set a password that may exist
  ['PASSED', 'pending', false, true, 'password'],
  ['PASSED', 'pending', true, false, 'home'],
] as const)('status %s (%s), password %p, asked %p: %s', (status, answer, hasPassword, isPasswordChecked, page) => {
  expect(capitalPageOf({ status, answer, hasPassword, isPasswordChecked })).toBe(page);
});
