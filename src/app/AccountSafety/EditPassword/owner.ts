import { BusinessType } from '@/services/http/api/security';
import { useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { isProfileLoaded, useAppStore } from '@/stores/app';
import { type Id, idText, isSameId } from '@/utils/id';

/** The account whose password is changed. */
export interface PasswordOwner {
  businessType: BusinessType;
  /** The login name of a trade account; not needed for the user's own accounts. */
  username?: string;
  /** The party code of the trade account whose login sends the request; without it, the user's own login does. */
  account?: Id;
}

/** The server's types for the passwords of the two businesses of a trade account. */
export const MODULE_PASSWORD_TYPE_MAP = {
  SWAP: {
    login: BusinessType.CHANGE_TRS_LOGIN_PASSWORD,
    trade: BusinessType.CHANGE_TRS_PAY_PASSWORD,
  },
  OPTION: {
    login: BusinessType.CHANGE_OPTION_LOGIN_PASSWORD,
    trade: BusinessType.CHANGE_OPTION_PAY_PASSWORD,
  },
};

/** Passwords of the logged-in user, not of a trade account. */
export const isOwnPassword = (businessType: BusinessType): boolean =>
  businessType === 'CHANGE_PASSWORD' || businessType === 'CHANGE_CAPITAL_PASSWORD';

/**
 * The login name for the request, and the title and label for display. Without a name the password can't be changed; the
 * user's own may be empty, since the login says whose it is.
 */
export function useOwner({ businessType, username, account }: PasswordOwner) {
  const ownName = useAppStore(({ userInfo }) => userInfo.username || (isProfileLoaded(userInfo) ? '' : undefined));
  const capitalParty = useAccountStore((state) => state.capitalAccountList[0]?.partyCode);
  const tradeParty = useAccountStore(
    (state) => state.trsAccountList.find(({ partyCode }) => isSameId(partyCode, account))?.partyName,
  );
  const isOwn = isOwnPassword(businessType);
  useUpToDate('capitalAccounts', { isShown: isOwn && !capitalParty });
  return isOwn
    ? { loginName: username || ownName, title: '资金账户信息', label: idText(capitalParty) }
    : { loginName: username || undefined, title: '交易账户信息', label: tradeParty ?? username }; // no fallback to the user's own name
}
