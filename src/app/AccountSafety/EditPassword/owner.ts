import { useEffect } from 'react';
import { BusinessType } from '@/services/http/api/security';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';

/** What a change of a password is told about the account concerned. */
export interface PasswordOwner {
  businessType: BusinessType;
  /** Login name of the trade account; the user's own accounts need none. */
  username?: string;
  /** Party code of the trade account whose login sends the change; without one it is the user's own. */
  account?: string;
}

/** The passwords of the two modules of a trade account, as the server tells them apart. */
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

/** Those of the user who is logged in, not of a trade account. */
export const isOwnPassword = (businessType: BusinessType): boolean =>
  businessType === 'CHANGE_PASSWORD' || businessType === 'CHANGE_CAPITAL_PASSWORD';

/** The account whose password changes: as the server knows it, and as the user does. */
export function useOwner({ businessType, username }: PasswordOwner) {
  const ownName = useAppStore((state) => state.userInfo.username);
  const capitalParty = useAccountStore((state) => state.capitalAccountList[0]?.partyCode);
  const isOwn = isOwnPassword(businessType);
  useEffect(() => {
    const { capitalAccountList, syncCapitalAccountListHandle } = useAccountStore.getState();
    if (isOwn && capitalAccountList.length === 0) void syncCapitalAccountListHandle({ isQuiet: true });
  }, [isOwn]);
  return isOwn
    ? { loginName: username ?? ownName, title: '资金账户信息', label: capitalParty }
    : { loginName: username, title: '交易账户信息', label: username }; // never the user's own name for another account
}
