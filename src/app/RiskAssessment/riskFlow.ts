/*
 * Supplies the calls with which the shared form screens run the risk questionnaire, from moving
 * between pages to the final save.
 */
import { tellUnprepared } from '@/components/requests/tellFailure';
import { storeDocument } from '@/features/accountForm/documents';
import type { FormFlow } from '@/features/accountForm/formFlow';
import { saveOutcome } from '@/features/accountForm/saveOutcome';
import {
  calcRiskAssessmentForwardApi,
  initRiskAssessmentApi,
  saveRiskAssessmentApi,
} from '@/services/http/api/applications';
import { firstCapitalAccount } from '@/stores/account';
import { useAppStore } from '@/stores/app';

export const riskFlow: FormFlow = {
  step: calcRiskAssessmentForwardApi,
  // Recalculates for the page that comes next, not the one on show.
  recalculation: ({ page: { nextPageName = '', nextPageNum }, values }) => ({
    data: values,
    currentPageName: nextPageName,
    currentPageNum: nextPageNum,
    onlyCalc: true,
  }),
  checksLastPage: true,
  storePicture: storeDocument,
  // The assessment has to be initialised before it is saved. A failed start shows its own message
  // and counts as refused, with nothing saved; a failed save is judged by `saveOutcome`.
  save: async (values, _, options) => {
    const account = await firstCapitalAccount();
    const opened = await initRiskAssessmentApi({ capitalAccount: account?.partyCode ?? '' }, options);
    if (!opened.success) {
      tellUnprepared(opened, '初始化风险测评失败，请重试');
      return 'refused';
    }
    const username = useAppStore.getState().userInfo.username ?? '';
    const result = await saveRiskAssessmentApi({ ...values, username, commit: true }, options);
    return result.success ? 'accepted' : saveOutcome(result);
  },
};
