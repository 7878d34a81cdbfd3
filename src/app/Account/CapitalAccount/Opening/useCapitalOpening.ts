/*
 * Takes a press on the open button to the application form. `start` settles an earlier form,
 * requests the current status, then either stops, asks about a draft by setting `draft`, or opens
 * the first page; `resume` continues from the dialog's answer. Both end in `openForm`, which loads
 * the page's configuration, puts it in the account store and navigates.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { settleEarlierForm } from '@/features/accountForm/drafts';
import { goToAccountOpeningScreen } from '@/navigation/goTo';
import type { CapitalAccountStatusInfo } from '@/services/http/api/accounts';
import { openAccountRequestCalcForwardApi } from '@/services/http/api/applications';
import { useAccountStore } from '@/stores/account';
import { watchPage } from '../../watchPage';
import { FIRST_PAGE, type FormPlace, IN_REVIEW_TEXT, isInReview, pageOfDraft, stepTo, withDraft } from './application';

/**
 * The status is kept along with the page, so resuming uses the entries found at the press without
 * another status request.
 */
interface Draft {
  status: CapitalAccountStatusInfo;
  page: FormPlace;
}

/** Opens the application form for a capital account. */
export function useCapitalOpening() {
  const navigation = useNavigation();
  /** A saved draft; while it is set, a dialog asks whether to resume it. */
  const [draft, setDraft] = useState<Draft>();

  const openForm = async (page: FormPlace, status: CapitalAccountStatusInfo) => {
    // Taken before the request, to notice a customer who leaves during it.
    const isStillHere = watchPage(navigation);
    const result = await openAccountRequestCalcForwardApi(stepTo(page, status));
    if (!result.data) return tellLoadFailure(result, '获取开户配置失败，请稍后重试');
    // Checked before the store is written, so leaving the page keeps the stored form data as it
    // was.
    if (!isStillHere()) return;
    const { accountStoreUpdateState } = useAccountStore.getState();
    accountStoreUpdateState('accountData', result.data);
    accountStoreUpdateState('latestAccountRequestDetail', status.formData ?? {});
    goToAccountOpeningScreen(navigation, { type: 'Account', step: page.number });
  };

  /** The status may have changed since the page was loaded, so it is requested again at the press. */
  const start = usePendingAction(async () => {
    const isStillHere = watchPage(navigation);
    // Comes before the status request; what it returns are entries the server doesn't have yet.
    const unsaved = await settleEarlierForm();
    // `known` is read before the request, to keep the earlier rejected fields for a response that
    // omits them.
    const { capitalAccountStatusInfo: known, getCapitalAccountStatusHandle } = useAccountStore.getState();
    const result = await getCapitalAccountStatusHandle();
    if (!result.data) return tellLoadFailure(result, '获取账户状态失败，请稍后重试');
    const loaded = { ...result.data, rejectedDetails: result.data.rejectedDetails ?? known?.rejectedDetails };
    // Unsaved entries win over those from the server, and so does their page: a draft left on page
    // 3 resumes there even if the server recorded page 2.
    const status = unsaved ? withDraft(loaded, unsaved) : loaded;
    if (!isStillHere()) return;
    if (isInReview(status)) return Toast.show(IN_REVIEW_TEXT);
    if (status.approvalStatus === 'PASSED') return; // the account is open: its page replaces this one
    const page = pageOfDraft(status);
    if (page) setDraft({ status, page });
    else await openForm(FIRST_PAGE, status);
  });

  const resume = usePendingAction(async ({ status, page }: Draft) => {
    // Clears the draft first, so the dialog closes while the form is loading.
    setDraft(undefined);
    await openForm(page, status);
  });

  return {
    start: start.run,
    isBusy: start.pending || resume.pending,
    draft,
    dropDraft: () => setDraft(undefined),
    resume: resume.run,
  };
}
