import { useEffect } from 'react';
import type { ContactKind } from '@/services/credentials/contactKind';
import { fullNumber, parsePhoneNumber } from '@/services/credentials/phoneNumber';
import { isProfileLoaded, useAppStore } from '@/stores/app';
import { type CodeValue, useCodes } from './useCodes';
import { useContactKind, useOfferedKinds } from './useContactKind';

/**
 * How the logged-in user can verify their identity: with a code to the phone number or login address of their profile,
 * if the server's configuration allows that kind.
 */
export function useOwnContact(preferred: ContactKind = 'phone') {
  const profile = useAppStore((state) => state.userInfo);
  const { fullMobilePhone, phoneNumber, email = '' } = profile;
  const getSystemConfig = useAppStore((state) => state.getSystemConfigHandle);
  useEffect(() => void getSystemConfig(), [getSystemConfig]);

  const phone = parsePhoneNumber(fullMobilePhone || phoneNumber);
  const allowed = useOfferedKinds();
  const kinds = (['phone', 'email'] as const).filter((item) => allowed.includes(item) && { phone, email }[item]);
  const [kind, choose] = useContactKind(kinds, preferred);

  const switchKind = () => choose(kind === 'phone' ? 'email' : 'phone');
  /** The reason why `kinds` is empty. Until the profile is loaded, the contacts aren't known. */
  const noWay = isProfileLoaded(profile) ? '暂无可用的验证方式，请联系客服' : '正在获取您的联系方式，请稍候';
  /** The phone number or address that codes are sent to. */
  const recipient = kind === 'phone' && phone ? fullNumber(phone) : email;
  const codes = useCodes();
  return { kinds, kind, phone, email, recipient, noWay, codes, code: codes.codeFor(recipient), switchKind };
}

export type OwnContact = ReturnType<typeof useOwnContact>;

export const CODE_IS_REQUESTED = '验证码请求中...';

const mistakes: Record<ContactKind, { notRequested: string; missing: string }> = {
  phone: { notRequested: '请先请求验证码', missing: '请输入验证码' },
  email: { notRequested: '请先请求邮箱验证码', missing: '请输入邮箱验证码' },
};

export function findCodeMistake(kind: ContactKind, { code, codeId, isRequesting }: CodeValue): string | null {
  if (!codeId) return isRequesting ? CODE_IS_REQUESTED : mistakes[kind].notRequested;
  return code ? null : mistakes[kind].missing;
}
