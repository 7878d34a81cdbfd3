import type { SystemVariable } from '@/config/systemConfig';
import type { UserInfo } from '@/stores/app';

export const nameOf = ({ name, nameEn, phoneNumber, email }: UserInfo): string =>
  name || nameEn || phoneNumber || email || '';

type LoginSwitches = Partial<Pick<SystemVariable, 'ENABLE_PHONE_LOGIN' | 'ENABLE_EMAIL_LOGIN'>>;

/**
 * The user's phone number or e-mail address for the login; '' when there is none. A kind of login is enabled unless the
 * server's configuration says `false`.
 */
export function accountOf(
  { fullMobilePhone, phoneNumber, email }: UserInfo,
  { ENABLE_PHONE_LOGIN, ENABLE_EMAIL_LOGIN }: LoginSwitches,
): string {
  const phone = fullMobilePhone || phoneNumber;
  if (phone && ENABLE_PHONE_LOGIN !== false) return phone;
  return (ENABLE_EMAIL_LOGIN !== false && email) || '';
}

/** Separates the dialling code of a phone number with a space. */
export function formatAccount(account: string): string {
  if (!account) return '--';
  return account.includes('@') ? account : account.replace(/^(\+86|\+852)(?=.)/, '$1 ');
}
