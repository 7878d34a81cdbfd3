/*
 * Runs the risk questionnaire as a chain of screens on one route, told apart by `step`. The first
 * screen fetches the opening page through `load`; later ones render the form page directly. Moving
 * on opens the same route with the step raised by one and the new progress, and submitting or
 * closing leaves the chain.
 */
import { useNavigation } from '@react-navigation/native';
import { useApplyComplete } from '@/components/ApplyComplete';
import { settleEarlierForm } from '@/features/accountForm/drafts';
import { FirstPage } from '@/features/accountForm/FirstPage';
import { FormPageScreen } from '@/features/accountForm/FormPageScreen';
import { FormProgress } from '@/features/accountForm/FormProgress';
import type { FormStart } from '@/features/accountForm/form';
import { goToRiskAssessmentScreen, resetToAccountList } from '@/navigation/goTo';
import { useRoute } from '@/navigation/useRoute';
import { calcRiskAssessmentForwardApi } from '@/services/http/api/applications';
import { riskFlow } from './riskFlow';

/**
 * The earlier form is settled before the opening page is requested. Undefined means that no page
 * came back.
 */
async function load(): Promise<FormStart | undefined> {
  await settleEarlierForm();
  const { data: page } = await calcRiskAssessmentForwardApi({ currentPageName: 'start', currentPageNum: 0 });
  return page ? { flow: riskFlow, page } : undefined;
}

/** The questionnaire about the customer's risk tolerance: each of its pages is a screen of its own. */
export function RiskAssessmentScreen() {
  const navigation = useNavigation();
  const showApplyComplete = useApplyComplete();
  // A route opened without a step counts as step 1, so its next screen gets step 2.
  const { step = 1, progress, type } = useRoute<'RiskAssessment'>().params;
  const page = (
    <FormPageScreen
      title="风险测评"
      words={{ goOn: '继续评测', quit: '取消评测', close: '关闭评测并返回账户列表' }}
      onNext={({ nextProgress }) =>
        goToRiskAssessmentScreen(navigation, { step: step + 1, progress: nextProgress, type })
      }
      onSubmitted={() =>
        showApplyComplete({
          title: '风险测评申请已提交',
          description: '您的风险测评申请已提交，请耐心等待。期间请留意您的短信、邮件等。',
        })
      }
      renderHead={({ showProgressBar }) =>
        type === 'Account' && showProgressBar && <FormProgress label="测评进度" progress={progress} />
      }
      onClose={() => resetToAccountList(navigation)}
      testID="risk.assessment"
    />
  );
  // Wrapping later steps in `FirstPage` too would request the opening page again.
  if (step > 1) return page;
  return (
    <FirstPage title="风险测评" load={load}>
      {page}
    </FirstPage>
  );
}
