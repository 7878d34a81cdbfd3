/*
 * Runs the amount rule and the toast text together, as a refused form would: the element that the
 * rule throws becomes the first field's message, and the later field must stay unread.
 */
import { getFormErrorToastMessage, validateNumber } from './formValidation';

/** What the user reads after a submission with this value. */
const complaint = (value: unknown) =>
  validateNumber(null, value).then(
    () => 'accepted',
    (message) => getFormErrorToastMessage({ errorFields: [{ errors: [message] }, { errors: ['later field'] }] }),
  );

// ".5" is a number of the wrong format, while "5." isn't accepted as a number at all.
it.each([
  ['', 'accepted'],
  [undefined, 'accepted'],
  ['123456789012.34', 'accepted'],
  ['1234567890123', '整数位应小于等于 12 位，小数位应小于等于 2 位'],
  ['1.123', '整数位应小于等于 12 位，小数位应小于等于 2 位'],
  ['-5', '整数位应小于等于 12 位，小数位应小于等于 2 位'],
  ['.5', '整数位应小于等于 12 位，小数位应小于等于 2 位'],
  ['abc', '请输入有效的数字'],
  ['5.', '请输入有效的数字'],
])('the amount %j: %s', async (value, expected) => {
  expect(await complaint(value)).toBe(expected);
});

it.each([[new Error('offline')], [undefined], [{ errorFields: [] }], [{ errorFields: [{ errors: [] }] }]])(
  'finds no form message in %p',
  (error) => expect(getFormErrorToastMessage(error)).toBeUndefined(),
);
