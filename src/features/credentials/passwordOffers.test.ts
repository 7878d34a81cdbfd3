/*
 * Tests which question, if any, follows an accepted or changed password, and what answering it
 * stores. The functions run against the real login history and global store; the tests read the
 * question from passwordSaveAlertConfig and press its button by calling onPrimaryPress. Storage
 * and the open question outlive a test, so both are cleared before each one.
 */
import { useToastStore } from '@/components/Toast';
import { secureStore } from '@/platform/secureStore';
import {
  getEmailLoginHistory,
  getPhoneLoginHistory,
  getTrsLoginHistory,
  saveEmailLoginHistory,
  savePhoneLoginHistory,
  saveTrsLoginHistory,
} from '@/services/credentials/savedLogins';
import { startCapitalLogin } from '@/services/session';
import { useGlobalStore } from '@/stores/global';
import { keepTradeLogin, offerAppPassword, offerResetPassword, offerTradeLogin } from './passwordOffers';

const phone = { countryCode: '+852', phoneNumber: '91234567' };
const email = 'u1@example.com';
const offer = () => useGlobalStore.getState().passwordSaveAlertConfig;
/**
 * Lets promises that are already under way finish, without moving the fake clock forward.
 */
const settled = () => jest.advanceTimersByTimeAsync(0);

beforeEach(async () => {
  jest.useFakeTimers();
  for (const name of ['login_phone_history', 'login_email_history', 'login_trs_history']) {
    await secureStore.removeItem(name);
  }
  useGlobalStore.getState().hidePasswordSaveAlert();
});

it.each([
  ['phone', ['phone', 'email'], '该手机号和对应邮箱'],
  ['phone', ['phone'], '该手机号'],
  ['phone', ['email'], '该手机号对应的邮箱'],
  ['email', ['phone', 'email'], '该邮箱和对应手机号'],
  ['email', ['email'], '该邮箱'],
  ['email', ['phone'], '该邮箱对应的手机号'],
] as const)('proved by %s, saved %s: offers to update %s', async (kind, saved, subject) => {
  if (saved.some((item) => item === 'phone')) await savePhoneLoginHistory(phone, 'old');
  if (saved.some((item) => item === 'email')) await saveEmailLoginHistory(email, 'old');
  // Supplies the contact that did not prove the identity. When that is the phone, its country code
  // is derived from the region HK.
  const subInfo = { email, mobileNo: phone.phoneNumber, region: 'HK' };
  await offerAppPassword({ kind, phone, email, subInfo, password: 'new' });
  expect(offer()?.message).toBe(`检测到${subject}已保存在登录历史中，是否更新密码？`);
  // The handler starts the saves without returning their promise, hence the wait before the
  // histories are read.
  offer()?.onPrimaryPress?.();
  await settled();
  const passwords = [...(await getPhoneLoginHistory()), ...(await getEmailLoginHistory())].map(
    (entry) => entry.password,
  );
  // One 'new' for each login saved before: the contact that wasn't saved must not have been added.
  expect(passwords).toEqual(saved.map(() => 'new'));
  expect(useToastStore.getState().toast?.content).toBe('密码已更新');
});

it('never offers to save an app login that is not saved yet', async () => {
  await offerAppPassword({ kind: 'phone', phone, email, subInfo: { email }, password: 'new' });
  expect(offer()).toBeNull();
});

it('handles the login of a trade account depending on the page', async () => {
  const login = { loginName: 'trs1', password: 'new' };
  // For an account that isn't saved, a reset asks nothing, whereas the change below offers to save
  // it.
  await offerResetPassword(login);
  expect(offer()).toBeNull();
  await offerTradeLogin(login);
  expect(offer()?.title).toBe('保存此账号密码');

  await saveTrsLoginHistory('trs1', 'old');
  await offerTradeLogin(login);
  expect(offer()?.title).toBe('是否更新密码？');
  // Removes the update question, so that the null below shows that keepTradeLogin saved without
  // asking.
  useGlobalStore.getState().hidePasswordSaveAlert();
  await keepTradeLogin(login);
  expect(offer()).toBeNull();
  expect(await getTrsLoginHistory()).toMatchObject([{ value: 'trs1', password: 'new' }]);
});

it('offers nothing when no password can be stored', async () => {
  jest.spyOn(secureStore, 'isAvailable').mockResolvedValue(false);
  await offerTradeLogin({ loginName: 'trs1', password: 'new' });
  expect(offer()).toBeNull();
});

it("doesn't ask the next user about the password of the previous one", async () => {
  // Not awaited yet, since it ends only after a pause that needs the fake clock to advance.
  const kept = keepTradeLogin({ loginName: 'trs1', password: 'new' });
  // Lets the storage checks finish, so that afterPause notes the old session before the next login
  // starts. Otherwise both session numbers would match and the question would appear.
  await settled();
  await startCapitalLogin({ token: 'next user' });
  await jest.advanceTimersByTimeAsync(1000);
  await kept;
  expect(offer()).toBeNull();
});
