import type { ContactKind } from '@/components/credentials/useContactKind';
import { regionOf } from '@/services/credentials/phoneNumber';
import {
  canKeepPasswords,
  isEmailSaved,
  isPhoneSaved,
  saveEmailLoginHistory,
  savePhoneLoginHistory,
} from '@/services/credentials/savedLogins';
import { useGlobalStore } from '@/stores/global';
import { sleepMs } from '@/utils/sleep';
import { LoginTypeEnum, type LoginValues } from './loginRequest';

/** The next page has come to rest by then. */
const OFFER_DELAY_MS = 1000;

/** After a login by password: renews it where this login is saved, and else offers to save it, where that is possible. */
export async function offerToSave(kind: ContactKind, values: LoginValues): Promise<void> {
  const { loginType, password } = values[kind];
  if (loginType !== LoginTypeEnum.PASSWORD || !(await canKeepPasswords())) return;
  const { phone, email } = values;
  if (kind === 'phone' ? await isPhoneSaved(phone) : await isEmailSaved(email.email)) {
    await (kind === 'phone' ? savePhoneLoginHistory(phone, password) : saveEmailLoginHistory(email.email, password));
    return;
  }
  await sleepMs(OFFER_DELAY_MS);
  const { countryCode, phoneNumber } = phone;
  useGlobalStore.getState().showPasswordSaveAlertDialog({
    title: kind === 'phone' ? '保存此账号密码？' : '保存此邮箱账号密码',
    message: '您要将账号保存在本地以便后续登录吗？',
    primaryButtonText: '保存',
    cancelButtonText: '取消',
    saveData: {
      type: kind,
      password,
      ...(kind === 'phone'
        ? { phoneData: { phoneNumber, countryCode, region: regionOf(phone) } }
        : { emailData: email.email }),
    },
  });
}
