import { USER_INFO_STORAGE_KEY } from '@/config/storageKeys';
import { readJson, writeJson } from '@/platform/storage';
import { getUserInfoApi, type UserProfile } from '@/services/http/api/security';
import { latestOnly } from '@/services/http/latestOnly';
import { verdictOf } from '@/services/http/verdict';
import { sessionNumber } from '@/services/session';
import type { AppSlice } from './types';

/** The user's profile with the app's names: `email` is the login address, `noticeEmail` the one for notices. */
export type UserInfo = Partial<Omit<UserProfile, 'loginEmail'>> & { noticeEmail?: string };

/** A loaded profile may lack everything else: customers who registered by phone have no `username`. */
export const isProfileLoaded = ({ email }: UserInfo): boolean => typeof email === 'string';

export interface ProfileSlice {
  /** Empty without a login. */
  userInfo: UserInfo;
  setUserInfo: (userInfo: UserInfo) => void;
  /**
   * Loads the user's profile, and shows the stored one until then. Resolves to whether loading succeeded; a failure
   * shows no toast.
   */
  initUserInfo: () => Promise<boolean>;
}

/** Some servers send phone numbers as numbers, which have no "+". */
const phoneText = (sent: string | number | null | undefined): string | undefined =>
  typeof sent === 'number' ? String(sent).replace(/^(?=86\d{11}$|852\d{8}$)/, '+') : (sent ?? undefined);

const withPhoneTexts = <Profile extends UserInfo>(profile: Profile): Profile => ({
  ...profile,
  phoneNumber: phoneText(profile.phoneNumber),
  fullMobilePhone: phoneText(profile.fullMobilePhone),
});

const toUserInfo = (profile: UserProfile): UserInfo => ({
  ...withPhoneTexts(profile),
  email: profile.loginEmail ?? '',
  noticeEmail: profile.email ?? '',
});

const loadProfile = latestOnly((_: undefined, options) => getUserInfoApi({ ...options, isQuiet: true }));

export const createProfileSlice: AppSlice<ProfileSlice> = (set, get) => ({
  userInfo: {},
  setUserInfo: (userInfo) => set({ userInfo }),
  initUserInfo: async () => {
    const session = sessionNumber();
    const stored = withPhoneTexts(await readJson<UserInfo>(USER_INFO_STORAGE_KEY, {}));
    if (session !== sessionNumber()) return false;
    set({ userInfo: { ...stored, ...get().userInfo } });
    const profile = (await loadProfile(undefined))?.data;
    if (!profile || verdictOf(profile) === 'refused') return false;
    const userInfo = toUserInfo(profile);
    set({ userInfo });
    await writeJson(USER_INFO_STORAGE_KEY, userInfo).catch((error) => console.warn('The profile was not kept:', error));
    return true;
  },
});
