import { Toast } from '@/components/Toast';
import type { ContactKind } from '@/services/credentials/contactKind';
import { countryCodeOf, type PhoneNumber, regionOf } from '@/services/credentials/phoneNumber';
import {
  canKeepPasswords,
  isEmailSaved,
  isPhoneSaved,
  isTradeLoginSaved,
  type SaveResult,
  saveEmailLoginHistory,
  savePhoneLoginHistory,
  saveTrsLoginHistory,
} from '@/services/credentials/savedLogins';
import type { PasswordAnswer } from '@/services/http/api/security';
import { sessionNumber } from '@/services/session';
import { type PasswordSaveAlertConfig, useGlobalStore } from '@/stores/global';
import { sleepMs } from '@/utils/sleep';

/**
 * Updates the saved logins after a password was accepted or changed. The questions are dialogs of the whole app, shown
 * above any page. Without a secure store nothing is asked.
 */

/**
 * Waits until the next page has opened. If the login has changed meanwhile, the next user isn't asked about the
 * previous one's password.
 */
export async function afterPause(pauseMs: number, offer: () => unknown): Promise<void> {
  const session = sessionNumber();
  await sleepMs(pauseMs);
  if (session === sessionNumber()) await offer();
}

const ask = (config: PasswordSaveAlertConfig) => useGlobalStore.getState().showPasswordSaveAlertDialog(config);

const UPDATE = { title: '是否更新密码？', primaryButtonText: '更新', secondaryButtonText: '取消' };
const SAVE = {
  title: '保存此账号密码',
  message: '您要将账号保存在本地吗，以便后续登录？',
  primaryButtonText: '保存',
  secondaryButtonText: '取消',
};

async function report(saves: Promise<SaveResult>[], texts: { done: string; failed: string }) {
  const isDone = (await Promise.all(saves)).every((result) => result === 'saved');
  if (isDone) Toast.success(texts.done);
  else Toast.fail(texts.failed);
}

const UPDATED = { done: '密码已更新', failed: '更新密码失败' };

interface ChangedLogin {
  /** The phone number or e-mail address with which the user has proved their identity. */
  kind: ContactKind;
  phone: PhoneNumber | null;
  email: string;
  /** The user's other login name, from the server's response. */
  subInfo: PasswordAnswer['subInfo'];
  password: string;
}

/** The text for the saved logins that the question is about. */
const subjects = {
  phone: { both: '该手机号和对应邮箱', phone: '该手机号', email: '该手机号对应的邮箱' },
  email: { both: '该邮箱和对应手机号', phone: '该邮箱对应的手机号', email: '该邮箱' },
};

/** After a change of the app's password. Only updates logins that are already saved. */
export async function offerAppPassword({ kind, subInfo = {}, password, ...own }: ChangedLogin): Promise<void> {
  if (!(await canKeepPasswords())) return;
  const { email = '', mobileNo, region } = subInfo;
  const otherPhone = mobileNo && region ? { countryCode: countryCodeOf(region), phoneNumber: mobileNo } : null;
  const phoneLogin = kind === 'phone' ? own.phone : otherPhone;
  const emailLogin = kind === 'email' ? own.email : email;
  const savedPhone = phoneLogin && (await isPhoneSaved(phoneLogin)) ? phoneLogin : null;
  const savedEmail = (await isEmailSaved(emailLogin)) ? emailLogin : null;
  if (!savedPhone && !savedEmail) return;

  const onlySaved = savedPhone ? 'phone' : 'email';
  const subject = subjects[kind][savedPhone && savedEmail ? 'both' : onlySaved];
  ask({
    ...UPDATE,
    message: `检测到${subject}已保存在登录历史中，是否更新密码？`,
    onPrimaryPress: () => {
      const saves: Promise<SaveResult>[] = [];
      if (savedPhone) saves.push(savePhoneLoginHistory(savedPhone, password));
      if (savedEmail) saves.push(saveEmailLoginHistory(savedEmail, password));
      void report(saves, UPDATED);
    },
  });
}

interface AppLogin {
  kind: ContactKind;
  phone: PhoneNumber;
  email: string;
  password: string;
}

interface TradeLogin {
  /** The trade account's `partyName`. */
  loginName: string;
  password: string;
}

const OFFER_DELAY_MS = 1000;

interface AcceptedPassword {
  isSaved: boolean;
  save: () => Promise<SaveResult>;
  offer: PasswordSaveAlertConfig;
}

/** Updates a saved password without asking; otherwise offers to save it. */
async function keepPassword({ isSaved, save, offer }: AcceptedPassword): Promise<void> {
  if (isSaved) {
    await save();
    return;
  }
  await afterPause(OFFER_DELAY_MS, () => ask(offer));
}

/** After a login to the app by password. */
export async function keepAppLogin({ kind, phone, email, password }: AppLogin): Promise<void> {
  if (!(await canKeepPasswords())) return;
  const { countryCode, phoneNumber } = phone;
  const offer = { ...SAVE, message: '您要将账号保存在本地以便后续登录吗？' };
  if (kind === 'phone') {
    const phoneData = { phoneNumber, countryCode, region: regionOf(phone) };
    await keepPassword({
      isSaved: await isPhoneSaved(phone),
      save: () => savePhoneLoginHistory(phone, password),
      offer: { ...offer, title: '保存此账号密码？', saveData: { type: kind, phoneData, password } },
    });
  } else {
    await keepPassword({
      isSaved: await isEmailSaved(email),
      save: () => saveEmailLoginHistory(email, password),
      offer: { ...offer, title: '保存此邮箱账号密码', saveData: { type: kind, emailData: email, password } },
    });
  }
}

/** After a login to a trade account. */
export async function keepTradeLogin({ loginName, password }: TradeLogin): Promise<void> {
  if (!(await canKeepPasswords())) return;
  await keepPassword({
    isSaved: await isTradeLoginSaved(loginName),
    save: () => saveTrsLoginHistory(loginName, password),
    offer: { ...SAVE, saveData: { type: 'trs', trsData: loginName, password } },
  });
}

/** After a reset: only for logins that are saved already. */
export async function offerResetPassword({ loginName, password }: TradeLogin): Promise<void> {
  if (!(await canKeepPasswords()) || !(await isTradeLoginSaved(loginName))) return;
  ask({
    ...UPDATE,
    message: '检测到该账号已保存在登录历史中，是否更新密码？',
    saveData: { type: 'trs', trsData: loginName, password },
  });
}

/** After a change of the password. */
export async function offerTradeLogin({ loginName, password }: TradeLogin): Promise<void> {
  if (!(await canKeepPasswords())) return;
  const save = (texts: typeof UPDATED) => () => void report([saveTrsLoginHistory(loginName, password)], texts);
  if (await isTradeLoginSaved(loginName)) {
    const message = '检测到该交易账户已保存密码，是否更新为新的登录密码？';
    ask({ ...UPDATE, message, onPrimaryPress: save(UPDATED) });
  } else {
    ask({ ...SAVE, onPrimaryPress: save({ done: '密码已保存', failed: '保存密码失败' }) });
  }
}
