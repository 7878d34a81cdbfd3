/*
 * Defines how the applications for a capital and a trade account exchange their pages and values
 * with the server. Both have the shape of a form flow, so the same form can run either, and what
 * differs between them is kept here. The capital flow can save drafts and prefills the notice
 * address; the trade flow has its last page checked and submits with a second factor. Both submit
 * with `commit: true` and turn the answer into an outcome in the same way.
 */
import { Toast } from '@/components/Toast';
import { readDocument, storeDocument } from '@/features/accountForm/documents';
import type { PageRecord } from '@/features/accountForm/fieldValues';
import type { FormFlow } from '@/features/accountForm/formFlow';
import { saveOutcome } from '@/features/accountForm/saveOutcome';
import {
  type FormValues,
  openAccountRequestCalcForwardApi,
  saveOpenAccountRequestApi,
  saveOpenAccountRequestDraftApi,
  saveTrsAccountRequestApi,
  trsAccountRequestCalcForwardApi,
} from '@/services/http/api/applications';
import { useAppStore } from '@/stores/app';

/**
 * Read at the time of each request, not when the module loads, since the user may log in later.
 */
const username = () => useAppStore.getState().userInfo.username ?? '';

/**
 * Values without a list of account types pass, since not each page asks for them. An empty list is
 * refused with a message; a list with one type passes.
 */
function accepts({ accountType }: FormValues): boolean {
  if (!Array.isArray(accountType) || accountType.length > 0) return true;
  Toast.info('请选择账户类型');
  return false;
}

const pictures = { readPicture: readDocument, storePicture: storeDocument };

/** The application for a capital account. */
export const capitalFlow: FormFlow = {
  ...pictures,
  accepts,
  // Only a formal step that returns a page is completed. If the server sends that page without
  // values, the values just sent take their place when the address is filled in, and the flag
  // tells the form that the server had none.
  step: async (step, options) => {
    const result = await openAccountRequestCalcForwardApi(step, options);
    if (step.requiredValid !== 'FORMAL' || !result.data) return result;
    const isWithoutValues = Object.keys(result.data.data ?? {}).length === 0;
    return {
      ...result,
      data: withNoticeEmail(result.data, isWithoutValues ? step.data : result.data.data),
      isWithoutValues,
    };
  },
  // The page being filled in is known by the name and number that the server gave it as the next
  // page, so these are sent as the current ones.
  recalculation: ({ code, page: { nextPageName = '', nextPageNum }, values }) => ({
    data: values,
    currentPageName: nextPageName,
    currentPageNum: nextPageNum,
    onlyCalc: true,
    lastCode: code,
  }),
  checksLastPage: false,
  // without the page on which an earlier draft was left: whoever submits the form has agreed to all pages
  save: async ({ currentPageName: _name, currentPageNum: _number, ...values }, _, options) =>
    saveOutcome(await saveOpenAccountRequestApi({ ...values, username: username(), commit: true }, options)),
  // Unlike a submission, a draft is sent with `commit: false` and with the page and field last
  // reached.
  saveDraft: ({ values, pageName, pageNumber, lastCode }, options) =>
    saveOpenAccountRequestDraftApi(
      {
        ...values,
        commit: false,
        username: username(),
        currentPageName: pageName,
        currentPageNum: pageNumber,
        lastCode,
      },
      options,
    ),
};

/** Prefills the e-mail address with the one that the customer already uses for notices. */
function withNoticeEmail(page: PageRecord, values: FormValues = {}): PageRecord {
  // An address already entered wins. In that case, and when there is no notice address, the page
  // is returned as it came.
  const { noticeEmail } = useAppStore.getState().userInfo;
  return !noticeEmail || values.emailAddress ? page : { ...page, data: { ...values, emailAddress: noticeEmail } };
}

/** The application for a trade account. */
export const tradeAccountFlow: FormFlow = {
  ...pictures,
  accepts,
  step: trsAccountRequestCalcForwardApi,
  // Asks for new values without validation. For HK, a ratio of 5 is sent as null, while 2 or '2'
  // is kept; for other categories the ratio stays as entered.
  recalculation: ({ code, page: { nextPageName = '' }, values }) => ({
    currentPageName: nextPageName,
    requiredValid: 'NONE',
    onlyCalc: true,
    changedAttribute: code,
    data: withPossibleLeverage(values),
  }),
  checksLastPage: true,
  // The field with the verification code is found by its type, as its own code is up to the
  // server. What was entered there is sent as the second factor, or an empty string if there is no
  // entry.
  save: async (values, lastPage, options) => {
    const code = lastPage.attributes?.find(({ showType }) => showType === 'smsVerification')?.code ?? '';
    const body = { ...values, username: username(), commit: true } as const;
    const result = await saveTrsAccountRequestApi(body, { ...options, secondFactor: String(values[code] ?? '') });
    return saveOutcome(result);
  },
};

/** Financing for Hong Kong shares always has the ratio 2. Without a ratio, the server sets it. */
const withPossibleLeverage = (values: FormValues): FormValues =>
  values.transactionCategory === 'HK' && String(values.leverageRatio) !== '2'
    ? { ...values, leverageRatio: null }
    : values;
