import { CommonActions, createNavigationContainerRef } from '@react-navigation/native';
import { dismissCustomAlert } from '@/components/CustomAlert';
import { dismissTradePassword } from '@/features/tradePassword/askTradePassword';
import { resetToAccountList } from '@/navigation/goTo';
import { publishPage } from './pageName';

/** Navigation for code outside of screens. */
export const navigationRef = createNavigationContainerRef();

/** Of pages that have just closed. */
function dismissQuestions() {
  dismissCustomAlert();
  dismissTradePassword();
}

const loginPage = { index: 0, routes: [{ name: 'Login' }] };

/** After the login of a trade account has ended: closes its pages and their dialog. */
export function goToAccounts() {
  if (!navigationRef.isReady()) return;
  resetToAccountList(navigationRef, { index: 1 });
  dismissQuestions();
}

/**
 * Removes all pages, so that swiping back can't reach those of the ended login. Before the navigator is ready there is
 * nothing to remove, and it opens the right page itself.
 */
export function goToLogin() {
  if (!navigationRef.isReady()) return;
  navigationRef.dispatch(CommonActions.reset(loginPage));
  dismissQuestions();
  publishPage(loginPage); // immediately, so that a late 401 of a closed page doesn't navigate here again
}
