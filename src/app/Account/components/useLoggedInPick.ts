import { useNavigation } from '@react-navigation/native';
import { goToLoginAccountScreen } from '@/navigation/goTo';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { tradeAccountHasLogin } from '@/services/session';

interface LoggedInPick {
  accounts: TradeAccountRecord[];
  onPick: (account: TradeAccountRecord) => unknown;
}

/** Hands on the picked trade account if it is logged in; any other leads to its login. */
export function useLoggedInPick({ accounts, onPick }: LoggedInPick) {
  const navigation = useNavigation();
  return async (partyCode: string) => {
    const account = accounts.find((each) => each.partyCode === partyCode);
    if (!account) return;
    const isLoggedIn = await tradeAccountHasLogin(partyCode); // it may have run out while the list was open
    if (!navigation.isFocused()) return;
    if (isLoggedIn) onPick(account);
    else goToLoginAccountScreen(navigation, { accountList: accounts, option: account, currentTabIndex: 1 });
  };
}
