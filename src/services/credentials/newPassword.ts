/** One rule for login passwords, met or not, with its text for the user. */
export interface PasswordRule {
  status: boolean;
  msg: string;
}

/** In the order in which a form lists them. */
export interface PasswordRuleResult {
  validLen: PasswordRule;
  validFormat: PasswordRule;
  validContain: PasswordRule;
}

/** Printable ASCII without the blank. */
const ALLOWED = /^[\x21-\x7e]+$/;

/** What a login password must be, rule by rule. It is acceptable when all three are met. */
export function validatePassword(password: string): PasswordRuleResult {
  const trimmed = password.trim();
  const hasAllKinds = [/[a-z]/, /[A-Z]/, /\d/].every((kind) => kind.test(trimmed));
  return {
    validLen: { status: trimmed.length >= 8 && trimmed.length <= 20, msg: '长度为8-20个字符' },
    validFormat: { status: ALLOWED.test(password), msg: '支持字母、数字、特殊字符(除空格)' },
    validContain: { status: ALLOWED.test(trimmed) && hasAllKinds, msg: '需同时包含大小写字母和数字' },
  };
}

const isAcceptablePassword = (password: string) =>
  Object.values(validatePassword(password)).every(({ status }) => status);

export const isTradePassword = (password: string): boolean => /^\d{6}$/.test(password);

/** A new password as its user types it, twice. */
export interface NewPassword {
  newPassword: string;
  surePassword: string;
}

export const emptyPassword: NewPassword = { newPassword: '', surePassword: '' };

export const PASSWORDS_DIFFER = '确认密码与新密码不一致，请重新输入';

/** While one of the two is empty, there is nothing to compare yet. */
export const isMistyped = ({ newPassword, surePassword }: NewPassword): boolean =>
  newPassword !== '' && surePassword !== '' && newPassword !== surePassword;

/** The message for an empty field or a repeated password that differs; null when both are fine. */
export function findTypingMistake(passwords: NewPassword, differ = PASSWORDS_DIFFER): string | null {
  if (!passwords.newPassword) return '请输入新密码';
  if (!passwords.surePassword) return '请再次输入新密码';
  return isMistyped(passwords) ? differ : null;
}

export const findRuleMistake = ({ newPassword }: NewPassword): string | null =>
  isAcceptablePassword(newPassword) ? null : '新密码不符合规范';

/** The same two checks for a trade password. */
export const findTradeTypingMistake = (passwords: NewPassword): string | null =>
  passwords.newPassword.length > 6 ? '不能超过6位字符' : findTypingMistake(passwords);

export function findTradeRuleMistake({ newPassword }: NewPassword): string | null {
  if (newPassword.length !== 6) return '密码长度必须为6位数字';
  return isTradePassword(newPassword) ? null : '密码必须为数字';
}
