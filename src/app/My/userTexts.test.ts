/*
 * Checks accountOf and formatAccount as one chain, from the user's data and the login switches to
 * the text shown.
 */
import { accountOf, formatAccount } from './userTexts';

/**
 * Has both phone fields, so the expected '+86 13800138000' also proves that fullMobilePhone wins
 * over phoneNumber.
 */
const user = { phoneNumber: '13800138000', fullMobilePhone: '+8613800138000', email: 'u@example.com' };

it.each([
  ['phone before e-mail', user, {}, '+86 13800138000'],
  ['e-mail when phones are off', user, { ENABLE_PHONE_LOGIN: false }, 'u@example.com'],
  ['no e-mail when those are off', { email: 'u@example.com' }, { ENABLE_EMAIL_LOGIN: false }, '--'],
  ['phone without dialling code', { phoneNumber: '13800138000' }, {}, '13800138000'],
  ['Hong Kong', { fullMobilePhone: '+85261234567' }, {}, '+852 61234567'],
  ['dialling code alone', { fullMobilePhone: '+86' }, {}, '+86'],
  ['address like a number', { email: '+8613@example.com' }, {}, '+8613@example.com'],
])('shows the login name: %s', (_, userInfo, switches, shown) => {
  expect(formatAccount(accountOf(userInfo, switches))).toBe(shown);
});
