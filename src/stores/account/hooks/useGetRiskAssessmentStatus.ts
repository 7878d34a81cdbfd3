/*
 * Offers two requests for the risk assessment status, both of which fall back to a refusal when
 * the response has no data.
 */
import {
  getRiskAssessmentHandleApi,
  getRiskAssessmentStatusApi,
  type RiskAssessmentInfo,
} from '@/services/http/api/applications';

/** Without an answer the user may not go on. */
const refused: RiskAssessmentInfo = { allow: false };

/**
 * Created once, so that the functions keep their identity across renders.
 */
const handles = {
  getRiskAssessmentStatusHandle: async () => (await getRiskAssessmentStatusApi()).data ?? refused,
  newGetRiskAssessmentStatusHandle: async () =>
    (await getRiskAssessmentHandleApi({ type: 'RISK_ASSESSMENT' })).data ?? refused,
};

export const useGetRiskAssessmentStatus = () => handles;
