/*
 * Checks that ids compare by their text, and that a record takes over the known form.
 */
import { isSameId, withIdsOf } from './id';

// Missing ids become '', so the text 'undefined' doesn't match undefined.
it.each([
  [7, '7', true],
  ['7', '07', false],
  [0, '0', true],
  ['', '', false],
  [undefined, undefined, false],
  [null, undefined, false],
  ['undefined', undefined, false],
])('%p and %p are the same id: %s', (one, other, isSame) => {
  expect([isSameId(one, other), isSameId(other, one)]).toEqual([isSame, isSame]);
});

// 'C8' differs from 'C7' and stays.
it('takes over the form of the same ids only', () => {
  const row = { orderId: 7, clOrderId: 'C8', quantity: 5 };
  expect(withIdsOf({ orderId: '7', clOrderId: 'C7' }, row, ['orderId', 'clOrderId'])).toEqual({ ...row, orderId: '7' });
});
