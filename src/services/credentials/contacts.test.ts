/*
 * Tables of inputs and expected results for the pure functions that split and validate phone
 * numbers, validate e-mail addresses and read the answer to a code request. None of them needs a
 * mock or a session.
 */
import { readCodeAnswer } from './codeAnswer';
import { getEmailValidationError, validateEmail } from './email';
import { parsePhoneNumber, validatePhoneNumber } from './phoneNumber';

// Without a dialling code, the digits decide: eleven starting with 1 are +86, eight not starting
// with 0 are +852. Blanks are trimmed only in that case.
it.each([
  ['+85291234567', '+852', '91234567'],
  ['+8613800138000', '+86', '13800138000'],
  [' 13800138000 ', '+86', '13800138000'],
  ['91234567', '+852', '91234567'],
  ['01234567', undefined, undefined],
  ['+4915112345678', undefined, undefined],
  ['', undefined, undefined],
])('splits "%s" into %s and %s', (text, countryCode, phoneNumber) => {
  // Null becomes an empty object, so that rows without a match compare with the same matcher.
  expect(parsePhoneNumber(text) ?? {}).toEqual(countryCode ? { countryCode, phoneNumber } : {});
});

it.each([
  ['+86', '13800138000', true],
  ['+86', '11800138000', false],
  ['+86', '138001380001', false],
  ['+86', '', false],
  ['+852', '91234567', true],
  ['+86', '91234567', false],
  ['+49', '', true], // without rules every number is valid
])('%s %s is valid: %s', (countryCode, phoneNumber, answer) => {
  expect(validatePhoneNumber({ countryCode, phoneNumber })).toBe(answer);
});

/**
 * The longest label that a domain may have; one more letter makes it invalid. Four of them with
 * dots and ".com" give 259 characters, so that address exceeds the limit of 254 as a whole.
 */
const label = 'a'.repeat(63);

it.each([
  ['.first+tag@mail.example.com', true],
  [`a@${label}.com`, true],
  [`a@${label}a.com`, false],
  [`a@${[label, label, label, label].join('.')}.com`, false],
  ['a@example', false],
  ['a@example.c', false],
  ['a@-example.com', false],
  ['a@example..com', false],
  ['a@b@example.com', false],
  ['张@example.com', false],
])('%s is an address: %s', (email, answer) => {
  expect(validateEmail(email)).toBe(answer);
});

// The 255 letters also lack an "@", yet the length is reported, because it is checked before the
// format.
it('says first of all that the address is missing', () => {
  expect([getEmailValidationError(''), getEmailValidationError('a'.repeat(255)), getEmailValidationError('a')]).toEqual(
    ['邮箱地址不能为空', '邮箱地址过长', '邮箱格式不正确'],
  );
});

const FAILED = '获取验证码失败';

// A refusal wins over an id in the same answer. An empty id at the top is not replaced by the
// inner one, since `??` passes over only null and undefined, and an id under the other channel's
// name doesn't count.
it.each<[Parameters<typeof readCodeAnswer>[0], string]>([
  [{ errorCode: 0, smsCaptchaId: 'A' }, 'id A'],
  [{ data: { smsCaptchaId: 'A' } }, 'id A'],
  [{ errorCode: '0', msg: 'success', smsCaptchaId: 'A' }, 'id A'],
  [{ errorCode: '1002', msg: '请求过于频繁' }, '请求过于频繁'],
  [{ errorCode: 1002, msg: '请求过于频繁', smsCaptchaId: 'A' }, '请求过于频繁'],
  [{ data: { success: false, msg: '已停用' }, smsCaptchaId: 'A' }, '已停用'],
  [{ status: 500, message: '系统繁忙' }, '系统繁忙'],
  [{ status: 429, msg: '请求过于频繁' }, '请求过于频繁'],
  [{ smsCaptchaId: '', data: { smsCaptchaId: 'A' } }, FAILED],
  [{ emailCaptchaId: 'A' }, FAILED],
  [{ msg: '今日次数已用完' }, '今日次数已用完'],
  [null, FAILED],
])('reads %j as "%s"', (answer, expected) => {
  const result = readCodeAnswer(answer, 'smsCaptchaId');
  // Puts both kinds of result into one string; the prefix "id" keeps an id from passing as a
  // refusal.
  expect('id' in result ? `id ${result.id}` : result.refusal).toBe(expected);
});
