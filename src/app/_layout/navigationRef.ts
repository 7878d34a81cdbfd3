import { CommonActions, createNavigationContainerRef } from '@react-navigation/native';
import { dismissCustomAlert } from '@/components/CustomAlert';
import { dismissTradePassword } from '@/features/tradePassword/askTradePassword';
import { resetToAccountList } from '@/navigation/goTo';
import { publishPage } from './pageName';

/** The handle of the app's one navigator, for what happens outside every screen. */
export const navigationRef = createNavigationContainerRef();

/** Of pages that have just closed. */
function dismissQuestions() {
  dismissCustomAlert();
  dismissTradePassword();
}

const loginPage = { index: 0, routes: [{ name: 'Login' }] };

/** For a trade account whose login has ended: its pages close, and a question of theirs with them. */
export function goToAccounts() {
  if (!navigationRef.isReady()) return;
  resetToAccountList(navigationRef, { index: 1 });
  dismissQuestions();
}

/**
 * Nothing of the ended login stays below the login page, where a swipe back would reach it, nor above it. Before the navigator is
 * ready there are no pages yet, and it opens the right one by itself.
 */
export function goToLogin() {
  if (!navigationRef.isReady()) return;
  navigationRef.dispatch(CommonActions.reset(loginPage));
  dismissQuestions();
  publishPage(loginPage); // at once: a late request of the closed pages must not lead the user here again
}
