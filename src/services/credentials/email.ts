/** The pattern of the HTML standard: labels of a domain begin and end with a letter or digit. */
const ADDRESS =
  /^[a-zA-Z0-9.!#$%&'*+/=?^_`{|}~-]+@[a-zA-Z0-9](?:[a-zA-Z0-9-]{0,61}[a-zA-Z0-9])?(?:\.[a-zA-Z0-9](?:[a-zA-Z0-9-]{0,61}[a-zA-Z0-9])?)*$/;

const MAX_ADDRESS = 254;
const MAX_DOMAIN = 253;

/** Stricter than the standard: the domain needs a top level of at least two characters. */
export function validateEmail(value: unknown): value is string {
  if (typeof value !== 'string' || value.length > MAX_ADDRESS || !ADDRESS.test(value)) return false;
  const domain = value.slice(value.indexOf('@') + 1);
  return domain.length <= MAX_DOMAIN && /\.[^.]{2,}$/.test(domain);
}

export const validateEmailSimple = (value: unknown): value is string =>
  typeof value === 'string' && /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(value);

/** What to tell the user of an address; null when it is valid. */
export function getEmailValidationError(email: string | null | undefined): string | null {
  if (!email) return '邮箱地址不能为空';
  if (email.length > MAX_ADDRESS) return '邮箱地址过长';
  return validateEmail(email) ? null : '邮箱格式不正确';
}
