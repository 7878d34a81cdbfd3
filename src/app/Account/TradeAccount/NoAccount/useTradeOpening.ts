/*
 * Checks step by step whether the customer may apply for a trade account, then loads the form and
 * opens its first screen. The steps run one after another, and each needs the one before: capital
 * account, risk assessment, form. A step that fails or refuses ends the run, so later requests
 * aren't sent. The form reaches the next screen through the account store, not through the
 * navigation parameters.
 */
import { useNavigation } from '@react-navigation/native';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { goToAccountOpeningScreen, goToRiskAssessmentScreen } from '@/navigation/goTo';
import { getRiskAssessmentStatusApi, trsAccountRequestCalcForwardApi } from '@/services/http/api/applications';
import { useAccountStore } from '@/stores/account';
import { askRiskAssessment, showRiskAssessmentAlert } from '../../components/riskAssessmentAlert';
import { watchPage } from '../../watchPage';

const NO_CAPITAL_ACCOUNT = '请先完成资金账户开户';

/**
 * Opens the application form for a trade account if the customer may apply. Opens nothing after they have left the
 * page.
 */
export function useTradeOpening() {
  const navigation = useNavigation();
  return async () => {
    // Created before the first request, so that leaving during any of the checks can be noticed.
    const isStillHere = watchPage(navigation);
    if (!(await hasCapitalAccount())) return;
    // A failed load is reported in there, so without a result there is nothing left to say here.
    const info = await askRiskAssessment(getRiskAssessmentStatusApi(), isStillHere);
    if (!info) return;
    // The risk assessment can contradict the first check. The server's own message wins, and an
    // absent or empty one falls back to the fixed text.
    if (info.capitalAccountStatus === 'NOT_OPENED') {
      Toast.fail(info.message || NO_CAPITAL_ACCOUNT);
      return;
    }
    if (!info.allow) {
      const onRetest = () => goToRiskAssessmentScreen(navigation, { step: 1 });
      await showRiskAssessmentAlert({ info, onRetest, messageOnly: true });
      return;
    }
    const form = await trsAccountRequestCalcForwardApi({ currentPageName: 'start' });
    // Comes before both outcomes, so after leaving neither a failure message nor a change of the
    // store follows.
    if (!isStillHere()) return;
    if (!form.data) {
      tellLoadFailure(form, '获取开户配置失败，请稍后重试');
      return;
    }
    // Must precede the navigation, as the screen is opened with isNoFetch and finds the form in
    // the store.
    useAccountStore.getState().accountStoreUpdateState('accountData', form.data);
    goToAccountOpeningScreen(navigation, { type: 'TrsAccount', step: 1, isNoFetch: true });
  };
}

/** Shows a message when there is none, and when the request fails. */
async function hasCapitalAccount(): Promise<boolean> {
  const { capitalAccountStatusInfo, getCapitalAccountStatusHandle } = useAccountStore.getState();
  // An approval that is already known saves the request. Any other status is asked for again,
  // since it may have changed meanwhile.
  if (capitalAccountStatusInfo?.approvalStatus === 'PASSED') return true;
  const status = await getCapitalAccountStatusHandle();
  if (status.data?.approvalStatus === 'PASSED') return true;
  if (status.data) Toast.fail(NO_CAPITAL_ACCOUNT);
  else tellLoadFailure(status, '资金账户状态获取失败，请稍后重试');
  return false;
}
