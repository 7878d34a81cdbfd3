/*
 * Maps each function button of the capital account to what its press does. Six entries navigate at
 * once, while the two about risk assessment first ask the server and return a promise, which the
 * caller can await to show the button as loading. Those two pass `isWanted` along with the request
 * and stop when no info comes back.
 */
import { useNavigation } from '@react-navigation/native';
import {
  goToAccountOpeningScreen,
  goToBankListScreen,
  goToCapitalLogScreen,
  goToCapitalTransferScreen,
  goToDrawAccountCapitalScreen,
  goToExchangeScreen,
  goToRiskAssessmentScreen,
  goToSaveCapitalScreen,
} from '@/navigation/goTo';
import { transitionMark } from '@/navigation/transitionMark';
import { getRiskAssessmentHandleApi, getRiskAssessmentStatusApi } from '@/services/http/api/applications';
import type { fundAccountButtons } from '../../components/accountButtons';
import { askRiskAssessment, showRiskAssessmentAlert } from '../../components/riskAssessmentAlert';

/**
 * Derived from the button list, so a button added there fails type checking here until the record
 * below has a function for it.
 */
export type CapitalAction = (typeof fundAccountButtons)[number]['action'];

/** Opens a page or dialog, some after a request; must open nothing once `isWanted` returns false. */
type CapitalFunction = (isWanted: () => boolean) => unknown;

/** What the function buttons of the capital account do. */
export function useCapitalFunctions(): Record<CapitalAction, CapitalFunction> {
  const navigation = useNavigation();
  // Starts the questionnaire at step 1; used directly, and as the retest choice of both alerts.
  const assess = () => goToRiskAssessmentScreen(navigation, { step: 1, ...transitionMark() });

  return {
    saveCapital: () => goToSaveCapitalScreen(navigation, transitionMark()),
    bankManagement: () => goToBankListScreen(navigation, transitionMark()),
    exchange: () => goToExchangeScreen(navigation, transitionMark()),
    capitalTransfer: () => goToCapitalTransferScreen(navigation, transitionMark()),
    drawAccountCapital: () => goToDrawAccountCapitalScreen(navigation, transitionMark()),
    capitalLog: () => goToCapitalLogScreen(navigation, transitionMark()),

    /** Only for customers whose risk assessment allows it. */
    createTrsAccount: async (isWanted) => {
      const info = await askRiskAssessment(getRiskAssessmentStatusApi(), isWanted);
      if (!info) return;
      // A refusal ends in the alert, from which the customer can retake the assessment; account
      // opening is reached only when `allow` is truthy.
      if (!info.allow) return showRiskAssessmentAlert({ info, onRetest: assess });
      goToAccountOpeningScreen(navigation, { type: 'TrsAccount', step: 1, ...transitionMark() });
    },

    /** Customers who have a result, or are waiting for one, see that first. */
    riskAssessment: async (isWanted) => {
      const info = await askRiskAssessment(getRiskAssessmentHandleApi({ type: 'RISK_ASSESSMENT' }), isWanted);
      if (!info) return;
      const isPending = info.latestDataPendingApproval;
      // With neither a usable result nor a pending one there is nothing to show, so the
      // questionnaire opens directly. If `allow` is false but an assessment is pending, the alert
      // below still appears.
      if (!info.allow && !isPending) return assess();
      const retestText = isPending ? '确定' : undefined;
      return showRiskAssessmentAlert({ info, onRetest: assess, result: 'withVerdict', retestText });
    },
  };
}
