import { useNavigation } from '@react-navigation/native';
import { goToLoginAccountScreen } from '@/navigation/goTo';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { tradeAccountHasLogin } from '@/services/session';
import { type Id, isSameId } from '@/utils/id';

interface LoggedInPick {
  accounts: TradeAccountRecord[];
  onPick: (account: TradeAccountRecord) => unknown;
  /** The page of the account tab that is shown after a login; by default that of the trade accounts. */
  currentTabIndex?: number;
}

/** Calls `onPick` if the selected trade account is logged in; otherwise opens its login page. */
export function useLoggedInPick({ accounts, onPick, currentTabIndex = 1 }: LoggedInPick) {
  const navigation = useNavigation();
  return async (partyCode: Id) => {
    const account = accounts.find((each) => isSameId(each.partyCode, partyCode));
    if (!account) return;
    const isLoggedIn = await tradeAccountHasLogin(partyCode); // the login may have expired while the list was open
    if (!navigation.isFocused()) return;
    if (isLoggedIn) onPick(account);
    else goToLoginAccountScreen(navigation, { accountList: accounts, option: account, currentTabIndex });
  };
}
