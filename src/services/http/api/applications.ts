import { MANAGER } from '@/services/transport/paths';
import type { Id } from '@/utils/id';
import { get, orEmpty, post, postChange, postFixed } from './endpoint';
import type { BackOfficePage } from './records';

/** All values that a form has gathered so far, by field code. */
export type FormValues = Record<string, unknown>;

/** One field of a page, drawn as the widget that `showType` names. */
export interface FormField {
  code: string;
  name: string;
  showType: string;
  dataType?: string;
  defaultValue?: unknown;
  readonly?: boolean;
  /** Only the mark beside the name; the server checks. */
  required?: boolean;
  multipleSelection?: boolean;
  /** A change of this field recalculates the page. */
  doGenerate?: boolean;
  /** Options: key to label. */
  allowableValueMap?: Record<string, string>;
  subFields?: { code: string; name: string; defaultValue?: unknown }[];
  additionalInfo?: {
    allowableKeysOrder?: string[];
    toUpperCase?: boolean;
    trimType?: 'between' | 'all';
    title?: string;
    startTime?: string;
    endTime?: string;
    period?: number;
  };
}

export interface FormMessage {
  code: string;
  level: 'ERROR' | 'WARNING';
  message: string;
}

/** A page of a form that the server describes. */
export interface CalcForwardResult {
  data?: FormValues;
  attributes?: FormField[];
  /** Validation errors; empty when the values are valid. */
  dynamicAttributes?: FormMessage[];
  /** Name and title of this page, whatever the "next" says. */
  nextPageName: string;
  /** This page's number plus one. */
  nextPageNum: number;
  /** 0 to 1. */
  nextProgress?: number;
  showProgressBar?: boolean;
  showNextButton?: boolean;
  finalPage?: boolean;
}

/** One step through a form: the values so far go out, the page to show comes back. */
export interface CalcForwardStep {
  /** "start" asks for the first page. */
  currentPageName: string;
  currentPageNum?: number;
  data?: FormValues;
  requiredValid?: 'FORMAL' | 'NONE';
  /** Recalculate the page without moving on. */
  onlyCalc?: boolean;
  changedAttribute?: string;
  direction?: 'PREVIOUS';
  lastCode?: string;
  rejectedDetails?: unknown[];
}

type WholeForm = FormValues & { username: string; commit: true };

/** Messages mean that the application was not accepted. */
interface SavedForm {
  dynamicAttributes?: FormMessage[];
}

interface DraftFields {
  username: string;
  commit: false;
  currentPageName: string;
  currentPageNum: number;
  lastCode?: string;
}

// Opening a capital account

export const openAccountRequestCalcForwardApi = post<CalcForwardStep, CalcForwardResult>(
  `${MANAGER}/open-account-request/calcForward`,
);
export const saveOpenAccountRequestApi = postChange<WholeForm, SavedForm>(`${MANAGER}/open-account-request/save`);
export const saveOpenAccountRequestDraftApi = post<FormValues & DraftFields>(
  `${MANAGER}/open-account-request/save-draft`,
);
export const getOpenAccountRequestListPagedApi = post<Record<string, unknown>, BackOfficePage<unknown>>(
  `${MANAGER}/open-account-request/list-paged`,
);

// Opening a trade account

export const trsAccountRequestCalcForwardApi = post<CalcForwardStep, CalcForwardResult>(
  `${MANAGER}/trs-account-request/calcForward`,
);
/** Needs a `secondFactor` of the purpose "TRS_CREATE_ACCOUNT". */
export const saveTrsAccountRequestApi = postChange<WholeForm, SavedForm>(`${MANAGER}/trs-account-request/save`);

// Risk assessment

export interface RiskAssessmentInfo {
  /** The user may go on. */
  allow: boolean;
  latestDataPendingApproval?: boolean;
  operation?: 'ACCEPT' | 'REJECT';
  level?: string;
  /** The end of its validity. */
  failureTime?: string;
  message?: string;
  /** "NOT_OPENED" when the user has no capital account. */
  capitalAccountStatus?: string;
}

/** The text stands in the dialog where the server's would, which otherwise names a level. */
const NOT_ASSESSED: RiskAssessmentInfo = { allow: false, message: '您尚未完成风险测评' };
export const getRiskAssessmentStatusApi = orEmpty(
  postFixed<RiskAssessmentInfo>(`${MANAGER}/risk-assessment/riskAssessmentStatus`),
  NOT_ASSESSED,
);
export const getRiskAssessmentHandleApi = orEmpty(
  get<{ type: 'RISK_ASSESSMENT' }, RiskAssessmentInfo>(`${MANAGER}/risk-assessment/riskAssessmentStatusByType`),
  NOT_ASSESSED,
);
export const calcRiskAssessmentForwardApi = post<CalcForwardStep, CalcForwardResult>(
  `${MANAGER}/risk-assessment/calcForward`,
);
/** Opens a new assessment. `capitalAccount` is the party code of the capital accounts. */
export const initRiskAssessmentApi = post<{ capitalAccount: Id }>(
  `${MANAGER}/questionnaire/batch-approve-return-risk-assessment`,
);
export const saveRiskAssessmentApi = postChange<WholeForm, SavedForm>(`${MANAGER}/risk-assessment/saveRiskAssessment`);
