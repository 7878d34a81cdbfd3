/*
 * Checks each password against the three rules separately, since a form shows them one by one.
 */
import { validatePassword } from './newPassword';

it.each([
  // length, characters, content
  ['Abcdefg1', true, true, true],
  ['abcdefg1', true, true, false],
  ['Abcd fg1', true, false, false],
  [' Abcdefg1', true, false, true],
  ['Ab1', false, true, true],
  [`Ab1${'x'.repeat(18)}`, false, true, true],
  ['Abcdefg1密', true, false, false],
  ['!"#$%&\'()*+,-./Ab1', true, true, true],
  [':;<=>?@[\\]^_`{|}~Ab1', true, true, true],
  ['', false, false, false],
])('password "%s": length %s, characters %s, content %s', (password, ...met) => {
  // Relies on `validatePassword` creating its properties in the order of the table's columns.
  expect(Object.values(validatePassword(password)).map(({ status }) => status)).toEqual(met);
});
